/** Takes entries back: the firm may exclude types of vouchers from that. */
import { settingOf } from '@/admin/access/gates';
import { reverseVerification } from '@/business/receipts';
import { businessDate } from '@/core/clock';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import { objectionTo, say } from '@/lists/guardedActions';
import type { EntryRow } from './entryDialogs';

const NONE = ['请选择数据！', 'Please choose some entries!', 'error'] as const;

/** The types are judged for all entries before anything else is. */
export function objectionToReversal(rows: readonly EntryRow[], excluded: readonly string[]) {
  return (
    objectionTo<EntryRow>(
      {
        none: NONE,
        refuses: [
          [
            ({ documentType = '' }) => excluded.includes(documentType),
            [
              '{documentType}类型的凭证不能被反冲，请联系管理员申请权限',
              'Vouchers of the type {documentType} can’t be reversed: please ask the administrator',
            ],
          ],
        ],
      },
      rows,
    ) ??
    objectionTo<EntryRow>(
      {
        none: NONE,
        refuses: [
          [
            ({ reverseState }) => reverseState === '1',
            [
              '你选择的凭证包含已反冲凭证，请选择未反冲凭证',
              'Some of these entries are reversed already: please choose others',
            ],
          ],
        ],
      },
      rows,
    )
  );
}

/** Stored forms call the day as they like: what was chosen there counts, not what is proposed here. */
const dayIn = ({ reverseDate, ...typed }: FormValues): unknown =>
  Object.values(typed).find((value) => /^\d{4}-\d{2}-\d{2}/.test(String(value))) ?? reverseDate;

/** Answers whether they were taken back. `onAsked` hears when the dialog opens. */
export async function reverseEntries(rows: readonly EntryRow[], onAsked?: () => void): Promise<boolean> {
  try {
    // Nobody reverses before it is known what must not be.
    const excluded = ((await settingOf('reverseType')) ?? '').split(',').filter(Boolean);
    const objection = objectionToReversal(rows, excluded);
    if (objection) return say(objection);
    onAsked?.();
    const chosen = await openForm({
      code: 'recoilTimeAdjust',
      title: ['反冲页面', 'Reversal'],
      values: { reverseDate: businessDate() },
      isLoose: true,
    });
    if (!chosen) return false;
    const reverseDate = dayIn(chosen.formData);
    await reverseVerification(
      rows.map(({ uniqueId }) => ({ uniqueId, reverseDate })),
      '1',
    );
    message.success(trStr('反冲成功', 'Reversed'));
    return true;
  } catch (failure) {
    tellFailure(failure);
    return false;
  }
}
