/**
 * The example cases, played through the engine as their people would have done it: so they stand where they stand, with
 * opinions and history, and can be gone on with. `cases.ts` holds those of an area:
 *
 *   export const cases: Case[] = [
 *     {
 *       id: 'process3b', process: 'specialPriceApply', by: 'huangbo', daysAgo: 6, context: { custId: 'cust1003' },
 *       steps: [['huangbo', 'submit', 6], ['zhoumin', 'approve', 4, '同意申请']],
 *     },
 *   ];
 */
import { findUser, signedIn } from '@backend/server/access';
import type { Store } from '@backend/server/contract';
import { save } from '@backend/store/versions';
import type { ProcessStart } from '@backend/workflow/definition';
import { start } from '@backend/workflow/engine';
import { handlers } from '@backend/workflow/handlers';
import type { Acting } from '@backend/workflow/people';
import { itemsOf, type Process, processes, workItems } from '@backend/workflow/records';
import dayjs from 'dayjs';
import type { EngineCalls } from '@/workflow/calls';
import type { ContextFacts } from '@/workflow/context';
import type { EngineCall } from '@/workflow/paths';
import { companies } from './customers';

export interface Case {
  id: string;
  /** Key of its definition. */
  process: string;
  /** Sign-in name of whoever began it. */
  by: string;
  daysAgo: number;
  context: ContextFacts;
  /** Makes documents of its own and fills them in; the others are there. Answers what the context gets besides. */
  begin?(start: Pick<ProcessStart, 'processId' | 'store' | 'user' | 'now'>): ContextFacts;
  steps: readonly CaseStep[];
}

/** Who pressed which operation how many days ago, and said what. Work that is sent back names to whom. */
type CaseStep = readonly [by: string, operation: string, daysAgo: number, said?: string, to?: string];

const files = import.meta.glob<Case[]>(['/backend/**/cases.ts', '/backend/**/cases/*.ts'], {
  eager: true,
  import: 'cases',
});

export const exampleCases: readonly Case[] = Object.values(files)
  .flat()
  .sort((one, other) => other.daysAgo - one.daysAgo);

/** What was played before, so that a data folder gets the new ones, and never again a case that somebody removed. */
const RECORD = { collection: '_examples', id: 'cases' };

export function playCases(store: Store, today: Date): void {
  const { played = [] } = (store.find(RECORD.collection, RECORD.id)?.content.formData ?? {}) as { played?: string[] };
  const isPlayed = (one: Case) => {
    try {
      store.together(() => play(store, today, one));
      return true;
    } catch (error) {
      // In a data folder that has a life of its own, the people of a case may have gone.
      console.error(`the example case ${one.id} could not be played`, error);
      return false;
    }
  };
  const fresh = exampleCases.filter(({ id }) => !played.includes(id)).filter(isPlayed);
  if (!fresh.length) return;
  const formData = { played: [...played, ...fresh.map(({ id }) => id)] };
  store.put(RECORD.collection, { id: RECORD.id, content: { formData } });
}

function play(store: Store, today: Date, one: Case): void {
  const { id, process, by, daysAgo, context, steps } = one;
  // Not everybody begins at the same minute.
  let minute = (exampleCases.indexOf(one) * 47) % 180;
  const as = (username: string, days: number): Acting => {
    const user = findUser(store, username);
    if (!user) throw new Error(`there is no user "${username}"`);
    minute += 17;
    const now = dayjs(today).startOf('day').subtract(days, 'day').add(9, 'hour').add(minute, 'minute').toDate();
    // What happened today has happened already.
    return { store, user: signedIn(store, user, ''), now: now < today ? now : today };
  };
  const custEnName = companies.find((company) => company.id === context.custId)?.english;
  const starter = as(by, daysAgo);
  start(
    starter,
    process,
    { ...(custEnName && { custEnName }), ...context, ...one.begin?.({ ...starter, processId: id }) },
    id,
  );
  for (const step of steps) {
    const [username, , days] = step;
    try {
      take(as(username, days), id, step);
    } catch (error) {
      throw new Error(`${username} can't do the step of ${days} days ago`, { cause: error });
    }
  }
  showAsLoaded(store, id);
}

const call = <K extends EngineCall>(name: K, acting: Acting, body: object) =>
  handlers[name](acting, body as Record<string, unknown>, new URLSearchParams()) as EngineCalls[K][1];

function take(acting: Acting, processId: string, [, operation, , said = '', to]: CaseStep): void {
  const rows = call('getQueryDataList', acting, { param: { pageSize: 1000 } })?.dataArray ?? [];
  const own = rows.find(({ id }) => workItems.find(acting.store, id)?.processId === processId);
  const work = call('initWorkSpace', acting, { taskGuideContextId: own?.contextId });
  const pressed = work.operationEntitys.find(({ id }) => id === operation);
  const at = { taskGuideContextId: pressed?.contextId, context: {} };
  const flowOpinion = { opinion: said, agree: to || operation === 'veto' ? 'no' : 'yes' };
  if (said) {
    call('saveOpinion', acting, { taskGuideContextId: work.contextId, param: { flowOpinion } });
    // The form in which it was typed keeps it, too.
    const formData = { workItem: work.id, flowId: processId, ...flowOpinion };
    const document = { schemaUniqueCode: 'opinionEdit', content: { formData } };
    save(acting.store, 'opinion_edit_info', document, acting.user.id);
  }
  if (to) {
    const { workItemList } = call('selectBackOper', acting, at);
    const workItemId = workItemList.findLast(({ participantId }) => participantId === `user-${to}`)?.id;
    call('back', acting, { ...at, param: { workItemId, opinion: said } });
    return;
  }
  for (const { contextId } of work.businessUnitEntitys) {
    call('completeBusinessUnit', acting, { taskGuideContextId: contextId });
  }
  const effect = pressed?.attributes.url as EngineCall;
  call(effect in handlers ? effect : 'submit', acting, { ...at, param: {} });
}

/** The documents of the examples are all as old as the data: what a step showed then is what was loaded. */
function showAsLoaded(store: Store, processId: string): void {
  const latestTime = store.find('_process', processId)?.alteredTime;
  const process = processes.find(store, processId);
  if (!process || !latestTime) return;
  const asLoaded = <T extends { attributes: Process['attributes'] }>(record: T): T =>
    record.attributes.latestTime ? { ...record, attributes: { ...record.attributes, latestTime } } : record;
  processes.put(store, asLoaded(process));
  for (const item of itemsOf(store, processId)) workItems.put(store, asLoaded(item));
}
