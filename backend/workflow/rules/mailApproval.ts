/*
 * Puts two collections under one shared write rule, which names the right template:edit.
 */
import type { Rules } from '@backend/server/collectionRules';

const SET_UP = { write: ['template:edit'] };

export const rules: Rules = { process_workitem_oper_info: SET_UP, mailApproval_dispose_info: SET_UP };
