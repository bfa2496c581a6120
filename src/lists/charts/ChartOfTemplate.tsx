/*
 * Reads a template by its code and passes its chart description on to the parser, along with the
 * whole schema, whose query finds the rows. Each state on the way has its own output: no code, a
 * failure, waiting, or a template without a chart.
 */
import { getTemplateByCode } from '@/admin/templates';
import { LoadingRows } from '@/components/LoadingRows';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { trStr } from '@/core/utilsI18n';
import { BizChartsSchemaParser } from './BizChartsSchemaParser';
import type { QueryListInfo } from './rows';

interface Props {
  code: string;
  queryListInfo?: QueryListInfo;
  isEnlarge?: boolean;
}

/** The chart of a chart template. */
export function ChartOfTemplate({ code, ...given }: Props) {
  // Stands before the return for an empty code because hooks must run in the same order on every
  // render.
  const { value, ...lookUp } = useLookUp(code || undefined, () => getTemplateByCode(code));
  if (!code) return trStr('请配置图表code', 'Please name the template of the chart');
  if (lookUp.hasFailed) return <LookUpFailure {...lookUp} />;
  if (!value) return <LoadingRows rows={3} columns={1} />;
  const rootSchema = value.content?.schema;
  if (!rootSchema?.bizchartSchema) return trStr(`${code}图表不存在`, `There is no chart "${code}"`);
  return (
    <BizChartsSchemaParser schema={rootSchema.bizchartSchema} rootSchema={rootSchema} schemaCode={code} {...given} />
  );
}
