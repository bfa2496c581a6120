/*
 * Declares three lists: plans of manufacturers, their fees and all leased assets. Code for fees
 * and receipts is imported inside the handlers, so it is loaded only when a handler runs.
 */
import type { ListRoute } from '@/lists/contract';

/**
 * Used both as the page of a record and in the link of its name. Only PLAN is filled in there;
 * `{id}` stays in the text as written.
 */
const PLAN = '/business/Manufacturer/quotation/ManufacturerPlan';

export const lists: ListRoute[] = [
  {
    path: '/business/Manufacturer/quotation/ManufacturerPlanQuery',
    title: ['厂商方案管理', "Manufacturers' plans"],
    list: 'manufacturerPlanQuery',
    record: PLAN,
    link: { column: 'quotationName', opens: `${PLAN}?id={id}` },
    service: 'customer',
    hide: ['remove', 'selection', 'operations'],
  },
  {
    path: '/business/Manufacturer/fees',
    title: ['厂商费用申请', "Manufacturers' fees"],
    list: 'manufacturerFeeQuery',
    service: 'manufacturer',
    hide: ['add', 'remove', 'operations'],
    handlers: { onSelectFinish: async (list) => (await import('./fees')).applyForFees(list) },
  },
  {
    path: '/Lease/CompositeLeaseQuery',
    title: ['租赁物综合查询', 'All leased assets'],
    list: 'compositiveQuery',
    hide: ['add', 'remove', 'selection', 'operations'],
    handlers: {
      onQuery1: async (list, options) => (await import('@/business/receipts')).queryByBusiness(list, options as object),
    },
  },
];
