/*
 * Two rights for admin: editing templates and editing the translations.
 */
import { permissions } from '../../exampleAccess';

export const examples = permissions('', [
  ['template:edit', '模板修改', ['admin']],
  ['langs:edit', '翻译词典修改', ['admin']],
]);
