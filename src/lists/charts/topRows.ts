import type { ParamItem } from '@/admin/params/types';
import { largest, type Share } from '@/components/charts/shares';
import { shortAmount } from '@/components/charts/texts';
import { roundTo } from '@/core/money';
import { flatTree } from '@/core/trees';
import { isEnglish, trStr } from '@/core/utilsI18n';
import type { Row } from './rows';

interface TopSettings {
  /** The field that holds the amount. */
  totalValues: string;
  /** 5 if it isn't said. */
  topNum?: number;
  /** The names say the amounts, too. */
  changeShowLegend?: boolean;
  /** There is room for long names. */
  isEnlarge?: boolean;
}

const LONGEST = 8;

/**
 * The industries with the largest amounts, in units of 10,000, and all others as one. What is kept for a part of an
 * industry counts under the one on top, which alone has a name here.
 */
export function topRows(rows: readonly Row[], industries: readonly ParamItem[], settings: TopSettings): Row[] {
  const { totalValues, topNum, changeShowLegend, isEnlarge } = settings;
  const tops = new Map(industries.flatMap((top) => flatTree([top]).map(({ name }) => [name, top])));
  const codeOf = (row: Row) => {
    const code = String(row.paramItemCode ?? '');
    return tops.get(code)?.name ?? code;
  };
  const shares = rows.map((row): Share => ({ name: codeOf(row), value: Number(row[totalValues]) || 0 }));
  const labelOf = ({ name, value }: Share) => {
    const title = tops.get(name)?.title;
    if (!title || !changeShowLegend) return name || trStr('未分类', 'Not classified');
    const isLong = !isEnglish() && !isEnlarge && title.length > LONGEST;
    return withAmount(isLong ? `${title.slice(0, 6)}...` : title, value);
  };
  const others = largest(shares, topNum || 5, OTHERS);
  return others.map((share) => ({
    ...rows.find((row) => codeOf(row) === share.name),
    paramItemCode:
      share.name === OTHERS ? withAmount(isEnglish() ? 'Other industries' : '其它行业', share.value) : labelOf(share),
    [totalValues]: share.value,
  }));
}

/** Stands for no code. */
const OTHERS = '\0';

const withAmount = (name: string, value: number) =>
  isEnglish() ? `${name}: ${shortAmount(value * 1e4)}` : `${name}:${roundTo(value)}万`;
