/*
 * Describes the list pages for quotations, balances, rates and rent templates, and the record
 * pages of the two kinds of templates. It is mostly data: paths tie lists to records, and the few
 * functions supply a default search, check a form or handle a button. The month end before the
 * business date serves both the portfolio search and the keeping of month balances.
 */
import { businessDate } from '@/core/clock';
import { getLastMonthLastDay, isMonthEnd } from '@/core/dateUtil';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { ListRoute, RecordRoute } from '@/lists/contract';

/**
 * Shared by the entries below, so that a list, its links and its record page keep the same path.
 */
const QUOTATION = '/quotationManage/quotationBasicInfo';
const ALGORITHMS = '/quotationManage/algTemplateAdd';
const MANUFACTURERS = '/business/Manufacturer/quotation/algTemplateConfig';

/**
 * A function rather than a constant, so the business date is read at each use and not once when
 * the module loads.
 */
const lastMonthEnd = () => getLastMonthLastDay(businessDate());

/**
 * The names in braces within a link differ between lists: quotations open by id, templates by
 * uniqueId. Where rowEditable is given, the state is turned into a string first, so 1 and '1' both
 * make a row editable.
 */
export const lists: ListRoute[] = [
  {
    path: '/quotationManage/quotationBasicInfoQuery',
    title: ['报价管理', 'Quotations'],
    list: 'quotationBasicInfoQuery',
    record: QUOTATION,
    link: { column: 'quotationName', opens: `${QUOTATION}?id={id}` },
    service: 'rent',
    props: { sortFactors: [{ field: ['createdTime'], direction: 'descend' }] },
  },
  {
    path: '/quotationManage/portfolioQuery',
    title: ['资产组合', 'Portfolio'],
    list: 'portfolioQuery',
    service: 'contract',
    hide: ['add', 'remove', 'selection', 'operations'],
    // The search starts with the last month end, a value that the check below accepts.
    search: () => ({ period: lastMonthEnd() }),
    link: { column: 'loanNum', opens: '/Contract/activation?id={id}&period={period}' },
    props: {
      formProps: {
        // An empty period passes, so the search also works without one. Any other day than the
        // last of a month is refused with a message, and false is returned.
        validate(form) {
          const { period } = form.getFormData();
          const isRight = !period || isMonthEnd(String(period));
          if (!isRight) message.error(trStr('报告日期请选择月末日期!', 'Please choose the last day of a month!'));
          return isRight;
        },
      },
    },
  },
  {
    path: '/quotationManage/monthBalance',
    title: ['月末余额', 'Month balances'],
    list: 'monthBalanceQuery',
    service: 'contract',
    hide: ['add', 'remove', 'operations'],
    handlers: {
      // The module is loaded only when the button is used. The list is queried again only if
      // keepMonth answers with something truthy; otherwise it stays as it is.
      async accrualManage(list) {
        const { keepMonth } = await import('./monthBalances');
        if (await keepMonth(lastMonthEnd())) await list.onQuery();
      },
    },
    props: { sortFactors: [{ field: ['content', 'formData', 'balanceDate'], direction: 'descend' }] },
  },
  {
    path: '/quotationManage/firstRepayReference',
    title: ['首期还款日参照', 'First repayments'],
    list: 'firstRepayReference',
    form: 'firstRepayReferenceInfo',
    service: 'rent',
    readonly: true,
    props: { rowEditable: ({ content }) => String(content?.formData.state) === '1' },
  },
  {
    path: '/quotationManage/fundCosts',
    title: ['资金成本率', 'Cost of funds'],
    list: 'multipleFundCostRate',
    form: 'multipleFundCostRateInfo',
    service: 'rent',
    readonly: true,
    props: { rowEditable: ({ content }) => String(content?.formData.state) === '1' },
  },
  {
    path: '/quotationManage/amortisationPlans',
    title: ['摊销计划', 'Amortisation plans'],
    list: 'amortisationPlan',
    hide: ['add', 'remove', 'unusedSelection', 'operations'],
    single: true,
  },
  {
    path: '/quotationManage/interestRates',
    title: ['利率调整', 'Interest rates'],
    list: 'adjustInterestRate',
    service: 'rent',
    hide: ['add', 'remove', 'index', 'operations'],
  },
  {
    path: '/quotationManage/taxRates',
    title: ['税率调整', 'Tax rates'],
    list: 'taxRateAdjust',
    service: 'rent',
    hide: ['add', 'remove', 'operations'],
  },
  {
    path: '/quotationManage/algTemplateQuery',
    title: ['算法模板', 'Rent templates'],
    list: 'algTemplateConfigQuery',
    record: ALGORITHMS,
    link: { column: 'templateName', opens: `${ALGORITHMS}?id={uniqueId}` },
    service: 'rent',
  },
  {
    path: `${MANUFACTURERS}/algTemplateQuery`,
    title: ['厂商算法模板', "Manufacturers' rent templates"],
    list: 'manufacturerAlgTemplateConfigQuery',
    record: `${MANUFACTURERS}/algTemplateAdd`,
    link: { column: 'templateName', opens: `${MANUFACTURERS}/algTemplateAdd?id={uniqueId}` },
    service: 'contract',
  },
];

/**
 * Each path here must equal the record of its list above, and back must equal the path of that
 * list, or opening and returning lead elsewhere. The service has to match as well: rent for the
 * general templates, contract for those of manufacturers.
 */
export const records: RecordRoute[] = [
  {
    path: ALGORITHMS,
    title: ['算法模板', 'Rent template'],
    form: 'algTemplateConfig',
    service: 'rent',
    back: '/quotationManage/algTemplateQuery',
  },
  {
    path: `${MANUFACTURERS}/algTemplateAdd`,
    title: ['厂商算法模板', "Manufacturer's rent template"],
    form: 'manufacturerAlgTemplateConfig',
    service: 'contract',
    back: `${MANUFACTURERS}/algTemplateQuery`,
  },
];
