import type { Rules } from '@backend/server/collectionRules';

export const rules: Rules = {
  // Collectors go on with what others have begun.
  collection_workbench: { write: ['Collector', 'Legal', 'admin'], remove: 'nobody' },
};
