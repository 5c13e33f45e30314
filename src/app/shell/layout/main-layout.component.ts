import { Location } from '@angular/common';
import { afterNextRender, Component, ElementRef, inject, viewChild } from '@angular/core';
import { ActivatedRoute, Router, RouterOutlet } from '@angular/router';
import { ClientType } from '../../core/environment/client-info';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { ExternLoginData } from '../../server/extern-login-data';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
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
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly page = viewChild.required<ElementRef<HTMLElement>>('page');

  constructor() {
    void this.CheckExternalLoginParamsAndRedirect('/userprofile');
    if (inject(CoreCOMService).environment.client.type === ClientType.ios) {
      const scrollHelper = inject(ScrollHelper);
      afterNextRender(() => {
        const layer = this.page().nativeElement;
        guardTouches(layer, () => scrollHelper.getScrollElement() === layer);
      });
    }
  }

  protected showScreen(page: HTMLElement, content: HTMLElement): void {
    finishScreenMotion(page, content.lastElementChild);
  }

  /** Finishes a sign-in at another provider, which returns with its result in the route's query. */
  private async CheckExternalLoginParamsAndRedirect(target: string): Promise<void> {
    const result = this.route.snapshot.queryParamMap.get('extern_login');
    if (result === null) {
      return;
    }
    this.forgetExternalLogin();
    const tag = 'MainLayoutComponent.CheckExternalLoginParamsAndRedirect';
    const data = new ExternLoginData(result);
    const { access_token, refresh_token, ...loggable } = data;
    if (!data.IsOkay) {
      this.log.error(tag, 'extern_login_data was not complete:', loggable);
      return;
    }
    try {
      if (!(await this.helper.quendoServer.Auth.ExternLoginCallback(data))) {
        this.log.error(tag, 'External login not works');
        return;
      }
    } catch (error) {
      this.log.error(tag, '_quendoServer.Auth.ExternLoginCallback', loggable, error);
      return;
    }
    try {
      if (!(await this.router.navigateByUrl(target))) {
        this.log.error(tag, 'navigate to rout unsuccessed', target);
      }
    } catch (error) {
      this.log.error(tag, '_router.navigate', target, error);
    }
  }

  /** The tokens must not stay in the address bar and the history. */
  private forgetExternalLogin(): void {
    const address = this.router.createUrlTree([], {
      queryParams: { extern_login: null },
      queryParamsHandling: 'merge',
    });
    this.location.replaceState(address.toString(), '', this.location.getState());
  }
}
