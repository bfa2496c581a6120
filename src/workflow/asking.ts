/** Asks all units of a work item what they have to say about a pressed operation, and makes one verdict of it. */
import { once } from 'lodash-es';
import { ask } from '@/core/notices';
import { reasonOf } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { CheckAnswer } from './checks';
import { taskGuide } from './guide';
import { opinionChecks } from './opinion/opinions';
import { readPages } from './pages';
import { type BusinessUnit, type EngineReply, type Operation, pageKeyOf, type WorkItem } from './records';

export interface Pressed {
  operation: Operation;
  work: WorkItem;
  units: readonly BusinessUnit[];
}

export interface Verdict {
  /** Why the operation isn't sent; empty texts of units that told it themselves are left out. */
  refusals: string[];
  isRefused: boolean;
  askOpinion?: CheckAnswer['askOpinion'];
  confirm: NonNullable<CheckAnswer['confirm']>;
  /** In the order of the units, one after the other. */
  write(): Promise<void>;
  follow(reply: EngineReply): void;
}

/**
 * All units are asked at the same time. One refusal is enough, whatever the others say; what follows success is done for
 * every unit. `gathered` is what a dialog of the operation has found out since the first question.
 */
export async function askUnits(pressed: Pressed, gathered?: Record<string, unknown>): Promise<Verdict> {
  const { units: pages } = await readPages();
  const context = once(() => taskGuide.getProcInstContext({ props: { taskGuideData: pressed.work } }));
  const answers = await Promise.all(
    pressed.units.map(async (unit): Promise<CheckAnswer | undefined> => {
      const key = pageKeyOf(unit, false);
      const page = pages.get(key);
      if (!page) return key ? { refuse: unknownPage(unit) } : undefined;
      const asked = { ...pressed, unit, context };
      const checks = page.checks ?? ('opinion' in page && page.opinion ? opinionChecks : undefined);
      return gathered ? checks?.afterDialog?.(asked, gathered) : checks?.beforeOperation?.(asked);
    }),
  );
  const given = answers.filter((answer) => answer !== undefined);
  const refusals = given.flatMap(({ refuse }) => refuse ?? []);
  return {
    isRefused: refusals.length > 0,
    refusals: given.flatMap(({ refuse }) => (refuse && refuse !== 'told' ? trStr(...refuse) : [])),
    askOpinion: given.findLast(({ askOpinion }) => askOpinion)?.askOpinion,
    confirm: Object.assign({}, ...given.map(({ confirm }) => confirm)),
    async write() {
      for (const answer of given) await answer.write?.();
    },
    follow(reply) {
      void followThrough(given.flatMap(({ follow }) => (follow ? [async () => follow(reply)] : [])));
    },
  };
}

/** The operation stands already, so whoever has sent it decides whether what failed after it is tried again. */
async function followThrough(follows: readonly (() => Promise<unknown>)[]): Promise<void> {
  const outcomes = await Promise.allSettled(follows.map((follow) => follow()));
  const failures = outcomes.flatMap((outcome) => (outcome.status === 'rejected' ? [outcome.reason as unknown] : []));
  if (!failures.length) return;
  console.error(...failures);
  const isAgain = await ask({
    title: trStr('操作已完成，但后续处理失败', 'This is done, but something that follows it has failed'),
    content: [...new Set(failures.map(reasonOf))].join(' '),
    okText: trStr('重试', 'Try again'),
    cancelText: trStr('关闭', 'Close'),
  });
  if (isAgain) await followThrough(follows.filter((_, at) => outcomes[at]?.status === 'rejected'));
}

/** A key that no page has, in the words of the workspace. */
export const unknownPage = ({ name }: { name: string }) =>
  [`【${name}】配置地址有误`, `The page of "${name}" is not known`] as const;
