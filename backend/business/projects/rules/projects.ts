import type { Rules } from '@backend/server/collectionRules';
import { staysWithCustomer } from '@backend/server/customerRights';

/** Projects are for the staff to read. What is decided on in their processes is written there. */
export const rules: Rules = {
  // The committee of an approved project is kept for its next adjustment.
  project_basic_info: {
    copies: { 'PUT releasedDocuments/updateFields': ['CRO'] },
    copyFields: ['judges'],
    objection: staysWithCustomer('project_basic_info'),
  },
  projectFacting_basic_info: {},
  project_DataList_Info: {},
  FactorProject_DataList_Info: {},
  document_list: { write: 'staff' },
  project_risk_condition: {},
  project_basic_contract: {},
  project_object_opinions: {},
  project_approval_report: {},
  project_adjust_info: {},
  project_exhibition_adjust: { write: ['Sales'] },
  project_review_summary: {},
  meeting_minutes_info: {},
};
