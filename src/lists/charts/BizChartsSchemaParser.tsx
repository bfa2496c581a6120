/*
 * Turns a stored chart description into a drawn chart. The component asks for the result through a
 * lookup, and the work is done in one asynchronous function: it reads colours, areas and rows,
 * puts values into the description, reshapes the rows in up to three steps and parses the outcome
 * into an element. The order of these steps matters, since each takes the rows as the former left
 * them. A count of rows left out travels along and is shown below the chart.
 */
import '@/admin/params/models/params';
import { cloneDeep } from 'lodash-es';
import { type ReactNode, useRef } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import type { ChartRoot } from '@/components/charts/elements';
import { parse } from '@/components/charts/StoredChart';
import { LoadingRows } from '@/components/LoadingRows';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { findPropToFunc, findPropToValue } from '@/core/expressions';
import { sumOf } from '@/core/money';
import { dispatch, getState } from '@/core/store';
import { isEnglish, trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import { dataView } from './dataView';
import { type QueryListInfo, type Row, rowsOfChart } from './rows';
import { topRows } from './topRows';
import { paramTypesIn, type TransformConfig, transform } from './transform';

interface Props {
  schema: ChartRoot;
  rootSchema: DocumentSchema;
  /** The code of the chart's template, whose query finds the rows. */
  schemaCode: string;
  queryListInfo?: QueryListInfo;
  /** Has the place of a whole page. */
  isEnlarge?: boolean;
}

/** A chart as its template describes it. While another search is answered, the former one stays. */
export function BizChartsSchemaParser(props: Props): ReactNode {
  const { schema, schemaCode, queryListInfo, isEnlarge } = props;
  // Whatever is in this key starts a new lookup when it changes. The language belongs to it
  // because translated labels become part of the finished rows.
  const asked = [schemaCode, schema, queryListInfo, isEnlarge, isEnglish()];
  const { value, ...lookUp } = useLookUp(JSON.stringify(asked), () => drawn(props));
  const last = useRef(value);
  if (value) last.current = value;
  if (lookUp.hasFailed) return <LookUpFailure {...lookUp} />;
  // Only before the first answer; later on there is a former chart to show.
  if (!last.current) return <LoadingRows rows={3} columns={1} />;
  const { chart, missing } = last.current;
  return (
    <>
      {chart}
      {missing > 0 && <small>{trStr(`另有${missing}行未计入`, `${missing} more rows aren't counted`)}</small>}
    </>
  );
}

/** What can't be drawn fails here, like what can't be read, and not in the middle of a screen. */
async function drawn({ schema, rootSchema, schemaCode, queryListInfo, isEnlarge }: Props) {
  const { totalValues, showTop, topNum, changeShowLegend } = schema;
  // None of the three needs another, so they run side by side. If one fails, the whole lookup
  // fails.
  const [colors, areas, found] = await Promise.all([
    dispatch({ type: 'params/getParamItems', paramCode: ['COLOR'] }),
    dispatch({ type: 'params/getParamItems', paramCode: ['businessAreas'] }),
    rowsOfChart(schemaCode, rootSchema, queryListInfo),
  ]);
  // Only a missing list falls back to the template's own data. An empty list from the server stays
  // empty.
  let rows = found.rows ?? listIn<Row>(schema.props?.data);
  const context = {
    colors: colors.map(({ name }) => name),
    paramItemObj: Object.fromEntries(areas.map(({ name, title }) => [name, title])),
    totalNum: totalValues ? sumOf(rows, totalValues) : 0,
  };
  // Works on a copy, so the schema from the props stays as it was. The total in the context was
  // summed over all rows, before the smaller industries are put together.
  const chart = findPropToFunc(findPropToValue(cloneDeep(schema), context), context);

  if (showTop && totalValues) {
    await dispatch({ type: 'params/getParamItems', paramCode: ['CustomerIndustr'] });
    // Taken from the store only after the dispatch above, which reads the parameter type the tree
    // belongs to.
    const { CustomerIndustr_tree: industries = [] } = getState().params;
    rows = topRows(rows, industries, { totalValues, topNum, changeShowLegend, isEnlarge });
  }
  // Comes after the grouping by industry and before codes become names, so a transform's fields
  // still hold codes here.
  if (chart.transform) rows = dataView(rows, chart.transform);
  // The configuration is for this function and isn't passed on to the chart. The height is set
  // again below, unless the chart is enlarged.
  const { transformConfig, height, ...props } = chart.props ?? {};
  if (transformConfig) {
    const names = transformConfig as TransformConfig;
    // Reads just the parameter types that the configuration mentions.
    const params = await dispatch({ type: 'params/getParamCodes', paramCodes: paramTypesIn(names) });
    rows = await transform(rows, names, { props: { params } });
  }
  return {
    chart: parse({
      ...chart,
      props: {
        ...props,
        data: rows,
        height: isEnlarge ? ENLARGED : height,
        ...(showTop && changeShowLegend && { isLabelled: true }),
      },
    }),
    missing: found.missing,
  };
}

const ENLARGED = 320;
