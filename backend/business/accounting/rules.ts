import type { Rules } from '@backend/server/collectionRules';

export const rules: Rules = {
  // `backend/business/accounting/entries.ts` alone writes them.
  voucher_entity: { write: 'nobody' },
  voucher_template: { write: ['Finance', 'CFO'] },
  voucher_upload_file: { write: 'nobody' },
  business_finance_compare: { write: 'nobody' },
  segment_costCenter_mapping: {
    write: ['Finance', 'CFO'],
    // Where there are several of former times, the first one counts, and can be changed.
    objection({ id }, store) {
      const [mapping] = store.all('segment_costCenter_mapping');
      return mapping && mapping.id !== id
        ? '他人已保存成本中心映射，请重新打开 / Somebody else has saved the cost centres: please open them again'
        : undefined;
    },
  },
  // Once it is booked, another entry corrects it.
  manual_entry_info: {
    write: ['Finance', 'CFO'],
    takes: ({ id }, _, store) => !store.all('voucher_entity').some(({ content }) => content.formData.bookedFor === id),
    refusal: '该凭证已入账，如需更正请另行入账 / This is in the books already: another entry corrects it',
  },
};
