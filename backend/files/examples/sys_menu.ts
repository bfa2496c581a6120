/*
 * Builds the menu entries for files: a group menu-files with three pages under it, and two pages
 * for administrators under menu-system. The first argument of a call is the parent's id, so both
 * have to agree.
 */
import { menu } from '@backend/exampleData/menus';

const STAFF = ['staff'];

export const examples = [
  ...menu('', [['menu-files', ['文件档案', 'Files'], 'folder']]),
  ...menu('menu-files', [
    ['menu-file-archive', ['档案管理', 'File archive'], '', '/FileManagement/DMSFileManagement', STAFF],
    ['menu-project-files', ['项目档案', 'Project files'], '', '/FileManagement/ArchivesManagement', STAFF],
    ['menu-own-files', ['我的文件', 'My files'], '', '/FileManagement/FileManagementDebtor', ['custAccount']],
  ]),
  ...menu('menu-system', [
    ['menu-file-catalog', ['文件目录', 'File catalogues'], 'folder', '/FileManagement/FileCatalog', ['admin']],
    ['menu-file-types', ['文件类型', 'File types'], 'folder', '/FileManagement/FileTypes', ['admin']],
  ]),
];
