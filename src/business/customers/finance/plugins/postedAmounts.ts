/** The amounts in the posting lines of a payment. */
import type { FormValues } from '@/core/documents';
import { compareAmounts, readAmount, subtractAmounts } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue, listIn } from '@/core/values';
import { changeDocument } from '@/engine/rules/changeDocument';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';

/**
 * A missing row and an empty amount both count as 0.
 */
const amountIn = (row: FormValues | undefined): number => readAmount(row?.rmbValue || 0);

/** Of the three lines of a fee, where the total stands. */
const TOTAL = 2;

/**
 * The first two rules return their result to the caller, while the other two write to the document
 * through `changeDocument`, which hands them the data to work on.
 */
export const linkCalc: Rules['linkCalc'] = {
  postInstructionAmounts({ formData: { postInstructionList, deductActualAmountPaid: rmbValue } }) {
    const rows = listIn(postInstructionList);
    // The outer array holds a single result, the list. An amount that is empty or 0 leaves the
    // rows as they are.
    return [rmbValue ? rows.map((row) => ({ ...row, rmbValue })) : rows];
  },

  deductAmountToPostInstruction({ params, formData }) {
    // The parameters hold the names of the fields, not their values, so a form may call its fields
    // differently.
    const names = params as Readonly<Record<'deductActualAmountPaid' | 'postInstructionList', string>>;
    const paid = formData[names.deductActualAmountPaid];
    const list = formData[names.postInstructionList];
    if (isEmptyValue(paid)) return list;
    // Goes by place alone: the third row of the whole list gets the amount, whatever fee it
    // belongs to. A shorter list passes without a change.
    return listIn(list).map((row, at) => (at === TOTAL ? { ...row, rmbValue: readAmount(paid) } : row));
  },

  /** Stands in the rows of the payees. */
  payeeAmountToPostInstruction(call) {
    const { payeeId, payeeAmount: rmbValue } = call.formData;
    // The payee is part of the name, which keeps changes for different payees apart; the pause is
    // 0.
    return changeDocument(call, `payeeAmountToPostInstruction ${payeeId}`, 0, ({ postInstructionList }) => ({
      postInstructionList: listIn(postInstructionList).map((row) =>
        row.payeeCode === payeeId ? { ...row, rmbValue } : row,
      ),
    }));
  },

  /** A fee is paid in two parts, which add up to its total below them. What is typed last counts, for each fee. */
  splitPostInstructionAmount(call, { message }) {
    const { feeUniqueId, number } = call.formData;
    // The fee is part of the name, so edits of two fees within the pause of 1000 ms both count,
    // while a later edit of the same fee replaces the earlier one.
    return changeDocument(call, `splitPostInstructionAmount ${feeUniqueId}`, 1000, (data) => {
      const rows = listIn(data.postInstructionList);
      const placeOf = (part: string) =>
        rows.findIndex((row) => row.feeUniqueId === feeUniqueId && String(row.number) === part);
      // Places are looked up in the current list when the change runs, as rows may have moved
      // since the edit.
      const [edited, other] = [placeOf(String(number)), placeOf(number === '1' ? '2' : '1')];
      // With only one of the parts there is nothing to balance, so no values are handed back.
      if (edited < 0 || other < 0) return undefined;
      // The total must stand directly below the later part: with parts at 3 and 4 it is read from
      // row 5.
      const total = amountIn(rows[Math.max(edited, other) + 1]);
      const typed = amountIn(rows[edited]);
      // An amount equal to the total passes and leaves 0 for the other part.
      const isTooMuch = compareAmounts(typed, total) > 0;
      if (isTooMuch) message.error(trStr(`请输入小于${total}的金额`, `Please enter an amount below ${total}`));
      // With a total of 100, typing 120 gives 0 and 100, and typing 30 gives 30 and 70. The sum
      // holds in both cases.
      const amount = isTooMuch ? 0 : typed;
      const amounts = new Map([
        [edited, amount],
        [other, subtractAmounts(total, amount)],
      ]);
      // Rows outside the pair, the total among them, are passed on as the same objects.
      return {
        postInstructionList: rows.map((row, at) => (amounts.has(at) ? { ...row, rmbValue: amounts.get(at) } : row)),
      };
    });
  },
};

/**
 * The keys after `params.` must match the names that `deductAmountToPostInstruction` reads from
 * its parameters.
 */
export const settings: RuleSettings = {
  linkCalc: {
    deductAmountToPostInstruction: {
      'params.deductActualAmountPaid': field('实际付款金额字段', 'Field with the amount paid'),
      'params.postInstructionList': field('入账指令字段', 'List of posting lines'),
    },
  },
};

/**
 * The keys must match the names of the rules above; each title is given in Chinese, then in
 * English.
 */
export const titles: RuleTitles = {
  linkCalc: {
    postInstructionAmounts: ['付款金额写入全部入账指令', 'Amount paid in all posting lines'],
    deductAmountToPostInstruction: ['付款金额写入入账指令合计', 'Amount paid in the total of the posting lines'],
    payeeAmountToPostInstruction: ['收款金额写入入账指令', "Payee's amount in its posting lines"],
    splitPostInstructionAmount: ['费用分两笔入账', 'Fee posted in two parts'],
  },
};
