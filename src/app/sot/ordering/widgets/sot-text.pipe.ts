import { inject, Pipe, PipeTransform } from '@angular/core';
import { CoreLanguageService } from '../../../core/language/core-language.service';

/** The text of a key, for attributes. Not pure, since it follows the language. */
@Pipe({ name: 'sotText', pure: false })
export class SOTTextPipe implements PipeTransform {
  private readonly language = inject(CoreLanguageService);

  transform(key: string): string {
    return this.language.value(key);
  }
}
