/**
 * Moves amounts: a limit is split into its parts, and a customer borrows from limits that it shares. The form is saved
 * first; then the server moves all of its amounts, once. Whoever opens a limit whose saved form was not carried out is
 * asked to finish that, or begins anew.
 */
import { displayName } from '@/business/customers';
import { type FormValues, released, strict } from '@/core/documents';
import { readAmount } from '@/core/money';
import { ask, message } from '@/core/notices';
import { isInDoubt, RequestFailure, strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { say, sayFailed, tellWhy } from '@/engine/telling';
import { openForm } from '@/forms/openForm';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { LIMIT, type Limit } from '../records';
import type { Found, Kind } from './amountMoves';

const { serviceName } = LIMIT;

const isSame = (form: FormValues, values: FormValues) =>
  Object.entries(values).every(([name, amount]) => readAmount(form[name]) === amount);

/** Opens the form for a limit, and moves the amounts once it is saved. */
export async function move(kind: Kind, row: ListRow, list: QueryListHandle): Promise<void> {
  const limitId = row.uniqueId ?? '';
  try {
    let found = await freeLimits(kind, row);
    if (!found) return;
    const { collectionName } = kind;
    const earlier = await strict.getDocuments({ serviceName, collectionName, condition: { limitId } });
    const left = earlier.find(({ content }) => !content.formData.isMoved);
    if (left && (await ask(unfinished(displayName(row.content?.formData ?? {}))))) {
      await write(kind, left.id);
    } else {
      let refused: FormValues | undefined;
      while (found) {
        const filled = await fillIn(kind, row, found, refused);
        if (!filled || !(await write(kind, filled.id))) break;
        refused = filled.formData;
        found = await freeLimits(kind, row);
      }
    }
  } catch (error) {
    tellWhy(error);
  }
  await list.onQuery();
}

function fillIn(kind: Kind, row: ListRow, found: readonly Found[], refused?: FormValues) {
  const limitId = row.uniqueId ?? '';
  const { custId, custName, custEnglishName, limitCode } = (row.content?.formData ?? {}) as Limit;
  const own = found.find(({ limitUniqueId = limitId }) => limitUniqueId === limitId);
  const others = found.filter((one) => one !== own);
  const fresh = kind.begin(own?.limitContent?.formData ?? row.content?.formData ?? {}, others);
  const begun = { ...fresh, ...(refused && kind.typedIn(refused, fresh)) };
  return openForm({
    code: kind.code,
    service: serviceName,
    size: 'full',
    title: kind.title,
    values: {
      ...{ ...begun, ...kind.follow?.(begun) },
      ...{ limitId, limitCode, custId, custName: displayName({ custName, custEnglishName }) },
    },
    props: {
      refData: { custId, _page: { state: { limitId, custId } } },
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
}

const unfinished = (name: string) => ({
  title: trStr('上次的操作尚未完成', 'The last one was not finished'),
  content: trStr(
    `${name}上次填写的内容已保存，但额度尚未变动。`,
    `What was last saved for ${name} has not moved any amounts yet.`,
  ),
  okText: trStr('继续完成', 'Finish it'),
  cancelText: trStr('重新填写', 'Begin anew'),
});

/** The limits that a move touches, or nothing when one of them is in a process; the user is told. */
async function freeLimits(
  { query, refusal }: Kind,
  { uniqueId, commitId, content }: ListRow,
): Promise<readonly Found[] | undefined> {
  const values = { custId: content?.formData?.custId, uniqueId, commitId, content };
  const answer = await strict.getDocumentBySqlCode<{ customerList?: Found[] }>(
    storedQuery(released(LIMIT), query, values),
  );
  const found = answer?.customerList ?? [];
  const busy = found.find(({ limit }) => limit.flow.length);
  if (!busy) return found;
  message.error(`${displayName(busy.limit.content?.formData ?? {})}${trStr(...refusal)}`);
  return undefined;
}

/** Carries out a saved form, unless that was done. The server looks at the limits anew. Answers whether it has refused. */
export async function write({ service }: Kind, id: string): Promise<boolean> {
  const once = `${service} ${id}`;
  const carryOut = () => strictRequest(`/api/${serviceName}/${service}/${id}`, { method: 'POST', once });
  try {
    await carryOut().catch((error) => {
      if (!isInDoubt(once)) throw error;
      return carryOut();
    });
    say('success', trStr('保存成功，额度已变动！', 'Saved, and the amounts have moved!'));
    return false;
  } catch (error) {
    const what = isInDoubt(once)
      ? trStr('额度可能已变动，请查看后再操作！', 'The amounts may have moved, please look before you go on!')
      : trStr('额度未变动！', 'No amounts have moved!');
    sayFailed(what, error);
    return error instanceof RequestFailure && error.kind === 'refused';
  }
}
