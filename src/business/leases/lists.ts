/*
 * Describes the list of leased assets across projects, from which a row's name opens the lease.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Lease/LeaseSchemaList',
    title: ['租赁物管理', 'Leased assets'],
    list: 'leaseQuery',
    service: 'assets',
    // They are added, and removed, in their project.
    hide: ['add', 'remove', 'operations'],
    link: { column: 'leasesName', opens: '/Lease/LeaseEdit?id={uniqueId}' },
    props: {
      // Loads the projects' code when rows arrive, not together with this table.
      afterQuery: async (rows) => (await import('@/business/projects')).withProjectNames(rows),
      sortFactors: [{ field: ['createdTime'], direction: 'descend' }],
    },
  },
];
