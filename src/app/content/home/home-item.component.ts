import { Component, inject, input } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { ExternalLinksSettingsService } from '../../dialogs/terms/external-links-settings.service';
import { NavigationHelper } from '../../shell/routing/navigation-helper';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { HomeContentViewModel } from '../../store/models/home';

/** A slide or tile of the home screen; a tap opens what it shows. */
@Component({
  selector: 'qd-homeitem',
  imports: [CoreImageDirective, InlineSVGDirective],
  host: {
    class: 'photo',
    '[attr.role]': 'leadsSomewhere ? "link" : null',
    '[attr.tabindex]': 'leadsSomewhere ? 0 : null',
    '(click)': 'setTargetNavigation()',
    '(keydown.enter)': 'setTargetNavigation()',
  },
  template: `
    <img class="qd_image" [src]="item().imagePhoto" [loading]="loading()" [alt]="words" />
    @if (item().show_label) {
      <h2 [class]="isEntry() ? 'caption' : 'label-band'" [class.order]="leadsToMenu">
        {{ item().label }}
        @if (isEntry()) {
          <span inlineSVG="keyboard_backspace.svg"></span>
        }
      </h2>
    }
  `,
  styleUrl: './home-item.component.scss',
})
export class HomeItemComponent {
  private readonly navigationHelper = inject(NavigationHelper);
  private readonly externalLinks = inject(ExternalLinksSettingsService);
  private readonly snackBar = inject(SnackBarService);

  readonly item = input.required<HomeContentViewModel>();
  /** The first tiles lead to the app's main areas and are styled as entries. */
  readonly isEntry = input(false);
  readonly loading = input<'lazy' | 'eager'>('lazy');

  /** For screen readers. Falls back to the label in another language. */
  protected get words(): string {
    const { show_label, label } = this.item();
    return show_label ? '' : label;
  }

  protected get leadsSomewhere(): boolean {
    return this.item().contentType >= 0;
  }

  protected get leadsToMenu(): boolean {
    return this.item().contentType === ContentType.Menu;
  }

  protected async setTargetNavigation(): Promise<void> {
    const { contentType, contentId, content_extra } = this.item();
    if (contentType !== ContentType.ExternalLink) {
      this.navigationHelper.navigateToContent(contentType, contentId);
      return;
    }
    // "1|address": 1 asks for the legal notice first. Without an id it is the company's own link.
    const [, flag, address] = (contentId && /^(.*?)\|(.*)$/s.exec(content_extra ?? '')) || [];
    try {
      await this.externalLinks.RouteToExternalLinks(address, !!Number(flag));
    } catch {
      this.snackBar.showFailure();
    }
  }
}
