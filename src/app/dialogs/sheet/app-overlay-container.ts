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
    // The second tap of a double tap must not close the sheet that the first one has opened.
    const isHasty = ({ detail, target }: MouseEvent) =>
      detail > 1 && (target as Element).matches('.cdk-overlay-backdrop');
    element.addEventListener('click', (tap) => isHasty(tap) && tap.stopPropagation(), true);
  }

  override getContainerElement(): HTMLElement {
    return this.element ?? super.getContainerElement();
  }
}
