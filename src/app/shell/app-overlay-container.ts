import { OverlayContainer } from '@angular/cdk/overlay';
import { Service } from '@angular/core';

/**
 * Places every dialog, sheet and message inside the root view. Until that exists, for instance
 * for a message during the start, the kit's own container serves.
 */
@Service()
export class AppOverlayContainer extends OverlayContainer {
  private element?: HTMLElement;
  private place!: () => void;

  readonly whenPlaced = new Promise<void>((resolve) => (this.place = resolve));

  setContainer(element: HTMLElement): void {
    this.element = element;
    this.place();
  }

  override getContainerElement(): HTMLElement {
    return this.element ?? super.getContainerElement();
  }
}
