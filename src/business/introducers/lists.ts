/*
 * Describes four customer lists: starting admissions, managing introducers, looking up assessments
 * and looking up related customers. The first two share one condition on the customer's role. What
 * a list does after a query or a click is left to functions in two other modules, which are
 * imported only when such a function is called.
 */
import { whereForm } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { ListRoute } from '@/lists/contract';

/**
 * Importing the same module again gives the one already loaded, so calling this for each event
 * costs little.
 */
const starting = () => import('./starting');
const managing = () => import('./managing');

/** Released customers that bring business, or may do so. */
const INTRODUCERS = whereForm({ custRole: ['5'] }, 'in');

/** The key of the column that a phone shows beside a record's name. */
const OPERATION = 'Oper';

/** Only looked at, and without what one could do there. */
const CUSTOMER = '/Customer/CustAdd?id={id}&readonlyPage=true&isShowButton=false';

export const lists: ListRoute[] = [
  {
    path: '/Customer/IntroducerAccessStart',
    title: ['介绍人准入', 'Admit introducers'],
    list: 'introducerAccessStart',
    hide: ['add', 'remove', 'operations'],
    link: { column: 'custName', opens: CUSTOMER },
    handlers: { onSelectFinish: async (list) => (await starting()).startAccess(list) },
    props: { queryRelease: true, searchFactors: INTRODUCERS },
  },
  {
    path: '/Customer/IntroducerAccess',
    title: ['介绍人管理', 'Introducers'],
    list: 'introducerAccessmanger',
    hide: ['add', 'remove', 'selection', 'operations'],
    link: { column: OPERATION, opens: async (row, list) => (await managing()).endAccess(row, list) },
    // A function, unlike the props of the other lists, so that the column's title is translated
    // when the props are asked for and not when this module loads.
    props: () => ({
      queryRelease: true,
      searchFactors: INTRODUCERS,
      // Sets the field `end` of the rows, which the column below shows. A click in that column
      // then leads to endAccess, so the three belong together.
      afterQuery: async (rows) => (await managing()).offerToEnd(rows),
      appendColumns: [
        { key: OPERATION, title: trStr('操作', 'More'), dataIndex: 'content.formData.end', width: 100, sorter: false },
      ],
    }),
  },
  {
    path: '/Customer/CustomerAssessment',
    title: ['客户评估查询', 'Assessments'],
    list: 'customerAssessQuery',
    service: 'customer',
    hide: ['add', 'remove', 'index', 'operations'],
    single: true,
    handlers: { onSelectFinish: async (list) => (await managing()).readAssessment(list) },
    props: {
      queryRelease: true,
      ignoreValidteForms: true,
      // Adds the time of the newest assessment to each row, as the rows are customers and not
      // assessments.
      afterQuery: async (rows) => (await managing()).tellLatest(rows),
    },
  },
  {
    path: '/Customer/CustomerAssociation',
    title: ['客户关联查询', 'Related customers'],
    list: 'custAssQuery',
    service: 'customer',
    hide: ['add', 'remove', 'selection', 'operations'],
    link: { column: 'custName', opens: CUSTOMER },
    props: { queryRelease: true },
  },
];
