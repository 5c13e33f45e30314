import { inject, Pipe, PipeTransform } from '@angular/core';
import { CoreUtils } from '../../core/utilities/core-utils';
import { SOTService } from './sot.service';

/**
 * `{{ 0.5 | sotPrice: '+p c' }}` gives "+0,50 €": "p" is the amount, "c" the currency symbol, "+" a
 * sign unless the amount has its own. Not pure, since the same amount reads differently by language.
 */
@Pipe({ name: 'sotPrice', pure: false })
export class SOTPricePipe implements PipeTransform {
  private readonly sotService = inject(SOTService);
  private last?: { key: string; text: string };

  transform(value: number, format = 'p c'): string {
    if (!Number.isFinite(value)) {
      return '';
    }
    const { currencySymbol } = this.sotService.GetSettings();
    const key = `${value}|${format}|${currencySymbol}|${this.sotService.GetCurrentLanguage()}`;
    if (this.last?.key !== key) {
      const text = format
        .replace('+', CoreUtils.moneyRound(value) >= 0 ? '+' : '')
        .replace('p', this.sotService.formatCurrency(value, false))
        .replace('c', () => currencySymbol);
      this.last = { key, text };
    }
    return this.last.text;
  }
}
