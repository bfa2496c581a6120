// biome-ignore lint/plugin: the frame stands on the same dialog
import { WIDTHS } from '@/components/Dialog';
import { clearAllCacher } from '@/core/cacher';
import type { SortFactor } from '@/core/documents';
import type { ListRoute } from '@/lists/contract';

/** The rows of the workbook's first sheet, as they stand there. */
async function rowsOfSheet(file: Blob) {
  // The workbook code is imported only when a file is read, so this module doesn't pull it in; the
  // three imports run at the same time.
  const [{ readWorkbook }, { workbookToGridModel }, { rowsIn }] = await Promise.all([
    import('@/files/workbook'),
    import('@/files/gridModel'),
    import('@/forms/grid'),
  ]);
  const [sheet] = workbookToGridModel(await readWorkbook(file));
  // A workbook without sheets gives no rows; sheets after the first are ignored.
  return sheet ? rowsIn(sheet.sheetData) : [];
}

type Register = Pick<ListRoute, 'path' | 'title' | 'form'> & Partial<ListRoute>;

/**
 * Fills in the shared defaults. The list code is derived from the form: openBank becomes
 * openBankQuery. What an entry sets itself is spread last and wins: VATrateInfo would give
 * VATrateInfoQuery, but that entry names VATrateQuery. An entry whose form is undefined must name
 * its list, or the code would become "undefinedQuery".
 */
const register = ({ path, title, form, ...special }: Register): ListRoute => ({
  path,
  title,
  list: `${form}Query`,
  form,
  authority: 'param:query',
  ...special,
});

/**
 * Shared by the VAT and SHIBOR rates; the path leads into the form data of each document.
 */
const NEWEST_FIRST: SortFactor[] = [{ field: ['content.formData.startDate'], direction: 'descend' }];

/**
 * Spread into four entries; the others name another service or leave it out.
 */
const ACCOUNTS = { service: 'param/account' };

export const lists: ListRoute[] = [
  register({ path: '/param/openBank', title: ['开户网点', 'Opening banks'], form: 'openBank', ...ACCOUNTS }),
  register({ path: '/param/bankAccount', title: ['银行账户', 'Bank accounts'], form: 'bankAccount', ...ACCOUNTS }),
  register({ path: '/param/taxRate', title: ['税率', 'Tax rates'], form: 'taxRate', ...ACCOUNTS }),
  register({
    path: '/param/vatRate',
    title: ['增值税税率', 'VAT rates'],
    list: 'VATrateQuery',
    form: 'VATrateInfo',
    service: 'rent',
    // Contracts were concluded with the earlier ones.
    props: {
      // Only rows in state 1 can be edited, whether it is stored as a number or as text; a row
      // without content can't.
      rowEditable: ({ content }) => String(content?.formData.state) === '1',
      sortFactors: NEWEST_FIRST,
    },
  }),
  register({ path: '/param/subjectNumber', title: ['总账科目', 'Ledger accounts'], form: 'subjectNumber' }),
  register({
    path: '/param/machineAccount',
    title: ['设备台账', 'Machines'],
    list: 'machineAccountQuery',
    form: undefined,
    single: true,
    hide: ['add', 'remove', 'operations'],
  }),
  register({
    path: '/param/unitMapping',
    title: ['单位映射', 'Unit mapping'],
    list: 'QuorlenUnitMapping',
    form: 'QuorlenUnitMappingInfo',
    service: 'contract',
    readonly: true,
    props: { rowEditable: () => true },
  }),
  register({
    path: '/param/shiborRates',
    title: ['SHIBOR利率', 'SHIBOR rates'],
    list: 'ShiborRateQuery',
    form: undefined,
    record: '/param/shiborRate',
    props: { sortFactors: NEWEST_FIRST },
    ...ACCOUNTS,
  }),
  register({
    path: '/param/businessRuleConfig',
    title: ['业务规则配置', 'Business rules'],
    form: 'businessRuleConfig',
    props: {
      refData: { doImportExcel: rowsOfSheet },
      popupWidth: WIDTHS.full,
      // Screens keep the rules that they have read.
      onChange: () => clearAllCacher(),
    },
  }),
];
