/*
 * Places the routed screen inside the navigation frame and settles two things when it is created.
 * It takes over a sign-in result that came back with the address, and on iOS it guards the page
 * layer against drags. Whenever the outlet activates a screen, the layer and the new element are
 * handed on to finish the motion between screens.
 */
import { afterNextRender, Component, ElementRef, inject, viewChild } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { ClientType } from '../../core/environment/client-info';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { injectLazy } from '../../core/utilities/inject-lazy';
import { ExternLoginReturn } from '../routing/extern-login-return';
import { ScrollHelper } from '../routing/scroll-helper';
import { guardTouches } from './ios-touch-guard';
import { MainNavComponent } from './main-nav.component';
import { finishScreenMotion } from './screen-motion';

/** The frame around every ordinary screen. */
@Component({
  selector: 'main-layout',
  imports: [MainNavComponent, RouterOutlet],
  template: `
    <main-nav>
      <div #page id="page" class="routeMainLayer">
        <div #content id="maincontent" class="content">
          <router-outlet id="mainLayerOutlet" (activate)="showScreen(page, content)" />
        </div>
      </div>
    </main-nav>
  `,
})
export class MainLayoutComponent {
  private readonly externLoginReturn = inject(ExternLoginReturn);
  private readonly externLogin = injectLazy(() =>
    import('../../account/access/extern-login.service').then((file) => file.ExternLoginService),
  );
  private readonly page = viewChild.required<ElementRef<HTMLElement>>('page');

  constructor() {
    void this.CheckExternalLoginParamsAndRedirect('/userprofile');
    if (inject(CoreCOMService).environment.client.type === ClientType.ios) {
      const scrollHelper = inject(ScrollHelper);
      // The view query has no element before the first render, and reading it in the constructor
      // would throw.
      afterNextRender(() => {
        const layer = this.page().nativeElement;
        // Asked anew during drags, since the element that scrolls can differ from screen to
        // screen.
        guardTouches(layer, () => scrollHelper.getScrollElement() === layer);
      });
    }
  }

  protected showScreen(page: HTMLElement, content: HTMLElement): void {
    // The router inserts a screen after its outlet, so the newest one is the last child.
    finishScreenMotion(page, content.lastElementChild);
  }

  private async CheckExternalLoginParamsAndRedirect(target: string): Promise<void> {
    const result = this.externLoginReturn.take();
    // Without a sign-in result the service's code is not even loaded.
    if (result !== null) {
      await (await this.externLogin()).finish(result, target);
    }
  }
}
