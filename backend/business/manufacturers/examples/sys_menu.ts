/*
 * Adds the entries for leases, plans and fees of manufacturers to the menu, and the ones that
 * start their processes. Whole lists are open to staff, while fees and new processes are for
 * Sales. A start path ends in the key of its process, so the two have to change together.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = [
  ...menu('menu-leases', [
    ['menu-composite-leases', ['租赁物综合查询', 'All leased assets'], '', '/Lease/CompositeLeaseQuery', ['staff']],
    [
      'menu-manufacturer-leases',
      ['厂商租赁物', "Manufacturers' leases"],
      '',
      '/business/Manufacturer/Lease',
      ['staff'],
    ],
    [
      'menu-manufacturer-plans',
      ['厂商方案管理', "Manufacturers' plans"],
      '',
      '/business/Manufacturer/quotation/ManufacturerPlanQuery',
      ['staff'],
    ],
    ['menu-manufacturer-fees', ['厂商费用申请', "Manufacturers' fees"], '', '/business/Manufacturer/fees', ['Sales']],
  ]),
  ...menu('menu-start', [
    [
      'menu-start-manufactureProjectApproval',
      ['厂商项目审批', "Manufacturer's project"],
      '',
      '/taskguide/start/manufactureProjectApproval',
      ['Sales'],
    ],
    [
      'menu-start-manufactureLoanApproval',
      ['厂商项目放款', 'Loans of lessees'],
      '',
      '/taskguide/start/manufactureLoanApproval',
      ['Sales'],
    ],
  ]),
];
