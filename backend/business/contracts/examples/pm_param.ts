import { typesOf } from '@backend/exampleData/params';

const type = typesOf('合同管理');

export const examples = [
  // What a signing is asked for with; the texts are the values.
  type('electronicSign', '电子签章设置', [
    ['stampKeeperEmail', 'seal@example.com', 'seal@example.com'],
    ['signOrder', '1', '1'],
    ['signPage', '1', '1'],
  ]),
];
