/** Reads what a stored chart draws: for each of its geometries the kind of chart, the amounts, colours and words. */
import { addAmounts, formatAmount } from '@/core/money';
import { isEnglish } from '@/core/utilsI18n';
import { isEmptyValue, listIn } from '@/core/values';
import type { Mark } from './AxisChart';
import { type ChartNode, markOf, own } from './elements';
import type { ChartRow } from './periods';
import { type Reading, shortAmount } from './texts';

type Props = Readonly<Record<string, unknown>>;

export interface Figure extends Reading {
  kind: Mark | 'shares' | 'bars' | 'map';
  /** On a map the names are codes of provinces. */
  data: ChartRow[];
  colors?: readonly string[];
  height?: number;
  /** The part of a ring's radius that stays free. */
  hole?: number;
  /** The names say how much it is, too. */
  hasAmountsInNames?: boolean;
}

export function figuresIn(props: Props, parts: readonly ChartNode[]): Figure[] {
  const geometries = parts.flatMap(({ type, props: given = {} }) => {
    const mark = type === 'Geom' && markOf(given);
    return mark ? [{ mark, position: String(given.position ?? ''), color: given.color }] : [];
  });
  // Points on a line are drawn with it.
  const isWithLine = ({ mark, position }: Geometry) =>
    mark === 'point' && geometries.some((one) => one.mark === 'line' && one.position === position);
  const figures = geometries.filter((one) => !isWithLine(one)).map((one) => figureOf(one, props, parts));
  const views = parts.filter(({ type }) => type === 'View');
  const shared = parts.filter(({ type }) => type !== 'View' && type !== 'Geom');
  return figures.concat(
    views.flatMap((view) => figuresIn({ ...props, ...view.props }, [...listIn<ChartNode>(view.children), ...shared])),
  );
}

interface Geometry {
  mark: Mark | 'map';
  /** The fields of the names and of the amounts: "month*amount". */
  position: string;
  /** A colour, or the field that parts the rows; either may stand before the colours to choose from. */
  color: unknown;
}

function figureOf({ mark, position, color }: Geometry, props: Props, parts: readonly ChartNode[]): Figure {
  const rows = listIn<Props>(props.data);
  const [x = '', y = x] = position.split('*');
  const [first, ...others] = [color].flat(1);
  const field = rows.some((row) => own(row, first) !== undefined) ? String(first) : undefined;

  const { type, transpose, innerRadius } = partOf(parts, 'Coord');
  const isShares = type === 'theta' || type === 'polar';
  const group = field === x || isShares ? undefined : field;
  const namedBy = mark === 'map' ? 'adcode' : isShares ? (field ?? x) : x;

  const say = wordsOf(y, props, parts);
  const inWords = (name: string | undefined) => {
    const words = name && wordsOf(name, props, parts);
    return (row: Props) => (words || String)(own(row, name) ?? '');
  };
  const [nameOf, groupOf] = [inWords(namedBy), inWords(group)];
  return {
    kind: shapeOf(mark, isShares, Boolean(transpose) && !group),
    data: merged(rows.map((row) => ({ name: nameOf(row), groupName: groupOf(row), value: amountIn(own(row, y)) }))),
    colors: colorsOf(field ? others : [first], [...new Set(rows.map((row) => own(row, field)))]),
    height: Number(props.height) > 0 ? Number(props.height) : undefined,
    hole: Number(innerRadius) || 0,
    ...(say && { valueText: say, tickText: say }),
    ...(props.isLabelled === true && { ...IN_TEN_THOUSANDS, hasAmountsInNames: true }),
  };
}

function shapeOf(mark: Geometry['mark'], isShares: boolean, isLying: boolean): Figure['kind'] {
  if (mark === 'map') return 'map';
  if (isShares) return 'shares';
  return isLying ? 'bars' : mark;
}

const IN_TEN_THOUSANDS: Reading = {
  valueText: (value) => (isEnglish() ? formatAmount(value * 1e4) : `${formatAmount(value)}万`),
  tickText: (value) => shortAmount(value * 1e4),
};

/** The properties of the part of this kind; of several, that which is meant for the field. */
const partOf = (parts: readonly ChartNode[], kind: string, field?: string): Props =>
  parts.find(({ type, props }) => type === kind && (!field || props?.name === field))?.props ?? {};

/** The function by which a template says the values of a field. */
function wordsOf(field: string, props: Props, parts: readonly ChartNode[]): ((value: unknown) => string) | undefined {
  const given = [
    own(own(props.scale, field), 'formatter'),
    own(partOf(parts, 'Axis', field).label, 'formatter'),
    partOf(parts, 'Legend', field).itemFormatter,
  ];
  const say = given.find((one) => typeof one === 'function') as ((value: unknown) => unknown) | undefined;
  return say && ((value) => String(say(value) ?? ''));
}

const amountIn = (value: unknown): number => (isEmptyValue(value) ? Number.NaN : Number(value));

/** The rows of a chart that names no fields: their names, and amounts that may come as texts. */
export const chartRowsIn = (data: unknown, namedBy = 'name'): ChartRow[] =>
  merged(
    listIn<Props>(data).map((row) => ({
      name: String(own(row, namedBy) ?? ''),
      groupName: String(own(row, 'groupName') ?? ''),
      value: amountIn(own(row, 'value')),
    })),
  );

/** What stands twice counts together, and what has no amount isn't drawn. */
function merged(rows: readonly ChartRow[]): ChartRow[] {
  const found = new Map<string, ChartRow>();
  for (const row of rows.filter(({ value }) => Number.isFinite(value))) {
    const key = JSON.stringify([row.groupName, row.name]);
    found.set(key, { ...row, value: addAmounts(found.get(key)?.value, row.value) });
  }
  return [...found.values()];
}

/** One colour, several in turn, or a function that gives each value its own. */
function colorsOf(given: readonly unknown[], values: readonly unknown[]): readonly string[] | undefined {
  const [choose] = given;
  const colors: unknown[] = typeof choose === 'function' ? values.map((value) => choose(value)) : given.flat();
  const valid = colors.filter((one) => typeof one === 'string' && /^(#|rgb|hsl)/.test(one)) as string[];
  return valid.length ? valid : undefined;
}
