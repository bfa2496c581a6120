import { englishOf } from '@backend/server/texts';
import { definitions } from '../definitions';

/** By these names the work lists are searched. */
export const examples = [
  {
    id: 'param-ProcessName',
    typeName: 'ProcessName',
    name: '流程名称',
    function: '系统管理',
    items: [...definitions.values()].map(({ key, name }) => ({ name: key, shortName: name, enName: englishOf(name) })),
  },
];
