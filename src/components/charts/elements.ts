import type { Mark } from './AxisChart';

/** Charts that templates describe: a tree of elements with their properties. */
export interface ChartNode {
  type: string;
  props?: Record<string, unknown>;
  children?: readonly ChartNode[] | string;
}

/** The chart part of a template: what is drawn, and what is done with the rows before. */
export interface ChartRoot extends ChartNode {
  /** The field that holds the amounts; its sum is `totalNum`. */
  totalValues?: string;
  /** Draws the largest industries only. */
  showTop?: boolean;
  topNum?: number;
  changeShowLegend?: boolean;
  /** One of `lists/charts/dataView.ts`, with its options. */
  transform?: Record<string, unknown> & { type?: string };
}

/** Texts and boxes around a chart. Their styles are those of `STYLES` alone. */
const PAGE = ['style'];

/** Sizes and places that charts find by themselves, and motion that they do without: accepted, and of no effect. */
const OWN_MATTER =
  `forceFit autoFit width padding appendPadding animate placeholder position offset offsetX offsetY textStyle style
  size shape active select opacity line tickLine grid crosshairs showTitle itemTpl visible background renderer theme`.split(
    /\s+/,
  );

/**
 * All that a stored chart may name: its elements, each with the properties that it takes. Nothing else is drawn, whatever
 * a template holds: no scripts, no addresses, no handlers, and no members that it didn't bring itself.
 */
const ELEMENTS = new Map<string, readonly string[]>([
  ...['div', 'span', 'p', 'h3', 'h4', 'b', 'small', 'ul', 'li'].map((name) => [name, PAGE] as const),

  ['Chart', ['data', 'height', 'scale', 'isLabelled', 'transformConfig', ...OWN_MATTER]],
  ['View', ['data', 'scale', ...OWN_MATTER]],
  ['Coord', ['type', 'innerRadius', 'radius', 'transpose', ...OWN_MATTER]],
  ['Axis', ['name', 'label', 'title', ...OWN_MATTER]],
  ['Legend', ['name', 'itemFormatter', ...OWN_MATTER]],
  ['Tooltip', OWN_MATTER],
  ['Geom', ['type', 'position', 'color', 'adjust', 'tooltip', ...OWN_MATTER]],
  ['Label', ['content', 'formatter', ...OWN_MATTER]],
  ['Guide', []],
  ['Guide.Text', ['content', ...OWN_MATTER]],
  ['Guide.Html', ['html', ...OWN_MATTER]],

  ['UsageRingChart', ['A', 'B']],
  ['RegionMapChart', ['data']],
  ['GroupLineChart', ['data', 'transformConfig']],
  ['SharePieChart', ['data', 'transformConfig']],
]);

export const STYLES = ['color', 'fontSize', 'fontWeight', 'textAlign', 'margin', 'marginTop', 'marginBottom'] as const;

export const isElement = (name: string): boolean => ELEMENTS.has(name);

/** Geometries by their names, which may say how they stand together. */
const GEOMETRIES = new Map<unknown, Mark | 'map'>([
  ['interval', 'column'],
  ['intervalDodge', 'column'],
  ['intervalStack', 'stack'],
  ['line', 'line'],
  ['area', 'area'],
  ['areaStack', 'stack'],
  ['point', 'point'],
  ['polygon', 'map'],
]);

/** How a geometry is drawn; nothing if there is none of its name. */
export function markOf({ type, adjust }: Readonly<Record<string, unknown>>): Mark | 'map' | undefined {
  const isStacked = [adjust].flat().some((one) => one === 'stack' || own(one, 'type') === 'stack');
  return (isStacked && GEOMETRIES.get(`${type}Stack`)) || GEOMETRIES.get(type);
}

/** A member that a record brought itself. */
export const own = (record: unknown, name: unknown): unknown =>
  typeof record === 'object' && record && typeof name === 'string' && Object.hasOwn(record, name)
    ? (record as Record<string, unknown>)[name]
    : undefined;

/** What is written around the charts. */
export const textsIn = ({ children }: ChartNode): string[] =>
  typeof children === 'string' ? [children] : (children ?? []).flatMap(textsIn);

/** What a stored chart names in vain: elements, and properties as "Chart.colour". */
export function unknownIn({ type, props = {}, children }: ChartNode): string[] {
  const known = ELEMENTS.get(type);
  const below = Array.isArray(children) ? (children as ChartNode[]).flatMap(unknownIn) : [];
  if (!known) return [type, ...below];
  const wrong = Object.keys(props).filter((name) => !known.includes(name));
  const geometry = type === 'Geom' && !markOf(props) ? [`Geom ${props.type}`] : [];
  return [...wrong.map((name) => `${type}.${name}`), ...geometry, ...below];
}
