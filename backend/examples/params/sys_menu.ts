import { menu } from '../../exampleAccess';

export const examples = menu('menu-system', [
  ['menu-params', ['通用参数', 'Code tables'], 'database', '/param/ParameterList', ['admin']],
]);
