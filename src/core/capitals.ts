import Big from 'big.js';
import { readAmount } from './money';

const DIGITS = '零壹贰叁肆伍陆柒捌玖';
const PLACES = ['', '拾', '佰', '仟'];
const GROUPS = ['', '万', '亿', '兆'];
const DECIMALS = ['角', '分', '毫', '厘'];

/** More doesn't fit into the groups. */
const HIGHEST = 1e15;

/**
 * An amount in the numerals of payment documents: "壹拾贰元伍分". Zeros aren't written, nor is a closing word; of a negative
 * amount only the decimals are.
 */
export function inCapitals(value: unknown): string {
  const amount = readAmount(value);
  if (!amount || amount >= HIGHEST) return '';
  const [whole = '', fraction = ''] = new Big(amount).toFixed().split('.');
  const decimals = [...fraction.slice(0, DECIMALS.length)].map((digit, at) => written(digit, DECIMALS[at]));
  return (amount >= 1 ? wholeInCapitals(whole) : '') + decimals.join('');
}

function wholeInCapitals(digits: string): string {
  const groups = digits.padStart(Math.ceil(digits.length / 4) * 4, '0').match(/.{4}/g) ?? [];
  const texts = groups.map((group, at) => {
    const text = [...group].map((digit, place) => written(digit, PLACES[3 - place])).join('');
    return text && text + GROUPS[groups.length - 1 - at];
  });
  return `${texts.join('')}元`;
}

const written = (digit: string, unit = ''): string => (digit === '0' ? '' : DIGITS[Number(digit)] + unit);
