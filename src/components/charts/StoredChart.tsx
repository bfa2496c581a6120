/** Draws what a template describes, with our own charts: all look alike, fit their place and tell their values. */
import { createElement, Fragment, type ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import { Nothing } from '../Nothing';
import { onDemand } from '../onDemand';
import { AxisChart, type Mark } from './AxisChart';
import { Bars } from './Bars';
import { type ChartNode, isElement, markOf, STYLES } from './elements';
import { chartRowsIn, type Figure, figuresIn } from './figures';
import { GroupLineChart } from './GroupLineChart';
import type { ChartRow } from './periods';
import { SharePieChart } from './SharePieChart';
import { UsageRingChart } from './UsageRingChart';

// Its outlines are large.
const RegionMapChart = onDemand(() => import('./RegionMapChart'), 'RegionMapChart');

/**
 * Values come from a template and may be of any type, so they are checked or converted where they
 * are read.
 */
type Props = Readonly<Record<string, unknown>>;
type Draw = (props: Props, parts: readonly ChartNode[]) => ReactNode;

/** The element that a node stands for, with all that is in it. */
export function parse({ type, props = {}, children }: ChartNode): ReactNode {
  // Comes first, because a plain type is handed to `createElement` as it is. What isn't known
  // leaves a note in its place.
  if (!isElement(type)) return notDrawn(type);
  const parts = listIn<ChartNode>(children);
  // A capital letter marks one of our components, which gets its parts unparsed and reads them
  // itself.
  if (/^[A-Z]/.test(type)) return COMPONENTS[type]?.(props, parts);
  const given = (props.style ?? {}) as Props;
  // Of all properties a plain element keeps only its style, and of that only the names in
  // `STYLES`; handlers and the like are dropped.
  const style = Object.fromEntries(
    STYLES.filter((name) => Object.hasOwn(given, name)).map((name) => [name, given[name]]),
  );
  const text = typeof children === 'string' ? trStr(children) : undefined;
  // The children are passed as separate arguments, so they need no keys.
  return createElement(type, { style }, text, ...parts.map(parse));
}

const notDrawn = (name: string) => <small key={name}>{trStr(`图表不支持“${name}”`, `Charts have no "${name}"`)}</small>;

/**
 * Wraps a way of drawing so that it runs only when `data` has rows; otherwise a message takes its
 * place.
 */
const ofRows =
  (draw: Draw): Draw =>
  (props, parts) =>
    listIn(props.data).length ? (
      draw(props, parts)
    ) : (
      <Nothing isInside>{trStr('图表没有数据', 'The chart has no data')}</Nothing>
    );

/** More can't be told apart, and would keep the whole page busy. */
const MOST = 1000;

/**
 * `draw` is a function so that nothing is built for too many rows. Exactly 1000 are still drawn.
 */
const ifFew = (rows: readonly ChartRow[], draw: () => ReactNode): ReactNode =>
  rows.length > MOST ? (
    <Nothing isInside>{trStr('数据过多，无法绘制图表', 'There is too much data for a chart')}</Nothing>
  ) : (
    draw()
  );

/** A chart that takes its rows as they are. */
const ofPlainRows = (draw: (data: ChartRow[]) => ReactNode, namedBy?: string): Draw =>
  ofRows((props) => {
    // Equal names are already added together here, so the limit counts what would be drawn, not
    // what was stored.
    const data = chartRowsIn(props.data, namedBy);
    return ifFew(data, () => draw(data));
  });

const COMPONENTS: Readonly<Record<string, Draw>> = {
  Chart: ofRows((props, parts) => {
    const figures = figuresIn(props, parts);
    // The texts stand above the figures, unless one of these has a hole: then they go into its
    // middle.
    const said = textsIn(parts.find(({ type }) => type === 'Guide'));
    // Geometries that no mark fits are named below the figures instead of vanishing silently.
    const unknown = parts.filter(({ type, props = {} }) => type === 'Geom' && !markOf(props));
    return (
      <>
        {!figures.some(({ hole }) => hole) && said}
        {figures.map((figure, at) => (
          <Fragment key={String(at)}>{ifFew(figure.data, () => FIGURES[figure.kind](figure, said))}</Fragment>
        ))}
        {unknown.map(({ props }) => notDrawn(String(props?.type)))}
      </>
    );
  }),
  // Missing amounts and texts that aren't numbers count as 0.
  UsageRingChart: ({ A, B }) => <UsageRingChart A={Number(A) || 0} B={Number(B) || 0} />,
  RegionMapChart: ofPlainRows((data) => <RegionMapChart data={regionsIn(data)} />, 'adcode'),
  GroupLineChart: ofPlainRows((data) => <GroupLineChart data={data} />),
  SharePieChart: ofPlainRows((data) => <SharePieChart data={data} />),
};

/**
 * For a map, the name of a row has to be the code of a province.
 */
const regionsIn = (data: readonly ChartRow[]) => data.map(({ name, value }) => ({ adcode: name, value }));

/**
 * The cast holds because `FIGURES` uses this only for kinds that are marks, too. `hole` is taken
 * out, as an axis has no use for it.
 */
const overAxis = ({ kind, hole, ...figure }: Figure) => <AxisChart mark={kind as Mark} {...figure} />;

const FIGURES: Readonly<Record<Figure['kind'], (figure: Figure, said: ReactNode) => ReactNode>> = {
  shares: ({ kind, ...figure }, said) => <SharePieChart {...figure} centre={figure.hole ? said : undefined} />,
  bars: ({ data, valueText }) => <Bars data={data} valueText={valueText} />,
  map: ({ data, valueText }) => <RegionMapChart data={regionsIn(data)} valueText={valueText} />,
  line: overAxis,
  area: overAxis,
  point: overAxis,
  column: overAxis,
  stack: overAxis,
};

/** The texts of a guide, each on a line. Of HTML, only what it says. */
function textsIn(guide: ChartNode | undefined): ReactNode {
  const lines = listIn<ChartNode>(guide?.children).flatMap(({ props = {} }) => {
    if (!props.html) return String(props.content ?? '');
    // Tags become line breaks before the rest is parsed, which then resolves entities: "<p>A &amp;
    // B</p><b>C</b>" gives the lines "A & B" and "C".
    const said = String(props.html).replace(/<[^>]*>/g, '\n');
    return (new DOMParser().parseFromString(said, 'text/html').body.textContent ?? '').split('\n');
  });
  const texts = lines.map((line) => line.trim()).filter(Boolean);
  return texts.length ? texts.map((text) => <div key={text}>{text}</div>) : undefined;
}
