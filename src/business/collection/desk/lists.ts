/*
 * Declares the collection department's lists: the desk where collectors act on customers, the
 * contacts they record, and several overviews. Links and buttons of the desk lead to actions in a
 * module that is imported only when one of them is used, so registering the routes does not load
 * it.
 */
import { isPhone } from '@/core/device';
import type { ListRoute } from '@/lists/contract';

const desk = () => import('./desk');

/**
 * Used both as the record page of the contacts list and, with an id added, as the target of its
 * link, so the two stay on one page.
 */
const RECORD = '/Collection/CollectionDetailAdd';

/** Rows that only say how things stand. */
const SHOWN = {
  hide: ['add', 'remove', 'unusedSelection', 'operations'],
  single: true,
} satisfies Partial<ListRoute>;

export const lists: ListRoute[] = [
  {
    hide: ['add', 'remove'],
    single: true,
    path: '/Collection/CollectionDesk',
    title: ['催收工作台', 'Whom to call'],
    list: 'collectionDesk',
    form: 'collectionDesk',
    // A function, so the device is asked when the props are needed and not when this module loads.
    props: () => ({ refData: { isOnPhone: isPhone() } }),
    link: { column: 'custName', opens: async (row, list) => (await desk()).openContact(row, list) },
    handlers: {
      // Buttons hand over the list and no row, while the link on custName passes the row that was
      // pressed. That link notes a contact and then queries the list again.
      noteContact: async (list) => (await desk()).DESK.noteContact(list),
      showContacts: async (list) => (await desk()).DESK.showContacts(list),
      showPlan: async (list) => (await desk()).DESK.showPlan(list),
      askForLetters: async (list) => (await desk()).DESK.askForLetters(list),
      handOver: async (list) => (await desk()).DESK.handOver(list),
      waive: async (list) => (await desk()).DESK.waive(list),
      sue: async (list) => (await desk()).DESK.sue(list),
    },
  },
  {
    ...SHOWN,
    path: '/Collection/CollectionDetailQuery',
    title: ['催收明细查询', 'Collection records'],
    list: 'collectionDetailQuery',
    link: { column: 'custName', opens: async (row) => (await desk()).openContacts(row) },
  },
  {
    path: '/Collection/Contacts',
    title: ['催收记录', 'Contacts'],
    list: 'collectionDetail_APP',
    record: RECORD,
    link: { column: 'custName', opens: `${RECORD}?id={id}` },
    service: 'customer',
    hide: ['remove', 'selection', 'operations'],
    isScreenOnPhone: true,
    props: { sortFactors: [{ field: ['content.formData.traceDate'], direction: 'descend' }] },
  },
  {
    ...SHOWN,
    path: '/Collection/CollectionScheduleQuery',
    title: ['催收计划查询', 'What comes next'],
    list: 'collectionScheduleQuery',
  },
  {
    ...SHOWN,
    path: '/Collection/OverdueProjects',
    title: ['逾期项目统计', 'Overdue projects'],
    list: 'yqxmqkTjQuery',
  },
  {
    path: '/Collection/PostLoanManagement',
    title: ['贷后管理', 'After the payout'],
    list: 'postLoanManagement',
    hide: ['unusedSelection'],
  },
];
