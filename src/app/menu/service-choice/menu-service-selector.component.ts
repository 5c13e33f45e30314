/*
 * Gives the template the ways to order as a signal and handles going back. toSignal subscribes at
 * once and unsubscribes when the screen is destroyed. The service behind it is provided by the
 * component itself, so it lives exactly as long as the screen.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ServiceChoice } from '../../webshop/order/service-choice.service';
import { MenuServiceSelectorService } from './menu-service-selector.service';
import { ServiceListComponent } from './service-list.component';

/** Asks how the guest wants to order. */
@Component({
  selector: 'menu-service-selector',
  imports: [
    EmptyPageComponent,
    LangKeyDirective,
    ServiceListComponent,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [MenuServiceSelectorService],
  templateUrl: './menu-service-selector.component.html',
  styleUrl: './menu-service-selector.component.scss',
})
export class MenuServiceSelectorComponent {
  private readonly routerHelper = inject(RouterHelperService);
  /**
   * Protected rather than private, because a template cannot reach private members.
   */
  protected readonly serviceChoice = inject(ServiceChoice);

  /** Missing until the shop's settings are there. */
  protected readonly ordertypes = toSignal(inject(MenuServiceSelectorService).getSupportServices$);
  /**
   * The arrow function keeps "this" bound; swiping thus takes the same way back as navigateBack().
   */
  protected readonly SwiperNavigateBack = injectSwipeBack(() => this.navigateBack());

  protected navigateBack(): void {
    this.routerHelper.navigateBackOr('/');
  }
}
