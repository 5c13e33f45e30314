import { CoreUtils } from '../../core/utilities/core-utils';

/**
 * An amount as it was typed in a language, grouped or not. Empty and negative ones count as 0;
 * what is no number gives nothing.
 */
export function typedAmount(text: string, locale: string): number | undefined {
  const grouping = locale === 'de' ? /\.(?=\d{3}(\D|$))/g : /,(?=\d{3}(\D|$))/g;
  const plain = text.trim().replace(grouping, '').replace(',', '.');
  const amount = /^[-+]?\d*\.?\d*$/.test(plain) ? Number(plain) : NaN;
  return Number.isFinite(amount) ? CoreUtils.moneyRound(Math.max(amount, 0)) : undefined;
}
