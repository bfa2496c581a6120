import type { Rules } from '@backend/server/collectionRules';
import { text } from '@backend/server/texts';
import { areEstimatesOpen, ENTRY, ESTIMATES, isEditable, type Waiver } from '@/business/collection/waivers/records';
import { sameAmount } from '@/core/money';

const ESTIMATES_STAY =
  '已进入收款阶段，预计金额不能修改 / The customer was asked to pay: the estimates stay as they are';

export const rules: Rules = {
  // Handed in, an application waits for somebody else; its posting and its return are calls of their own.
  waive_write_off_info: {
    customer: 'custId',
    write: ['WaiveAndWriteOff:pageEdit'],
    takes: ({ id = '', content }, user, store) => {
      const before = store.find('waive_write_off_info', id)?.content.formData as Waiver | undefined;
      const { entryStatus, appliedBy } = content.formData as Waiver;
      if (before && !isEditable(before)) return false;
      return entryStatus === ENTRY.applied ? appliedBy === user.id : isEditable({ entryStatus });
    },
    // They are upper limits, agreed on before the customer pays.
    objection({ id = '', content }, store) {
      const before = store.find('waive_write_off_info', id)?.content.formData as Waiver | undefined;
      const now: Waiver = content.formData;
      const isSame = ESTIMATES.every((name) => sameAmount(now[name], before?.[name]));
      return !before || areEstimatesOpen(before) || isSame ? undefined : ESTIMATES_STAY;
    },
    refusal: text(['该申请已提交入账，不能修改', 'This application was handed in for posting: it can’t be changed']),
  },
};
