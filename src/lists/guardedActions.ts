/**
 * What a list does with the rows that are ticked: whether it may, what the user is asked, what the server is told and what is
 * said about it stand in a table.
 *
 *   export const relieve = guarded<FlowRow>({
 *     none: ['请先勾选核销流水', 'Please tick the receipts first'],
 *     refuses: [
 *       [({ verificationStatus }) => verificationStatus === '1', ['流水【{transCode}】已核销', 'Receipt {transCode} is verified']],
 *     ],
 *     asks: ['是否确定批量解除?', 'Confirm relieve'],
 *     call: (rows) => getBatchRelieve(rows),
 *     done: ['批量解除匹配成功', 'Given up'],
 *   });
 *
 * The result is a handler for a button of the list's template. What opens an operation besides (settings, roles, working
 * days) is in `admin/access/gates.ts`.
 */
import type { RefObject } from 'react';
import { isPhone } from '@/core/device';
import { ask, message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { ownWords, trStr } from '@/core/utilsI18n';
import type { ListRow, QueryListHandle, QueryOptions } from './contract';

/** Chinese and English; "{field}" stands for what the row has there. */
export type Words = readonly [chinese: string, english: string];
type Tone = 'warning' | 'error' | 'info' | 'success';
/** A warning, unless it says something else. */
export type Said = Words | readonly [chinese: string, english: string, tone: Tone];

export interface GuardedAction<R extends object = ListRow> {
  /** When nothing is ticked. */
  none: Said;
  /** What keeps the whole choice from it. The first row with a reason is told, with its first reason. */
  refuses?: readonly (readonly [is: (row: R) => unknown, say: Said])[];
  /** Why it can't be done now, whatever is ticked. */
  gate?: (rows: readonly R[]) => Promise<Said | undefined>;
  /** Asked before it is done. */
  asks?: Words;
  /** False: the user has thought better of it, or hears the rest elsewhere. */
  call: (rows: readonly R[], list: QueryListHandle) => Promise<unknown>;
  /** What codes of the answer mean, where they are no plain success or refusal. */
  replies?: Readonly<Record<string, Said>>;
  done: Words;
  /** The rows are the same afterwards. */
  leavesRows?: true;
  /** The next step is taken with the same rows, so they stay ticked. */
  leavesTicks?: true;
}

/** Follows what a search has to say before something can be done: a phone has it behind an icon. */
export const whereSearched = (): string => (isPhone() ? trStr('（请点击放大镜）', ' (tap the magnifying glass)') : '');

/** Answers whether it was done. */
export const guarded =
  <R extends object = ListRow>(action: GuardedAction<R>) =>
  (list: QueryListHandle): Promise<boolean> =>
    runGuarded(action, list.state.selectedRows as readonly unknown[] as readonly R[], list);

/** For screens that hold their list by ref: such a handler as one that buttons and the template call. */
export const onList =
  (list: RefObject<QueryListHandle | null>) =>
  <A extends unknown[]>(act: (list: QueryListHandle, ...given: A) => unknown) =>
  (...given: A) =>
    list.current && act(list.current, ...given);

/** What `guarded` does, for rows that weren't ticked, such as the one whose link was pressed. */
export async function runGuarded<R extends object>(
  action: GuardedAction<R>,
  rows: readonly R[],
  list: QueryListHandle,
): Promise<boolean> {
  try {
    const objection = objectionTo(action, rows) ?? (await action.gate?.(rows));
    // A phone's cards have boxes to tick from then on.
    if (!rows.length && isPhone()) list.changeSelectingMode(true);
    if (objection) return say(objection);
    if (action.asks && !(await agrees(action.asks))) return false;
  } catch (failure) {
    tellFailure(failure);
    return false;
  }
  const areTicked = rows === (list.state.selectedRows as readonly object[]);
  const isDone = await action.call(rows, list).then((reply) => judge(action, reply), tellFailure);
  // Nobody means these rows by the next choice.
  if (isDone && areTicked && !action.leavesRows && !action.leavesTicks) list.onResetSelectRow();
  // After a lost answer, too: the rows tell what became of it.
  if (!action.leavesRows) await list.onQuery({ pageFlag: true });
  return isDone ?? false;
}

export function objectionTo<R extends object>(
  { none, refuses = [] }: Pick<GuardedAction<R>, 'none' | 'refuses'>,
  rows: readonly R[],
): Said | undefined {
  if (!rows.length) return none;
  for (const row of rows) {
    const [, words] = refuses.find(([is]) => is(row)) ?? [];
    if (words) return filled(words, row);
  }
  return undefined;
}

/** Rows are flat, or documents. */
function filled([chinese, english, tone]: Said, row: ListRow | object): Said {
  const fields: Readonly<Record<string, unknown>> = {
    ...('content' in row && (row as ListRow).content?.formData),
    ...row,
  };
  const fill = (text: string) => text.replace(/\{(\w+)\}/g, (_, field: string) => String(fields[field] ?? ''));
  return tone ? [fill(chinese), fill(english), tone] : [fill(chinese), fill(english)];
}

const agrees = (title: Words) => ask({ title: trStr(...title), okButtonProps: { danger: true } });

/** Always false, for the caller to answer with. */
export function say([chinese, english, tone = 'warning']: Said): false {
  message[tone](trStr(chinese, english));
  return false;
}

/** Services answer with a code; what is refused inside of a good answer is refused like anything else. */
function judge<R extends object>({ replies = {}, done }: GuardedAction<R>, reply: unknown): boolean {
  if (reply === false) return false;
  const { code, message: said } = (reply ?? {}) as { code?: unknown; message?: string };
  const known = replies[String(code)];
  if (known) return say(known);
  if (Number(code) >= 400) {
    message.error(ownWords(said) || trStr('操作失败', 'This was refused'));
    return false;
  }
  message.success(trStr(...done));
  return true;
}

/** The most rows that a search may find where all of them are worked on at once. */
const MOST = 200;

/** A search that refuses to begin when it would find too much. `count` asks how much that is. */
export const narrowSearch =
  (count: (list: QueryListHandle) => Promise<number>) =>
  async (list: QueryListHandle, options?: QueryOptions): Promise<void> => {
    try {
      if ((await count(list)) > MOST) {
        say(['查询的数据量过大，请完善查询条件！', 'This finds too much: please search for less!']);
        return;
      }
    } catch (failure) {
      tellFailure(failure);
      return;
    }
    await list.onQuery(options);
  };
