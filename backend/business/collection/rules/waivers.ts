import type { Rules } from '@backend/server/collectionRules';
import { text } from '@backend/server/texts';
import { ENTRY, isEditable, type Waiver } from '@/business/collection/waivers/records';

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
    refusal: text(['该申请已提交入账，不能修改', 'This application was handed in for posting: it can’t be changed']),
  },
};
