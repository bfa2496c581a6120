/*
 * Guards what users may save of a deduction: the fields fixed at its beginning and the debts it
 * lists stay as stored, while the amounts set against those debts may change.
 */
import type { CollectionRule, Owned, Rules } from '@backend/server/collectionRules';
import { begun } from '@backend/workflow/begun';
import { isEqual, omit } from 'lodash-es';
import { listIn } from '@/core/values';
import { DEDUCTIONS, objectionToDeduction } from '../deductions';

const DEDUCTION = begun(DEDUCTIONS, ['loanId', 'payer', 'balance', 'custId', 'custName', 'contractCode', 'loanNum']);

/** What is owed stays as the server found it. */
const owed = ({ content }: Pick<Owned, 'content'>) =>
  listIn<object>(content.formData.deductList).map((row) => omit(row, 'thisCollectAmount'));

/**
 * Without a stored document there is nothing to compare. Otherwise an added, removed or reordered
 * row is refused, too.
 */
const takes: CollectionRule['takes'] = (document, user, store) => {
  const before = store.find(DEDUCTIONS, document.id ?? '');
  return Boolean(DEDUCTION.takes?.(document, user, store)) && (!before || isEqual(owed(document), owed(before)));
};

export const rules: Rules = {
  [DEDUCTIONS]: { customer: 'custId', ...DEDUCTION, takes, objection: objectionToDeduction },
};
