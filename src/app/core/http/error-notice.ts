/**
 * How the request service says that the backend cannot be reached; the shell shows the dialog. It
 * may be asked before the first screen is there and then holds the notice, which counts as open.
 */
export abstract class ErrorNotice {
  /** Whether a notice is open. */
  abstract readonly isOpen: boolean;
  /** Texts or text keys beginning with "ph". */
  abstract show(title: string, description: string): void;
}
