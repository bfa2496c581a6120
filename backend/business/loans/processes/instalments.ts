/** The instalments in which a factoring contract is paid back. */
import { demandSealed } from '@backend/business/contracts/accessoryContracts';
import {
  approval,
  opinion,
  sendBack,
  shown,
  submit,
  type UnitOfStation,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { beginInstalments, demandAsOwed, INSTALMENTS, notesUser, renewInstalments } from '../instalments';

const schedule = unitOf(['instalments', ['分期还款计划', 'Instalment schedule'], 'contracts/Instalments']);
/**
 * Filled in at step 1 and only shown at step 2. Step 3 works on the variant below.
 */
const seals = unitOf(['instalmentSeals', ['计划表签署', 'Seals'], 'contracts/InstalmentSeals']);
/**
 * Keeps the id, name and settings of the seals and swaps the page. Subject and paper therefore map
 * both pages to the same forms; a page left out there would have no form to write to.
 */
const sealing: UnitOfStation = { ...seals, page: 'contracts/InstalmentSealing' };

/**
 * Steps 1 and 2 note who sent them, as OPId and OPTLId, before step 3 seals the schedule. In
 * "keeps" these two names carry the page of their step instead of null: the plain schedule for the
 * first, the shown one for the second.
 */
export const definitions = [
  approval({
    key: 'gradationDeliverApprovall',
    name: ['分期还款计划审批流程', 'Approval of an instalment schedule'],
    subject: {
      key: 'invoiceUniqueId',
      collection: INSTALMENTS,
      form: 'instalmentSchedule',
      pages: { [seals.page]: 'instalmentSeals', [sealing.page]: 'instalmentSeals' },
    },
    papers: [
      {
        key: 'contractListUniqueId',
        collection: 'contract_accessory_list',
        pages: { [seals.page]: 'instalmentFile', [sealing.page]: 'instalmentFile' },
      },
    ],
    unit: ['instalments', ['分期还款计划', 'Instalment schedule'], schedule.page, 'instalmentSchedule'],
    steps: [
      [
        1,
        ['计划制作', 'Drawing up'],
        ['OP'],
        {
          units: [schedule, seals],
          onOpened: renewInstalments,
          // The instalments are renewed on opening and once more on sending, because time may pass
          // in between. The sender is noted only after that has gone through.
          onSent(sent) {
            renewInstalments(sent);
            notesUser('OPId')(sent);
          },
        },
      ],
      [
        2,
        ['计划复核', 'Check of the schedule'],
        ['OPTL'],
        {
          units: [...[schedule, seals].map(shown), opinion()],
          // The demand comes first: if it throws, no checker is noted.
          onSent(sent) {
            demandAsOwed(sent);
            notesUser('OPTLId')(sent);
          },
        },
      ],
      [
        3,
        ['合同用印', 'Sealing'],
        ['OP'],
        {
          units: [sealing, shown(schedule), opinion()],
          operations: [submit(), sendBack(), veto()],
          onSent: demandSealed,
        },
      ],
    ],
    keeps: {
      ...{ invoiceUniqueId: null, contractListUniqueId: null, factorUniqueId: null, LimitUniqueId: null },
      ...{ OPId: schedule.page, OPTLId: shown(schedule).page },
    },
    onStart: beginInstalments,
  }),
];
