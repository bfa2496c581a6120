/*
 * Supplies one run of the GuaranteeContractRenewal process, with the stored records it needs put
 * in place first. The begin function starts the renewal, ticks the guarantees in the stored list,
 * fills in their contracts and hands back the context; the steps then submit the run and send it
 * back to its starter.
 */
import { save, withFields } from '@backend/store/versions';
import type { Case } from '@backend/story/playing';
import type { ContractRow } from '@/business/contracts/rows/records';
import { beginRenewal } from '../accessoryContracts';

const LISTS = 'contract_accessory_list';
const CONTRACTS = 'contract_accessory_info';

/** The guarantees of 1008 and of the couple run out; mortgage and pledge stay as they are. */
const renewGuarantees: Case['begin'] = (starter) => {
  const { store, user } = starter;
  const definitionId = 'GuaranteeContractRenewal:GuaranteeContractRenewal';
  // The two named fields stand after the spread, so they replace whatever the starter holds under
  // the same names.
  const context = beginRenewal({ ...starter, definitionId, context: { contractListUniqueId: 'accessorylist1' } });
  const list = store.find(LISTS, 'accessorylist1');
  const rows = (list?.content.formData.contractList ?? []) as ContractRow[];
  const isGuarantee = ({ contractType }: ContractRow) => contractType === '1';
  // Every row stays in the list and gets a fresh select: type '1' becomes true, type '2' false.
  const contractList = rows.map((row) => ({ ...row, select: isGuarantee(row) }));
  if (list) save(store, LISTS, withFields(list, { contractList }), user.id);
  for (const { contractId = '' } of rows.filter(isGuarantee)) {
    const contract = store.find(CONTRACTS, contractId);
    const filledIn = { signContractAddress: '南京市建邺区', _isValidate: true };
    if (contract) save(store, CONTRACTS, withFields(contract, filledIn), user.id);
  }
  return { ...context, isSave: 'true' };
};

export const cases: Case[] = [
  {
    id: 'process1b',
    process: 'GuaranteeContractRenewal',
    by: 'zhangwei',
    daysAgo: 10,
    context: {},
    begin: renewGuarantees,
    steps: [
      ['zhangwei', 'submit', 10],
      ['zhaolei', 'backSpecial', 6, '顾兰尚未签字，请补签后再提交。', 'zhangwei'],
    ],
  },
];
