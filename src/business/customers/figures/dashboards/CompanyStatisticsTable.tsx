/*
 * Shows one row of figures that the server works out for the search of a list. The search values
 * go into the stored question, and the answer passes through an optional function of the parent
 * before it is drawn. Until there is a value, the same frame holds what tells of waiting or
 * failure.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { StandardTable } from '@/components/table/StandardTable';
import { findPropToValue } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import type { DashboardProps } from '@/lists/dashboards';
import { type Figure, loadCompanyBusinessInfoData } from '../loadFigures';
import styles from './figures.module.css';

type AfterQuery = (figures: Figure[]) => unknown;

/** Figures for what a list is searched for, in one row. */
export default function CompanyStatisticsTable({ componentConfig = {}, formData, parentComponent }: DashboardProps) {
  const { schemaCode, afterQueryFunctionName } = componentConfig;
  // Serves as the key of the look-up and as the id of the single row, so another code or other
  // search values make another question.
  const question = JSON.stringify([schemaCode, formData]);
  const { value, ...lookUp } = useLookUp(question, async () => {
    const figures = await loadCompanyBusinessInfoData(String(schemaCode), (data) => findPropToValue(data, formData));
    const { props } = parentComponent;
    // A function under `props.offered` wins over one of the same name in `props`.
    const told = { ...props, ...props.offered }[String(afterQueryFunctionName)];
    // Awaited inside the look-up, so the figures show only after the parent's function is done,
    // and an error in it rejects the look-up too.
    if (typeof told === 'function') await (told as AfterQuery)(figures);
    return figures;
  });
  if (!value) {
    // As high as the figures.
    return (
      <div className={styles.table}>
        <Unanswered {...lookUp} rows={2} columns={3} />
      </div>
    );
  }
  const row = Object.fromEntries(value.map((figure) => [figure.description, figure.value]));
  return (
    <div className={styles.table}>
      <StandardTable
        columns={value.map(({ description }, at) => ({
          key: String(at),
          title: trStr(description),
          // The record in `data` bears only an id; the cells read their figure from `row` by its
          // description.
          render: () => row[description],
        }))}
        data={{ list: [{ id: question }] }}
        rowKey="id"
        hidePagination
        hideTableAlert
      />
    </div>
  );
}
