export enum EnvDir {
  /** The shipped files, read-only. */
  assets = 0,
  /** The app's own lasting files. */
  data = 1,
  /** Files that the system may delete. */
  cache = 2,
}
