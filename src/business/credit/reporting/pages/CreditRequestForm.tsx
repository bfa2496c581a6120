import { Alert, Button } from 'antd';
import { isEqual, omit, pick } from 'lodash-es';
import { type Ref, useImperativeHandle, useMemo, useRef, useState } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import type { FormValues } from '@/core/documents';
import { addAmounts, multiply, sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { getDefaultFormData } from '@/lists/defaults';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { factsOf } from '../facts';
import { gather, type Reader } from '../gather';
import { headingsOf, withHeadings } from '../headings';
import { sumMark, withTotals } from '../overview';
import { isBehind, limitStateOf, type OverviewRow, REQUEST, type RequestCode, withoutCopy } from '../records';
import { refreshedValues, withWords } from '../refreshing';
import { reopenUnlessRight } from '../reopening';
import { readersFor } from '../reportReaders';
import { changeVisitRecord, getLimitInfo, knownTo, ofLimit, requestReaders } from '../requestParts';
import { missingDetail, type RequestedLimit } from '../requests';

export interface RequestFormHandle {
  refresh(): Promise<void>;
}

interface Props {
  limit: RequestedLimit;
  /** All of the application: some of its facts are told in each request. */
  limits: readonly RequestedLimit[];
  place: UnitPlace;
  /** The form for requests of this size and business. */
  code: RequestCode;
  /** Whose request it is. */
  salesId: string;
  /** What the process knows. */
  known: FormValues;
  isDone: () => Promise<boolean>;
  ref?: Ref<RequestFormHandle>;
}

const PRICE = ['currentROE', 'customerInterestRate'];
const SHARED: readonly string[] = ['owners', 'figures', 'security'];

/** What requests say as reports do, each of its own limit. */
const sharedReaders = (limit: RequestedLimit, code: string): Reader[] =>
  readersFor({ limit, code, isNew: true })
    .filter(({ part }) => SHARED.includes(part))
    .map(({ title, read }) => ({ title, read: (facts) => read({ ...facts, limits: [limit] }) }));

/** The request on one limit: filled with what the system knows, while the author's own words stay. */
export function CreditRequestForm({ limit, limits, place, code, salesId, known, isDone, ref }: Props) {
  const form = useRef<FormPageHandle>(undefined);
  /** Pressed before the form was there: it follows as soon as it is. */
  const isRefreshWanted = useRef(false);
  const [unread, setUnread] = useState<readonly Reader[]>([]);
  const first = useRef(limit.request).current;
  const [months, setMonths] = useState<FormValues>(first?.content.formData ?? {});
  const { custId, businessType } = limit.content.formData;
  const read = () => gather([...sharedReaders(limit, code), ...requestReaders(limit)], factsOf(limits));
  const isNew = !first;
  /** Requests go on with their limit: what was asked for before says little of what is asked for now. */
  const fieldsOfAll = limits.map(({ content }) => content.formData);
  const isOld = useRef(first && isBehind(fieldsOfAll, first.content.formData));
  const { value: begun, ...lookUp } = useLookUp(custId ? limit.id : undefined, async (): Promise<FormValues> => {
    // The price of the limit may have changed since the request was written, or come with an addition.
    if (!isNew && !isOld.current) return pick(await getLimitInfo(factsOf(limits)), PRICE);
    const { values, unread: missing } = await read();
    setUnread(missing);
    setMonths((before) => ({ ...before, ...values }));
    return { ...values, limitOverviewList: withTotals((values.limitOverviewList ?? []) as OverviewRow[]) };
  });

  /** Lays what the system knows over the form, as far as it isn't the author's own. */
  const take = async (page: FormPageHandle, schema: DocumentSchema, values: FormValues) => {
    const { props, state } = page;
    const before = page.getFormData();
    const fresh = { ...getDefaultFormData({ props, state }, schema), ...values, custId };
    await page.updateFormData({
      ...refreshedValues(schema, before, fresh),
      ...withWords(before, ofLimit(limit, code)),
    });
  };

  const refresh = async () => {
    const page = form.current;
    const schema = page?.state.schema;
    isRefreshWanted.current = !page || !schema;
    if (!page || !schema) return;
    const { values, unread: missing } = await read();
    setUnread(missing);
    setMonths((before) => ({ ...before, ...values }));
    await take(page, schema, values);
    // What was stored before is stored again; a request that nobody has saved yet stays so.
    if (page.state.id) await page.saveButNotValidHandler();
  };
  useImperativeHandle(ref, () => ({ refresh }));

  const refData = useMemo(() => knownTo(limit, limits, salesId, months), [limit, limits, salesId, months]);
  if (!custId) return <Nothing>{trStr('请先完善额度信息', 'Please complete the limit first')}</Nothing>;
  if (!begun) return <Unanswered {...lookUp} />;

  const stored = first?.content.formData.schemaCode;
  const isSameForm = withoutCopy(stored) === withoutCopy(code);
  return (
    <>
      {unread.length > 0 && (
        <Alert
          type="warning"
          showIcon
          role="alert"
          title={`${trStr('读取失败', 'Could not be read')}: ${unread.map(({ title }) => title).join(trStr('、', ', '))}`}
          action={
            <Button size="small" onClick={refresh}>
              {trStr('重试', 'Try again')}
            </Button>
          }
        />
      )}
      <SysDocument
        code={isSameForm ? (stored as RequestCode) : code}
        refData={refData}
        serviceName={REQUEST.serviceName}
        id={first?.id}
        initFormData={isNew ? { ...known, typeOfContract: businessType, ...begun, ...ofLimit(limit, code) } : undefined}
        appendData={{
          schemaCode: code,
          applyId: limit.content.formData.applyId,
          limitState: limitStateOf(...fieldsOfAll),
        }}
        wrapSchema={withHeadings(headingsOf(months))}
        onFormChange={follow}
        onDataInit={({ content }) => {
          // The limit may have changed since the request was saved.
          const price = !isNew && pick(begun, PRICE);
          Object.assign(content.formData, withWords(content.formData, ofLimit(limit, code)), price);
        }}
        onLoaded={async (page) => {
          form.current = page;
          if (isRefreshWanted.current) await refresh();
          else if (isOld.current) await take(page, page.state.schema ?? {}, begun);
          isOld.current = false;
        }}
        validate={(page) => {
          const missing = missingDetail(page.getFormData());
          if (missing) message.warning(trStr(...missing));
          return !missing;
        }}
        onDataCreate={reopenUnlessRight(place, ['creditRequest', 'CreditRequestReports'])}
        autoCompleteBusinessUnitWhenSave={isDone}
        {...taskGuide.getTaskGuideProps({ props: place })}
      />
    </>
  );
}

interface EquipmentRow extends FormValues {
  _sum?: boolean;
}

function withPrices(rows: readonly EquipmentRow[]): EquipmentRow[] {
  const own = rows
    .filter(({ _sum }) => !_sum)
    .map((row) => ({ ...row, totalAmount: multiply(row.units ?? 0, row.unitPrice ?? 0) }));
  return own.length ? [...own, { ...sumMark(), name: 'Total', totalAmount: sumOf(own, 'totalAmount') }] : [];
}

const withChanges = (rows: readonly OverviewRow[]): OverviewRow[] =>
  withTotals(
    rows.map((row) => (row._sum ? row : { ...row, newLimits: addAmounts(row.existingLimits, row.limitChange) })),
  );

const SUMS: Record<string, (rows: never) => readonly FormValues[]> = {
  equipmentList: withPrices as never,
  limitOverviewList: withChanges as never,
};

const amountsIn = (rows: readonly FormValues[]) => rows.map((row) => omit(row, ['createdTime', 'alteredTime']));

/** The last row of a table sums up the others, whatever becomes of them; a visit that is chosen fills in the meeting. */
function follow(_: FormValues, changed: FormValues, page: FormPageHandle): void {
  if (changed.visitId) {
    changeVisitRecord(String(changed.visitId)).then((meeting) => page.formChangeHandler(meeting), tellFailure);
  }
  for (const [name, add] of Object.entries(SUMS)) {
    const rows = changed[name];
    if (!Array.isArray(rows)) continue;
    const summed = add(rows as never);
    if (!isEqual(amountsIn(summed), amountsIn(rows))) page.formChangeHandler({ [name]: summed });
  }
}
