import {
  Directive,
  EmbeddedViewRef,
  inject,
  input,
  OnChanges,
  OnDestroy,
  TemplateRef,
  ViewContainerRef,
} from '@angular/core';

/**
 * Gives each key its own copy of the content. The copies of other keys are kept outside the
 * document and are not updated there, so that going back to a tab builds nothing anew.
 */
@Directive({ selector: '[keptBy]' })
export class KeptByDirective implements OnChanges, OnDestroy {
  private readonly container = inject(ViewContainerRef);
  private readonly template = inject(TemplateRef);
  private readonly views = new Map<unknown, EmbeddedViewRef<unknown>>();

  readonly keptBy = input.required<unknown>();

  ngOnChanges(): void {
    const kept = this.views.get(this.keptBy());
    this.container.detach();
    if (kept) {
      this.container.insert(kept);
    } else {
      this.views.set(this.keptBy(), this.container.createEmbeddedView(this.template));
    }
  }

  ngOnDestroy(): void {
    this.views.forEach((view) => view.destroy());
  }
}
