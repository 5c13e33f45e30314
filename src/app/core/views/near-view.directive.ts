import { Directive, ElementRef, inject } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { nearView } from '../pictures/near-view';

/** The end of a list that grows: `@for (page of [pages()]; track page) { <div (nearView)="…"></div> }` */
@Directive({ selector: '[nearView]' })
export class NearViewDirective {
  /** Once for each element, when the guest comes near it. */
  readonly nearView = outputFromObservable(
    nearView(inject<ElementRef<Element>>(ElementRef).nativeElement),
  );
}
