/*
 * Shows the limits already granted to the customers of an application, one at a time, with the
 * request and the report on it in two tabs. The applyId comes from the unit's context;
 * grantedBefore goes from the application's limits to their customers, from these to the released
 * limits, and from those to the released requests and reports. The select stores only the id of a
 * limit, and what is shown is found from it in the loaded list at each render.
 */
import { Select } from 'antd';
import { useState } from 'react';
import { displayName } from '@/business/customers';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { type BusinessDocument, released, strict, whereForm } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { limitsOf } from '../../limits/limits';
import { LIMIT, type LimitDocument } from '../../records';
import { REPORT, REQUEST } from '../records';
import { CreditRequestInfo } from './CreditRequestInfo';
import { TabbedUnit } from './TabbedUnit';

/**
 * The first document whose limitId names the limit wins; without one the result is undefined and
 * the tab gets no id.
 */
const idIn = (documents: readonly BusinessDocument[], { uniqueId }: LimitDocument) =>
  documents.find(({ content }) => content.formData.limitId === uniqueId)?.uniqueId;

/** What the customers of an application were granted earlier: each limit in force, with its request and report. */
async function grantedBefore(applyId: string) {
  const custId = (await limitsOf(applyId)).flatMap(({ content }) => content.formData.custId ?? []);
  if (!custId.length) return [];
  // The fields hold lists that are matched with 'in', so { limitId: ['a', 'b'] } asks for the
  // documents of either limit.
  const find = (place: Parameters<typeof released>[0], fields: object): Promise<BusinessDocument[]> =>
    strict.getDocumentsByCondition({
      payLoad: { ...released(place), searchFactors: whereForm({ ...fields }, 'in') },
    });
  const limits = (await find(LIMIT, { custId })) as unknown as LimitDocument[];
  const limitId = limits.map(({ uniqueId }) => uniqueId);
  if (!limitId.length) return [];
  const [requests, reports] = await Promise.all([find(REQUEST, { limitId }), find(REPORT, { limitId })]);
  return limits.map((limit) => ({ limit, request: idIn(requests, limit), report: idIn(reports, limit) }));
}

/** Whoever decides on a credit reads on what the customer has been granted before. */
export default function EarlierCreditPage(place: UnitPlace) {
  const { context } = useUnit(place);
  const applyId = context.value?.applyId as string | undefined;
  const granted = useLookUp(applyId, () => grantedBefore(applyId ?? ''));
  const [chosen, choose] = useState<string>();
  // A failed context goes first, because without it there is no applyId to look anything up with.
  if (!granted.value) return <Unanswered {...(context.hasFailed ? context : granted)} />;
  // Before a choice, or when the chosen id is not in the list, the first limit stands in. Only an
  // empty list leaves nothing to show.
  const shown = granted.value.find(({ limit }) => limit.id === chosen) ?? granted.value[0];
  if (!shown) return <Nothing>{trStr('客户没有已批准的额度', 'The customer has no approved limits')}</Nothing>;
  const options = granted.value.map(({ limit: { id, content } }) => {
    const { limitCode, totalLimitAmount } = content.formData;
    // The open list tells limits apart by code, customer and amount; the closed select shows the
    // code alone, through labelRender.
    return { value: id, label: [limitCode, displayName(content.formData), formatAmount(totalLimitAmount)].join(' ') };
  });
  return (
    <TabbedUnit
      place={place}
      actions={
        <Select
          size="small"
          aria-label={trStr('额度', 'Limit')}
          options={options}
          value={shown.limit.id}
          labelRender={() => shown.limit.content.formData.limitCode}
          onChange={choose}
          popupMatchSelectWidth={false}
        />
      }
      tabs={[
        { text: trStr('授信申请书', 'Credit request'), content: <CreditRequestInfo requestId={shown.request} /> },
        {
          text: trStr('授信报告', 'Credit report'),
          content: <CreditRequestInfo requestId={shown.report} pageName="report" />,
        },
      ]}
    />
  );
}
