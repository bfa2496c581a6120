/*
 * Example results of compliance checks on two customers, one with a court case and one without
 * findings.
 */
import { nameOf } from '@backend/story/customers';
import { day, written } from '@backend/story/records';

const CHECKED = -100;

/**
 * What was found is spread last and replaces the defaults: compliance1 turns itslawResult from 0
 * to 1, while compliance8 passes nothing and keeps them all.
 */
const result = (id: string, customer: string, found: object) =>
  written(
    id,
    {
      customerId: customer,
      customerUniqueId: customer,
      custName: nameOf(customer),
      checkDate: day(CHECKED),
      ARGUSResult: '0',
      itslawResult: '0',
      disCompliance: '0',
      summaryFindgs: '未发现异常',
      ...found,
    },
    { by: 'lina', on: CHECKED },
  );

export const examples = [
  result('compliance1', 'cust1001', {
    itslawResult: '1',
    IResultDes: '医疗损害责任纠纷一审判决',
    summaryFindgs: '涉诉金额较小，不影响经营',
    resDisSuper: '同意继续合作',
    finalDecComChecks: '通过',
  }),
  result('compliance8', 'cust1008', {}),
];
