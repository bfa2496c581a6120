/** What the sales have planned: some of it has become a talk, the rest is to come. */
import { companyOf } from '@backend/story/customers';
import { day, written } from '@backend/story/records';

interface Planned {
  /** Days from today. */
  on: number;
  /**
   * The last day, also counted from today, for plans of several days. A 0 would count as no end,
   * since the code tests for truth.
   */
  until?: number;
  by: string;
  /**
   * '0' is a telephone call and '1' a visit on site, as in the log of talks.
   */
  way: '0' | '1';
  plan: string;
  /** The talk that came of it. */
  visit?: string;
}

/**
 * Spread first in a plan, so an entry can still set its own `way` after it.
 */
const wutong = { by: 'wutong', way: '1' } as const;
const zhangwei = { by: 'zhangwei', way: '1' } as const;

const clinic = {
  customerId: 'opportunity0',
  custName: '镇江润和康复医院有限公司',
  BPNo: 'SJ000001',
  contacts: '姚静',
  contactInfo: '13700000121',
};
const hospital = {
  customerId: 'opportunity1010',
  ...named('cust1010'),
  contacts: '许文彬',
  contactInfo: '13700001001',
};
const customer = (id: string, contacts: string, contactInfo: string) => ({
  customerId: id,
  ...named(id),
  contacts,
  contactInfo,
});

/**
 * The position of an entry gives its id, so inserting one in the middle renumbers those after it.
 */
const PLANS: readonly (readonly [whom: object, planned: Planned, times?: readonly [from: string, until: string]])[] = [
  [hospital, { ...wutong, on: -12, plan: '向院长介绍租赁方案', visit: 'visit1010c' }, ['14:00', '15:30']],
  [clinic, { ...wutong, on: -4, plan: '与院长讨论直租方案', visit: 'visit0c' }, ['10:00', '11:00']],
  [hospital, { ...wutong, way: '0', on: 1, plan: '询问院长办公会的日期' }, ['09:00', '09:30']],
  [clinic, { ...wutong, on: 6, until: 8, plan: '看康复科场地，并拜访镇江的设备供应商' }],
  [customer('cust1006', '叶青', '13700000601'), { ...zhangwei, on: -3, plan: '核对磁共振设备的到货单' }],
  [
    customer('cust1001', '刘洋', '13700000101'),
    { ...zhangwei, on: 0, plan: '取年审资料，看新楼设备的安装场地' },
    ['09:30', '10:30'],
  ],
  [
    customer('cust1008', '沈国华', '13900002001'),
    { ...zhangwei, on: 0, plan: '请顾兰在续签的保证合同上签字' },
    ['14:00', '15:00'],
  ],
  [
    customer('cust1002', '何佳', '13700000201'),
    { ...zhangwei, way: '0', on: 0, plan: '二期 10 辆车的评审会还缺车辆发票' },
    ['16:30', '17:00'],
  ],
];

/**
 * A plan is written seven days before its date. The fourth entry, from day 6 to day 8, becomes
 * `plan4`, written on day -1 with `planDuration` '1' and an end date. The `visit` of an entry is
 * not stored itself: it only marks the plan as synchronised on the day of the plan.
 */
export const examples = PLANS.map(([whom, { on, until, by, way, plan, visit }, times], at) =>
  written(
    `plan${at + 1}`,
    {
      ...whom,
      planType: '0',
      planDuration: until ? '1' : '0',
      date: day(on),
      ...(until && { endDate: day(until) }),
      ...(times && { timeRange: { startTime: times[0], endTime: times[1] } }),
      way,
      plan,
      ...(visit && { syncFlag: true, syncDate: day(on) }),
    },
    { by, on: on - 7 },
  ),
);

/**
 * It must stay a function declaration: `hospital` calls it further up while the module loads,
 * which a `const` would not allow.
 */
function named(id: string) {
  const { name, number } = companyOf(id);
  return { custName: name, BPNo: number };
}
