/*
 * Declares the permissions that the admin rules demand for writing templates and translations.
 */
import { permissions } from '@backend/exampleData/menus';

export const examples = permissions('', [
  ['template:edit', ['模板修改', 'Templates: edit'], ['admin']],
  ['langs:edit', ['翻译词典修改', 'Translations: edit'], ['admin']],
]);
