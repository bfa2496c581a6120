/*
 * Describes three list pages as data: sheet templates, customers' key figures and the subject
 * mapping. Each entry names its query and adds only the handlers in which it differs. The code
 * that works out figures or replaces the mapping is imported when a handler first needs it, so
 * declaring the routes doesn't load it.
 */
import type { FormValues } from '@/core/documents';
import { openTab } from '@/core/routing/navigation';
import type { ListRoute } from '@/lists/contract';

const ANALYSIS = '/FinancialReport/analysis';
/**
 * Opened with the id of a row through its name, and without one by onAdd.
 */
const SHEET_TEMPLATE = '/system/financialReportSchemaEdit';

/** Some templates belong to the system and stay. */
const isKept = (content: object = {}) => 'serviceName' in content && content.serviceName === 'hiden';

export const lists: ListRoute[] = [
  {
    path: '/system/FinancialReportTemplateList',
    title: ['报表页模板', 'Sheet templates'],
    list: 'financialReportTemplateQuery',
    service: 'customer',
    hide: ['add', 'operations'],
    link: { column: 'name', opens: `${SHEET_TEMPLATE}?id={id}` },
    handlers: { onAdd: () => openTab(SHEET_TEMPLATE) },
    props: { getCheckboxProps: ({ content }) => ({ disabled: isKept(content) }) },
  },
  {
    path: '/FinancialReport/operations',
    title: ['客户经营数据', 'Key figures'],
    list: 'custOperationQuery',
    hide: ['add', 'remove', 'unusedSelection', 'operations'],
    single: true,
    link: {
      column: 'custName',
      opens: ({ content }) => openTab(ANALYSIS, { custId: String(content?.formData.custId) }),
    },
    props: {
      afterQuery: async (rows) => {
        // What addFigures returns goes no further; the query gets undefined in any case.
        (await import('./operationFigures')).addFigures(rows);
        return undefined;
      },
    },
  },
  {
    path: '/FinancialReport/mapping',
    title: ['财报科目映射', 'Subject mapping'],
    list: 'FinancialReportMapping',
    form: 'FinancialReportMappingInfo',
    readonly: true,
    handlers: {
      doImportExcel: async (list, _file, rows) => {
        const isDone = await (await import('./mapping')).replaceMapping(rows as FormValues[]);
        // An empty workbook or a failed write gives false; the list is then not queried again, and
        // the caller receives that false.
        if (isDone) await list.onQuery();
        return isDone;
      },
    },
  },
];
