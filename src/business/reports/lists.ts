import { openTab } from '@/core/routing/navigation';
import type { ListRoute } from '@/lists/contract';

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
];
