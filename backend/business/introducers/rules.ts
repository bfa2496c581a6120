import type { Rules } from '@backend/server/collectionRules';

/** Business partners see nothing of what the staff think of those who bring business. */
export const rules: Rules = {
  introducer_assessment_info: {},
  introducer_checklist: {},
  // Whose admission ends is decided by those who take part in granting it.
  introducer_access_lose: { write: ['BD', 'BDHead', 'CA', 'CRO', 'admin'] },
};
