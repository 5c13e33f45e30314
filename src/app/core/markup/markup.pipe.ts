import { inject, Pipe, PipeTransform } from '@angular/core';
import { DomSanitizer, SafeHtml } from '@angular/platform-browser';
import { cleanDrawing, cleanMarkup } from './clean-markup';

/** The one way to show markup from outside: `<div [innerHTML]="text() | markup"></div>`. */
@Pipe({ name: 'markup' })
export class MarkupPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(markup: string | null | undefined): SafeHtml {
    return this.sanitizer.bypassSecurityTrustHtml(cleanMarkup(markup ?? ''));
  }
}

/** Shows an SVG drawing from outside, in its own colours or in a given one. */
@Pipe({ name: 'drawing' })
export class DrawingPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(svg: string | null | undefined, color?: string): SafeHtml {
    return this.sanitizer.bypassSecurityTrustHtml(cleanDrawing(svg ?? '', color));
  }
}
