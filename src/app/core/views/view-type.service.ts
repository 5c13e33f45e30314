import { BreakpointObserver } from '@angular/cdk/layout';
import { inject, Service, signal } from '@angular/core';
import { Subject } from 'rxjs';

export enum ViewType {
  Small = 0,
  Wide = 1,
}

/** Whether the screen is narrow or wide, and whether the guest may leave the current page. */
@Service()
export class ViewTypeService {
  private readonly type = signal(ViewType.Small);
  private readonly typeChanges = new Subject<ViewType>();
  private readonly navigation = signal(true);
  private readonly navigationChanges = new Subject<boolean>();

  readonly observeViewTypeChanges = this.typeChanges.asObservable();
  readonly navigationEnabled$ = this.navigationChanges.asObservable();

  constructor() {
    // The first state arrives at once. Styles switch at the same width: (min-width: 785px).
    inject(BreakpointObserver)
      .observe('(max-width: 784px)')
      .subscribe(({ matches }) => {
        this.type.set(matches ? ViewType.Small : ViewType.Wide);
        this.typeChanges.next(this.type());
      });
  }

  get viewType(): ViewType {
    return this.type();
  }

  get navigationEnabled(): boolean {
    return this.navigation();
  }

  set navigationEnabled(enabled: boolean) {
    this.navigation.set(enabled);
    this.navigationChanges.next(enabled);
  }
}
