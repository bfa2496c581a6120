/** What secures the first deal, and what is offered for the one that is being decided. */
import { companyOf, persons } from '@backend/story/customers';
import { day, written } from '@backend/story/records';

/**
 * Looks among the persons first and takes the id for a company's if none matches, so person2001
 * and cust1008 both end up with the same owner fields.
 */
const ownerOf = (id: string) => {
  const person = persons.find((one) => one.id === id);
  const { name, english, address, number } = person ?? companyOf(id);
  return { subOwnId: id, subOwnNum: number, subOwnName: name, subOwnEnglishName: english, subOwnAdd: address };
};

type Row = readonly [id: string, owner: string, project: string, values: Record<string, unknown>];

/**
 * Has no collateralType, as the form asks for one only with a mortgage or a pledge.
 */
const guarantee = (commodityName: string, amount: number) => ({
  collateralWay: 'guarantee',
  commodityName,
  amount,
  isJoint: '1',
});

/**
 * The order matters, since the collateral number is made from a row's position. A row put in
 * between renumbers those after it.
 */
const ROWS: readonly Row[] = [
  [
    'collateral1',
    'person2001',
    'project1',
    {
      collateralWay: 'mortgage',
      collateralType: 'estate',
      commodityName: '汉中路办公用房',
      amount: 3_000_000,
      certificateNo: '苏（2016）宁鼓不动产权第0018266号',
      estateAddress: '南京市鼓楼区汉中路185号12层',
      area: 386.5,
      value: 5_200_000,
    },
  ],
  [
    'collateral1b',
    'cust1008',
    'project1',
    {
      collateralWay: 'pledge',
      collateralType: 'receivable',
      commodityName: '医院管理服务费应收账款',
      amount: 2_000_000,
      payer: companyOf('cust1006').name,
      receivableAmount: 2_600_000,
      dueOn: day(300),
    },
  ],
  ['collateral1c', 'cust1008', 'project1', guarantee('南京安和医疗集团连带责任保证', 8_000_000)],
  ['collateral7', 'cust1008', 'project7', guarantee('南京安和医疗集团连带责任保证', 8_000_000)],
  ['collateral7b', 'person2001', 'project7', guarantee('沈国华连带责任保证', 8_000_000)],
];

/**
 * Positions count from 0, so the first row becomes DB000001 and the fifth DB000005. The row's own
 * values are spread after the owner and would win over a field of the same name. Collateral of
 * project1 is dated far back, to fit its valuation and registration.
 */
export const examples = ROWS.map(([id, owner, projectUniqueId, values], at) =>
  written(
    id,
    {
      commodityNum: `DB${String(at + 1).padStart(6, '0')}`,
      projectUniqueId,
      ...ownerOf(owner),
      ...values,
      _isValidate: true,
    },
    { by: 'zhangwei', on: projectUniqueId === 'project1' ? -435 : -8, schemaUniqueCode: 'collateralBasicInfo' },
  ),
);
