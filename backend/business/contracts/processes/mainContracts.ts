/** The contracts of approved projects: whoever looks after the customer asks for them, Legal writes their texts. */
import { dueBy } from '@backend/business/schedules/storedSchedules';
import { hasFiles } from '@backend/files/checklists';
import type { Title } from '@backend/server/texts';
import { approval, opinion, shown, type UnitOfStation, unitOf, type Written } from '@backend/workflow/definition';
import { factoring, lease } from '../mainContracts';

interface Contract {
  key: string;
  name: Title;
  life: typeof lease;
  /** The page of the contract itself, and its text. */
  main: string;
  templateSign: string;
  /** That of the contracts below it, and the templates from which these are written. */
  below: string;
  signs: readonly [string, string, string, string, string, string];
  /** What has to be there before the signing. */
  papers?: readonly UnitOfStation[];
}

/** Each contract below it is filled in on the form of its kind, and begins with its deal. */
const BELOW: Written = { forms: 'own', besides: ['custName', 'projectName'] };

function contractProcess({ key, name, life, main, templateSign, below, signs, papers = [] }: Contract) {
  const { form, onOpened, onSent, ...ends } = life;
  const contract: UnitOfStation = {
    ...unitOf(['contract', ['主合同', 'Main contract'], main]),
    attributes: { templateSign },
  };
  const others = unitOf(['subContracts', ['从合同', 'Sub-contracts'], below], {
    attributes: Object.fromEntries(signs.map((sign, at) => [`templateSign${at + 1}`, sign])),
  });
  const written: UnitOfStation = { ...others, attributes: { ...others.attributes, areTextsWritten: 'true' } };
  return approval({
    key,
    name,
    subject: {
      key: 'contractUniqueId',
      collection: 'contract_main_info',
      form,
      parts: {
        contract_accessory_info: {
          field: 'mainContractUniqueId',
          pages: { [below]: BELOW },
        },
      },
    },
    unit: ['contract', contract.name, main, form],
    steps: [
      [1, ['合同申请', 'Request'], ['Sales', 'BD'], { units: [contract, others, ...papers], onOpened, onSent }],
      [
        2,
        ['合同制作', 'Drawing up'],
        ['Legal'],
        { units: [shown(contract), written, ...papers.map(shown), opinion()] },
      ],
      [
        3,
        ['合同复核', 'Check of the contracts'],
        ['OPTL'],
        { units: [...[contract, others, ...papers].map(shown), opinion()] },
      ],
    ],
    // Limit, customer and texts follow from the project.
    keeps: { projectUniqueId: null, businessType: null },
    restsOn: (store, { contractUniqueId }) => dueBy(store, contractUniqueId),
    ...ends,
  });
}

export const definitions = [
  contractProcess({
    key: 'leaseContractProcess',
    name: ['租赁合同审批流程', 'Lease contract approval'],
    life: lease,

    main: 'contracts/LeaseContract',
    templateSign: 'leaseContractJson',
    below: 'contracts/SubContracts',
    signs: [
      'mortgageContactGroupJson',
      'mortgageContactPersonJson',
      'pledgeContractGroupJson',
      'pledgeContractPersonJson',
      'guaranteeContractGroupJson',
      'guaranteeContractPersonJson',
    ],
    papers: [
      unitOf(['signingDocuments', ['签约资料', 'Documents for the signing'], 'projects/SigningDocuments'], {
        holds: hasFiles('partyAndPersonListCategory'),
      }),
    ],
  }),
  contractProcess({
    key: 'factorrContractProcess',
    name: ['保理合同审批流程', 'Factoring contract approval'],
    life: factoring,

    main: 'contracts/FactoringContract',
    templateSign: 'factoringContractJson',
    below: 'contracts/FactoringSubContracts',
    signs: [
      'factorMortgageContactGroupJson',
      'factorMortgageContactPersonJson',
      'factorPledgeContractGroupJson',
      'factorPledgeContractPersonJson',
      'factorGuaranteeContractGroupJson',
      'factorGuaranteeContractPersonJson',
    ],
  }),
];
