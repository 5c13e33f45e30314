/** How the request service says that the backend cannot be reached; the shell shows the dialog. */
export abstract class ErrorNotice {
  abstract readonly isOpen: boolean;
  /** Texts or text keys beginning with "ph". */
  abstract show(title: string, description: string): void;
}
