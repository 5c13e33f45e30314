/*
 * Draws the named icon into its host element and draws it anew whenever the name or the attributes
 * change. Each run of the effect gets a copy from IconCacheService, sets the attributes on it and
 * swaps it in. A run that has been overtaken by a newer one, or whose host is gone, draws nothing
 * more.
 */
import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { CoreLogService } from '../log/core-log.service';
import { withNextConnection } from '../utilities/next-connection';
import { IconCacheService } from './icon-cache.service';

/**
 * Draws an icon of the app's icon folder in the colour of the text around it. It fills an element
 * of its own: `<span inlineSVG="close.svg"></span>`.
 */
@Directive({ selector: '[inlineSVG]', host: { class: 'icon' } })
export class InlineSVGDirective {
  readonly inlineSVG = input.required<string>();
  readonly setSVGAttributes = input<Record<string, string>>({});

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const icons = inject(IconCacheService);
    const log = inject(CoreLogService);
    effect((onCleanup) => {
      const icon = this.inlineSVG();
      // Hidden from screen readers by default; being spread last, the caller's attributes can
      // override this.
      const attributes = { 'aria-hidden': 'true', ...this.setSVGAttributes() };
      let isCurrent = true;
      // Loads cannot be called back, so a slow one finds out here that its result is no longer
      // wanted.
      onCleanup(() => (isCurrent = false));
      const draw = async () => {
        try {
          const drawing = await icons.getSVG(icon);
          if (isCurrent) {
            for (const [name, value] of Object.entries(attributes)) {
              drawing.setAttribute(name, value);
            }
            host.replaceChildren(drawing);
          }
        } catch (error) {
          log.error('InlineSVGDirective', icon, error);
          // The retry runs draw again, so a further failure registers for yet another connection,
          // as long as this run is current.
          withNextConnection(() => isCurrent && void draw());
        }
      };
      void draw();
    });
  }
}
