/** What other areas use of the forms, beside the page itself (`SysDocument`) and the shared helpers (`sysDocument/`). */
export type { FormPageHandle, RefData } from './contract';
export { generateSubObjs, getRelationConfig, type RelationChild, type RelationConfig } from './document/versions';
export { getRefData } from './refData';
export { compareBy, conditionHolds, fillTemplate } from './ruleTexts';
