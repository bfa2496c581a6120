import type { Rules } from '@backend/server/collectionRules';

const COLLECTION = 'collection_workbench';

export const rules: Rules = {
  // Collectors go on with what others have begun: of two who begin at the same moment, one would write for nobody.
  [COLLECTION]: {
    write: ['Collector', 'Legal', 'admin'],
    remove: 'nobody',
    objection({ id = '', content }, store) {
      const { custUniqueId } = content.formData;
      const isSecond =
        custUniqueId &&
        !store.find(COLLECTION, id) &&
        store.all(COLLECTION).some((one) => one.content.formData.custUniqueId === custUniqueId);
      return isSecond
        ? '同事刚为该客户建立了催收方案，请刷新后补充 / A colleague has just begun the plan for this customer: refresh, and go on with that'
        : undefined;
    },
  },
};
