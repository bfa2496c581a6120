/**
 * Moves amounts: a limit is split into its parts, and a customer borrows from limits that it shares. What moves is
 * computed from a saved document, which is marked once everything is written. One that lacks the mark was broken off:
 * whoever opens the limit again finishes it first, and no amount moves twice.
 */
import { displayName } from '@/business/customers';
import {
  type BusinessDocument,
  type FormValues,
  formFields,
  type Manner,
  strictInPlace as strict,
  where,
} from '@/core/documents';
import { readAmount } from '@/core/money';
import { ask, message } from '@/core/notices';
import { type Step, writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { fieldsOf, storedQuery } from '@/engine/rules/otherDocuments';
import { sayFailed, tellWhy } from '@/engine/telling';
import { openForm } from '@/forms/openForm';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import type { Amounts, Found, Kind, Move } from './amountMoves';
import { LIMIT, type Limit, type LimitDocument } from './records';

const amountsIn = (collectionName: string, conditions: FormValues, values: object) => ({
  ...LIMIT,
  collectionName,
  searchFactors: where(conditions),
  fieldFactors: formFields(values, 'double'),
});

const { collectionName: LIMITS } = LIMIT;

/** The limit keeps its version: working copy, released copy and the state of that version get the same amounts. */
const inPlace = ({ limitId, name, after }: Move): Step[] => [
  {
    name: `${name}${trStr('（工作版本）', ' (working copy)')}`,
    write: (how) => strict.updateFields(amountsIn(LIMITS, { uniqueId: limitId }, after), how),
  },
  {
    name: `${name}${trStr('（已发布）', ' (released)')}`,
    write: (how) => strict.updateFields(amountsIn(`${LIMITS}_res`, { uniqueId: limitId }, after), how),
  },
  {
    name: `${name}${trStr('（版本记录）', ' (history)')}`,
    async write(how) {
      const released = await strict.getReleasedDocumentById<LimitDocument>({ ...LIMIT, id: limitId });
      const conditions = { uniqueId: limitId, commitId: released?.commitId };
      await strict.updateFields(amountsIn(`${LIMITS}_his`, conditions, after), how);
    },
  },
];

const isSame = (one: object, other: Amounts) =>
  Object.entries(other).every(([name, amount]) => readAmount((one as FormValues)[name]) === amount);

/** Every limit gets a new version. One that has its amounts already was written by an earlier try. */
const asVersion = ({ limitId, name, after }: Move): Step[] => [
  {
    name,
    async write(how) {
      const released = await strict.getReleasedDocumentById<LimitDocument>({ ...LIMIT, id: limitId });
      if (released && isSame(released.content.formData, after)) return;
      const { content } = await strict.newVersion<LimitDocument>({ ...LIMIT, id: limitId });
      const commitData = { ...content, formData: { ...content.formData, ...after } };
      await strict.release({ ...LIMIT, id: limitId, schemaUniqueCode: 'creditInfo', commitData }, how);
    },
  },
];

/** Opens the form for a limit, and moves the amounts once it is saved. */
export async function move(kind: Kind, row: ListRow, list: QueryListHandle): Promise<void> {
  const limitId = row.uniqueId ?? '';
  const { custId, custName, custEnglishName } = (row.content?.formData ?? {}) as Limit;
  try {
    const found = await freeLimits(kind, row);
    if (!found) return;
    const place = { serviceName: LIMIT.serviceName, collectionName: kind.collectionName };
    const earlier = await strict.getDocuments({ ...place, condition: { limitId } });
    const left = earlier.find(({ content }) => !content.formData.isMoved);
    if (left) {
      if (await ask(UNFINISHED())) await write(kind, row, left.id, left.content.formData, true);
    } else {
      const own = found.find(({ limitUniqueId = limitId }) => limitUniqueId === limitId);
      const others = found.filter((one) => one !== own);
      const limit = own?.limitContent?.formData ?? row.content?.formData ?? {};
      const begun = kind.begin(limit, others);
      const filled = await openForm({
        code: kind.code,
        service: LIMIT.serviceName,
        size: 'full',
        title: kind.title,
        values: {
          ...begun,
          ...kind.follow?.(begun),
          limitId,
          custId,
          custName: displayName({ custName, custEnglishName }),
        },
        props: {
          onFormChange: (before, changed, page) => {
            const form = { ...before, ...changed };
            const followed = kind.follow?.(form);
            if (followed && !isSame(form, followed)) void page.updateFormData(followed);
          },
          validate: async ({ state }) => {
            const objection = kind.objection?.(state.currentFormData);
            if (objection) message.warning(objection);
            return (
              !objection &&
              (await ask({ title: trStr(...kind.question), okText: trStr('是', 'Yes'), cancelText: trStr('否', 'No') }))
            );
          },
        },
      });
      if (filled) await write(kind, row, filled.id, filled.formData);
    }
  } catch (error) {
    tellWhy(error);
  }
  await list.onQuery();
}

const UNFINISHED = () => ({
  title: trStr('上次的操作尚未完成', 'The last one was not finished'),
  content: trStr(
    '该额度上次的拆分或借调只完成了一部分，请先继续完成。',
    'Amounts of this limit have moved in part only. Please finish that first.',
  ),
  okText: trStr('继续完成', 'Finish it'),
});

/** The limits that a move touches, or nothing when one of them is in a process; the user is told. */
async function freeLimits(
  { query, refusal }: Kind,
  { uniqueId, commitId, content }: ListRow,
): Promise<readonly Found[] | undefined> {
  const place = { serviceName: LIMIT.serviceName, collectionName: `${LIMITS}_res` };
  const values = { custId: content?.formData?.custId, uniqueId, commitId, content };
  const answer = await strict.getDocumentBySqlCode<{ customerList?: Found[] }>(storedQuery(place, query, values));
  const found = answer?.customerList ?? [];
  const busy = found.find(({ limit }) => limit.flow.length);
  if (!busy) return found;
  message.error(`${displayName(busy.limit.content?.formData ?? {})}${trStr(...refusal)}`);
  return undefined;
}

export async function write(
  kind: Kind,
  row: ListRow,
  id: string,
  form: FormValues,
  isGoneOnWith = false,
): Promise<void> {
  // What follows from the amounts is computed anew.
  const moves = kind.moves({ ...form, ...kind.follow?.(form) });
  const place = { serviceName: LIMIT.serviceName, collectionName: kind.collectionName };
  /** "1" once all is written, "0" when nothing ever was. */
  const mark = (isMoved: '0' | '1', how?: Manner) => strict.updateFields(fieldsOf(place, id, { isMoved }), how);
  // Somebody may have changed a limit while the form was open, or begun a process on it.
  const objection = (await freeLimits(kind, row)) ? await changedMeanwhile(moves) : 'told';
  if (objection) {
    if (objection !== 'told') message.error(objection);
    if (!isGoneOnWith) await mark('0');
    return;
  }
  try {
    await writeInSteps([
      ...moves.flatMap(kind.isInPlace ? inPlace : asVersion),
      { name: trStr('完成标记', 'mark'), write: (how) => mark('1', how) },
    ]);
    message.success(trStr('保存成功！', 'Saved!'));
  } catch (error) {
    sayFailed(trStr('额度变动未完成！', 'The amounts have not all moved!'), error);
  }
}

async function changedMeanwhile(moves: readonly Move[]): Promise<string | undefined> {
  for (const { limitId, name, before, after } of moves) {
    const limit = await strict.getReleasedDocumentById<BusinessDocument>({ ...LIMIT, id: limitId });
    const amounts = limit?.content.formData ?? {};
    if (isSame(amounts, before) || isSame(amounts, after)) continue;
    return `${name}${trStr('的额度已被他人修改，请重新操作', ': somebody else has changed its limit, please begin again')}`;
  }
  return undefined;
}
