import { pickBy } from 'lodash-es';
import type { ReactNode } from 'react';
import { getTemplateByCode } from '@/admin/templates/service';
import { type LookUp, LookUpFailure, useLookUp } from '@/components/lookUp';
import { numFormat } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { idsIn } from '@/core/values';
import { loadWidgets } from '@/engine/registry';
import { readDocument } from '@/forms/document/reading';
import { factsOf } from '@/forms/document/recordHead';
import { readPages } from '../pages';
import { isOpen, pageKeyOf } from '../records';
import type { OpenedTask } from './TaskGate';

type Fact = readonly [label: string, value: ReactNode];

/**
 * What is decided on, and how much it is: as it stands, or as a step that has ended left it. What the head tells already is
 * not said again.
 */
export function useFacts(task: OpenedTask, told: readonly unknown[]): readonly Fact[] {
  const { work, flag } = task;
  const { latestWid, latestTime } = work.processInstanceEntity.attributes;
  // It may say something else after each save.
  const key = [work.subject?.id, work.contextId, latestWid, latestTime].join(' ');
  const asked = useLookUp(key, async () => {
    const subject = work.subject ? await subjectTold(work.subject) : await subjectOf(task);
    return { facts: subject ? await readFacts(subject, work, flag, told) : [], amounts: subject?.amounts };
  });
  // They come with the task, and change with what others store, too.
  const amounts = asked.isLoading ? {} : (work.amounts ?? asked.value?.amounts ?? {});
  const now = useLookUp(isOpen(work) ? key : undefined, () => factsOfNow(task));
  return [
    ...factsIn({ ...asked, value: asked.value?.facts }, trStr('申请内容', 'What is asked for')),
    ...untold(Object.entries(amounts), told, ([, amount]) => amount).map(
      ([title, amount]): Fact => [trStr(title), numFormat(amount, 2)],
    ),
    ...factsIn(now, trStr('目前情况', 'As it stands now')),
  ];
}

const factsIn = ({ value = [], ...lookUp }: LookUp<readonly Fact[]>, name: string): readonly Fact[] =>
  lookUp.hasFailed ? [[name, <LookUpFailure key="failure" {...lookUp} />]] : value;

interface Subject {
  id: string;
  form?: string;
  service?: string;
  /** That of the form, unless the engine names another one. */
  collection?: string;
  amounts?: Readonly<Record<string, number>>;
}

async function subjectTold({ pages, ...subject }: NonNullable<OpenedTask['work']['subject']>): Promise<Subject> {
  const { units } = await readPages();
  const [page] = pages.flatMap((key) => units.get(key) ?? []).filter((one) => 'form' in one);
  return { ...subject, form: subject.form ?? page?.form, service: page?.service };
}

/** The document of a step, else a record that the process context names. */
async function subjectOf({ work, units }: OpenedTask): Promise<Subject | undefined> {
  const { attributes } = work.processInstanceEntity;
  const pages = await readPages();
  const record = pages.records.find(({ keys }) => keys.some((key) => attributes[key]));
  const amounts = Object.entries(record?.amounts ?? {}).flatMap(([title, key]) =>
    attributes[key] ? [[title, Number(attributes[key])]] : [],
  );
  const filledIn = units.flatMap((unit) => {
    const page = pages.units.get(pageKeyOf(unit, false));
    const id = page && 'document' in page && attributes[page.document];
    return id ? [{ id, form: page.form, service: page.service }] : [];
  });
  // Of several customers none is the one that a task is about.
  const named = record?.keys.map((key) => idsIn(attributes[key])).find((ids) => ids.length === 1) ?? [];
  const subjects = [...filledIn, ...named.map((id) => ({ id, form: record?.form, service: record?.service }))];
  return subjects[0] && { ...subjects[0], amounts: Object.fromEntries(amounts) as Subject['amounts'] };
}

/** What the areas know of the documents of the steps. */
async function factsOfNow({ work, units }: OpenedTask): Promise<Fact[]> {
  const { attributes } = work.processInstanceEntity;
  const pages = await readPages();
  const told = units.map(async (unit) => {
    const page = pages.units.get(pageKeyOf(unit, false));
    const id = page && 'facts' in page && attributes[page.document];
    return (id && (await page.facts?.(id))) || [];
  });
  return (await Promise.all(told)).flat();
}

async function readFacts(
  subject: Subject,
  work: OpenedTask['work'],
  flag: OpenedTask['flag'],
  told: readonly unknown[],
): Promise<Fact[]> {
  const { id, form, service } = subject;
  if (!form) return [];
  const { content = {} } = await getTemplateByCode(form, service);
  const { schema = {} } = content;
  const { facts = [] } = schema.uiSchema ?? {};
  if (!facts.length) return [];
  const address = {
    serviceName: String(content.serviceName ?? 'archive'),
    collectionName: subject.collection ?? String(content.collectionName),
  };
  const props = { id, taskGuideData: work, taskGuideContextId: work.contextId, taskGuideFlag: flag };
  const { document } = await readDocument({ props: props as never, state: {} }, {}, address);
  await loadWidgets({ properties: pickBy(schema.properties, (_, name) => facts.includes(name)) });
  if (!document) return [];
  const { formData } = document.content;
  return factsOf({ ...schema, uiSchema: { facts: untold(facts, told, (fact) => formData[fact]) } }, formData);
}

/** Of several that happen to be the same the first is meant. */
const untold = <F,>(facts: readonly F[], told: readonly unknown[], tellsOf: (fact: F) => unknown): F[] => {
  const repeated = told.map((value) => facts.findIndex((fact) => tellsOf(fact) === value));
  return facts.filter((_, at) => !repeated.includes(at));
};
