/*
 * Puts the file catalogues under the system menu, for admins only.
 */
import { menu } from '../../exampleAccess';

export const examples = menu('menu-system', [
  ['menu-file-catalog', ['文件目录', 'File catalogues'], 'folder', '/FileManagement/FileCatalog', ['admin']],
]);
