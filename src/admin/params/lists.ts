import { clearAllCacher } from '@/core/cacher';
import type { ListRoute } from '@/lists/contract';

/** The rows of the workbook's first sheet, as they stand there. */
async function rowsOfSheet(file: Blob) {
  const [{ readWorkbook }, { workbookToGridModel }, { rowsIn }] = await Promise.all([
    import('@/files/workbook'),
    import('@/files/gridModel'),
    import('@/forms/grid'),
  ]);
  const [sheet] = workbookToGridModel(await readWorkbook(file));
  return sheet ? rowsIn(sheet.sheetData) : [];
}

export const lists: ListRoute[] = [
  {
    path: '/param/businessRuleConfig',
    title: ['业务规则配置', 'Business rules'],
    list: 'businessRuleConfigQuery',
    form: 'businessRuleConfig',
    authority: 'param:query',
    props: {
      refData: { doImportExcel: rowsOfSheet },
      // Screens keep the rules that they have read.
      onChange: () => clearAllCacher(),
    },
  },
];
