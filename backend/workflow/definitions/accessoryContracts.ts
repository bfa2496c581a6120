/** Whoever secures a limit signs for it: the contracts, and what companies have resolved about them. */
import { text } from '../../exampleTexts';
import { beginAccessories, listContracts } from '../accessoryContracts';
import { approval } from '../definition';

/**
 * The label doubles as the key of the record that amounts returns, so staff see the figure under
 * this name.
 */
const TOTAL = text(['额度总额', 'Total']);

/**
 * The subject is the list, and its parts name the single contracts that carry the same
 * contractListUniqueId. creditUniqueId is no document of this process, so namedIn would give
 * undefined for it if keeps didn't name it.
 */
export const definitions = [
  approval({
    key: 'contractAccessoryProcess',
    name: ['担保合同签订流程', 'Signing of guarantees'],
    subject: {
      key: 'contractListUniqueId',
      collection: 'contract_accessory_list',
      parts: { contract_accessory_info: 'contractListUniqueId' },
      decided: ['contractList'],
    },
    unit: ['guaranteeDecision', ['担保决议', 'Resolutions'], 'credit/GuaranteeDecision'],
    more: [['contractFiles', ['担保合同', 'Contracts'], 'credit/ContractFiles']],
    steps: [
      [1, ['合同制作', 'Drawing up'], ['Legal'], { onSent: listContracts }],
      [2, ['合同复核', 'Check of the contracts'], ['OPTL']],
    ],
    // An unknown limit gives an empty record, so no amount is shown rather than a zero.
    amounts(store, { creditUniqueId }) {
      const limit = store.find('limit_credit_info_res', String(creditUniqueId));
      return limit ? { [TOTAL]: Number(limit.content.formData.totalLimitAmount) } : {};
    },
    keeps: { creditUniqueId: null },
    onStart: beginAccessories,
  }),
];
