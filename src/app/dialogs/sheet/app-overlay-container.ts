import { OverlayContainer } from '@angular/cdk/overlay';
import { Service } from '@angular/core';

/**
 * Places every dialog, sheet and message inside the root view. Before that view exists, as during
 * the start, the CDK's own container is used.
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
