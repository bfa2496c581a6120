/** The firm's organisations, and the one that all its business partners share. */
const ROWS: [id: string, name: string, type: string, above?: string, valid?: string][] = [
  ['head', '总公司', 'ORGNIZATION'],
  ['division', '事业部', 'DEPARTMENT', 'head'],
  ['leasing', '租赁事业部', 'DEPARTMENT', 'division'],
  ['factoring', '保理事业部', 'DEPARTMENT', 'division'],
  ['healthcare', '医疗事业部', 'DEPARTMENT', 'division'],
  ['risk', '风险管理部', 'DEPARTMENT', 'head'],
  // The collectors' groups are told by these names, in both languages.
  ['predue', 'Pre-due', 'WORKGROUP', 'risk'],
  ['field', 'Field', 'WORKGROUP', 'risk'],
  ['operations', '运营管理部', 'DEPARTMENT', 'head'],
  ['finance', '财务部', 'DEPARTMENT', 'head'],
  ['committee', '评审委员会', 'WORKGROUP', 'head'],
  ['closed', '消费金融部', 'DEPARTMENT', 'head', '0'],
  ['client', 'client', 'ORGNIZATION'],
];

export const examples = ROWS.map(([id, organizationName, organizationType, above, valid = '1'], at) => ({
  id: `org-${id}`,
  code: id === 'head' ? 'HQ' : id.toUpperCase(),
  organizationName,
  organizationType,
  parentId: above ? `org-${above}` : '',
  valid,
  sort: (at + 1) * 100,
}));
