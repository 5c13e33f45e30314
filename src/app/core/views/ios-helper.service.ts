import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../environment/core-com.service';
import { ClientType } from '../environment/client-info';

@Service()
export class IosHelperService {
  private readonly com = inject(CoreCOMService);

  /**
   * The iOS web view leaves the page pushed up when its keyboard closes. Called whenever a text
   * field loses the focus; while another one takes it, the keyboard stays and so does the page.
   */
  setWebviewAfterBlur(): void {
    if (this.com.environment.client.type === ClientType.ios) {
      setTimeout(() => {
        if (!document.activeElement?.matches('input, textarea')) {
          window.scrollTo(0, 0);
        }
      });
    }
  }
}
