import { pickBy } from 'lodash-es';
import type { ReactNode } from 'react';
import { getTemplateByCode } from '@/admin/templates/service';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { numFormat } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { loadWidgets } from '@/engine/registry';
import { readDocument } from '@/forms/document/reading';
import { factsOf } from '@/forms/document/recordHead';
import { readPages } from '../pages';
import type { OpenedTask } from './TaskGate';

type Fact = readonly [label: string, value: ReactNode];

/** What is decided on, and how much it is: as it stands, or as a step that has ended left it. */
export function useFacts({ work, flag }: OpenedTask): readonly Fact[] {
  const { subject, amounts = {}, processInstanceEntity: process } = work;
  const { latestWid, latestTime } = process.attributes;
  // It may say something else after each save.
  const key = subject && [subject.id, work.contextId, latestWid, latestTime].join(' ');
  const { value = [], ...lookUp } = useLookUp(key, () => readFacts(work, flag));
  return [
    ...value,
    ...(lookUp.hasFailed
      ? [[trStr('申请内容', 'What is asked for'), <LookUpFailure key="failure" {...lookUp} />] as const]
      : []),
    ...Object.entries(amounts).map(([title, amount]) => [trStr(title), numFormat(amount, 2)] as const),
  ];
}

async function readFacts(work: OpenedTask['work'], flag: OpenedTask['flag']): Promise<Fact[]> {
  const { subject } = work;
  if (!subject) return [];
  const { id, collection: collectionName, form, pages } = subject;
  const { units } = await readPages();
  const [page] = pages.flatMap((key) => units.get(key) ?? []).filter((one) => 'form' in one);
  const code = form ?? page?.form;
  if (!code) return [];
  const { content = {} } = await getTemplateByCode(code, page?.service);
  const { schema = {} } = content;
  const serviceName = String(content.serviceName ?? 'archive');
  const props = { id, taskGuideData: work, taskGuideContextId: work.contextId, taskGuideFlag: flag };
  const { document } = await readDocument({ props: props as never, state: {} }, {}, { serviceName, collectionName });
  await loadWidgets({ properties: pickBy(schema.properties, (_, name) => schema.uiSchema?.facts?.includes(name)) });
  return document ? factsOf(schema, document.content.formData) : [];
}
