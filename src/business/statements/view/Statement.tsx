import { partition, sortBy, uniq } from 'lodash-es';
import { useRef, useState } from 'react';
import type { TemplateRecord } from '@/admin/templates/types';
import type { Term } from '@/business/receipts';
import { Section } from '@/components/Section';
import { businessDate } from '@/core/clock';
import { isPhone } from '@/core/device';
import type { FormValues } from '@/core/documents';
import { customerNameHere } from '@/core/lookups';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { narrowSearch } from '@/lists/guardedActions';
import { QueryList } from '@/lists/QueryList';
import { mayAsk, objectionTo, readTerms } from '../search';
import { sumsByLoan, sumsOf } from '../sums';
import styles from './statement.module.css';

export interface Asked {
  custId?: string;
  custCode?: string;
  custName?: string;
  /** The number of a contract, whichever kind it is of. */
  singleFactorProtocolCode?: string;
  /** The day as of which lateness is counted. */
  applyDate?: string;
}

interface Props extends Asked {
  /** Code of the list. */
  list: 'statementOfAccountWaive' | 'statementOfAccountQueryApp';
  /** The number of the contract or customer that it was opened for: several stand side by side in tabs. */
  of?: string;
  /** Refuses what finds too much. */
  isNarrow?: boolean;
  isInDialog?: boolean;
}

const title = () => trStr('对账单', 'Statement');

/** What a customer owed and paid, term by term, with the sums of that. */
export function Statement({ list: queryCode, of, isNarrow, isInDialog, custId, applyDate, ...asked }: Props) {
  const { custCode, custName, singleFactorProtocolCode } = asked;
  const list = useRef<QueryListHandle>(null);
  const sums = useRef<FormPageHandle>(null);
  const [terms, setTerms] = useState<readonly Term[]>([]);
  const [drawing, setDrawing] = useState(0);
  const search = { custCode, custName, singleFactorProtocolCode };
  const typed = (): FormValues => list.current?.queryFormData ?? search;

  const fileName = async () => {
    const [customer, ...others] = uniq(terms.map((term) => term.custName));
    const named = customer && !others.length ? [await customerNameHere(customer)] : [];
    return [title(), ...named, businessDate()].join('_');
  };

  /** The sums below are those of all rows that were found, not of a page. */
  const afterQuery = (rows: ListRow[]) => {
    setTerms(rows as Term[]);
    setDrawing((before) => before + 1);
    return rows;
  };
  const isEmpty = () => {
    if (!terms.length) message.warning(`${trStr('暂无数据可导出', 'There is nothing to export')}!`);
    return !terms.length;
  };
  const onMyExport = async () => {
    if (isEmpty()) return;
    const { exportToXlsx } = await import('@/files/workbook');
    await exportToXlsx(await fileName(), [title(), ['form', sums.current], ['list', list.current, { rows: terms }]]);
  };
  /** The loans side by side, and below them their terms. */
  const onMyExport1 = async (sumRows: readonly ListRow[], rows: readonly ListRow[]) => {
    if (isEmpty()) return;
    const { exportToXlsx } = await import('@/files/workbook');
    const schema = byLoan.current?.getSchema()?.properties?.loans;
    await exportToXlsx(await fileName(), [
      title(),
      ['innerList', undefined, { props: { value: sumRows, schema } }],
      ['list', list.current, { rows }],
    ]);
  };
  const byLoan = useRef<FormPageHandle>(null);
  const loans = sumsByLoan(terms);
  const page = { onMyExport, onMyExport1, exportByLoan: () => onMyExport1(loans, terms as Term[]) };

  return (
    <div className={isInDialog ? undefined : styles.statement}>
      <div className={isInDialog ? undefined : 'list-place'}>
        <QueryList
          ref={list}
          queryCode={queryCode}
          initFormData={search}
          onQuery={async () => inReach(await readTerms(typed(), applyDate))}
          // The phone's bar searches without asking whether it may.
          onQuery1={
            isNarrow ? (options) => list.current && mayAsk(typed()) && searchFew(list.current, options) : undefined
          }
          formProps={{ validate: (form) => mayAsk(form.getFormData()) }}
          wrapSchema={(template) => named(withFirstQuery(template, !objectionTo(search)), of)}
          afterQuery={afterQuery}
          onMyExport={onMyExport}
          offered={{ ...page, appendDate: { custId, custCode, applyDate } }}
          isQueryListPopup={isInDialog}
          noAddButton
          noRemoveButton
          hideOperationColumn
          hideSelection
        />
      </div>
      {terms.length > 0 && (
        <div className={isInDialog ? styles.inDialog : styles.sums}>
          <Section title={trStr('合计', 'Total')}>
            <SysDocument
              key={`sums ${drawing}`}
              ref={sums as never}
              code="statementOfAccountSum"
              initFormData={sumsOf(terms)}
              readonlyPage
              hideButtons
            />
          </Section>
          <Section title={trStr('各笔借据', 'Loans')}>
            <SysDocument
              key={`loans ${drawing}`}
              ref={byLoan as never}
              code="statementOfAccountList"
              initFormData={{ loans }}
              refData={{ _page: page }}
              offered={page}
              readonlyPage
              // On a phone the list's bar has its button.
              hideButtons={isPhone()}
            />
          </Section>
        </div>
      )}
    </div>
  );
}

/** A phone shows few terms at once: those that are still to be paid come first, by their days. */
const inReach = (terms: Term[]): Term[] =>
  isPhone()
    ? partition(
        sortBy(terms, 'planCollectDate'),
        ({ openAmount, openOverdueInterest }) => openAmount > 0 || openOverdueInterest > 0,
      ).flat()
    : terms;

const searchFew = narrowSearch(async ({ queryFormData }) => (await readTerms(queryFormData)).length);

const named = (template: TemplateRecord, of?: string): TemplateRecord =>
  of ? { ...template, content: { ...template.content, title: `${trStr('对账单', 'Statement')} ${of}` } } : template;

/** While nobody has said whose terms these are, there is nothing to ask for. */
function withFirstQuery(template: TemplateRecord, isQueryOnInit: boolean): TemplateRecord {
  const { schema } = template.content;
  const listSchema = { ...schema.listSchema, isQueryOnInit };
  return { ...template, content: { ...template.content, schema: { ...schema, listSchema } } };
}
