import { afterRenderEffect, Component, ElementRef, model, signal, viewChild } from '@angular/core';

/** Pulled further than this to the right, the drawer closes. */
const closingDrag = 60;

/**
 * The panel that slides in from the right edge. Whoever shows it makes the rest of the page inert
 * meanwhile, so that the focus stays inside.
 */
@Component({
  selector: 'qd-sidedrawer',
  host: {
    '[class.open]': 'open()',
    '[inert]': '!open()',
    '(keydown.escape)': 'open.set(false)',
  },
  template: `
    <div class="scrim" (click)="open.set(false)"></div>
    <div
      #panel
      class="panel"
      tabindex="-1"
      [style.translate]="open() && drag() ? drag() + 'px' : null"
      (pointerdown)="dragStart = $event.clientX"
      (pointermove)="follow($event)"
      (pointerup)="release()"
      (pointercancel)="drag.set(0)"
    >
      <ng-content />
    </div>
  `,
  styleUrl: './side-drawer.component.scss',
})
export class SideDrawerComponent {
  readonly open = model(false);

  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');
  private opener?: HTMLElement;
  protected dragStart = 0;
  protected readonly drag = signal(0);

  constructor() {
    afterRenderEffect(() => {
      if (this.open()) {
        this.opener = document.activeElement as HTMLElement;
        this.panel().nativeElement.focus({ preventScroll: true });
      } else {
        this.opener?.focus({ preventScroll: true });
      }
    });
  }

  protected follow({ pointerType, clientX }: PointerEvent): void {
    if (pointerType === 'touch') {
      this.drag.set(Math.max(0, clientX - this.dragStart));
    }
  }

  protected release(): void {
    if (this.drag() > closingDrag) {
      this.open.set(false);
    }
    this.drag.set(0);
  }
}
