/**
 * How the time of the server's frequent questions grows from 1,000 records to 10,000: ten times is in proportion. And how
 * long lists take that are worked out from 10,000 deals.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { monitorEventLoopDelay, performance } from 'node:perf_hooks';
import { setTimeout as wait } from 'node:timers/promises';
import type { SignedIn, Store, Stored } from '@backend/server/contract';
import { Journal } from '@backend/store/journal';
import { MemoryStore } from '@backend/store/store';
import { findTemplate } from '@backend/store/versions';
import { startBackend } from '@backend/testing';
import { definitions } from '@backend/workflow/definitions';
import { passed } from '@backend/workflow/lists';
import { processes, workItems } from '@backend/workflow/records';
import { get } from 'lodash-es';
import { taskguideConstants as words } from '@/workflow/constants';

const user = { id: 'user', roleCodes: [] as string[] } as SignedIn;
const times = [1000, 10_000];

function filled(store: MemoryStore, count: number): MemoryStore {
  const [key = ''] = definitions.keys();
  const startedAt = '2027-01-01 00:00:00';
  store.together(() => {
    for (let n = 0; n < count; n++) {
      const id = `p${n}`;
      const process = {
        id,
        number: id,
        key,
        creatorId: user.id,
        startedAt,
        state: words.STATE_RUNNING,
        attributes: {},
      };
      processes.put(store, process);
      const item = {
        processId: id,
        act: 0,
        kind: 'step' as const,
        group: id,
        takers: [],
        holderId: user.id,
        startedAt,
      };
      workItems.put(store, { ...item, id: `i${n}`, state: words.STATE_COMPLETED, done: [], attributes: {} });
      store.put('customer', { id, content: { formData: { note: 'x'.repeat(500) } } });
      store.put('contact', { id, content: { formData: { customerId: id, note: 'x'.repeat(500) } } });
    }
  });
  return store;
}

const WITH_CONTACTS = [
  { $match: { id: 'p1' } },
  { $lookup: { from: 'contact', localField: 'id', foreignField: 'content.formData.customerId', as: 'contacts' } },
];

/** The median of some rounds, in milliseconds. */
function timeOf(work: () => unknown): number {
  const rounds = Array.from({ length: 7 }, () => {
    const start = performance.now();
    work();
    return performance.now() - start;
  });
  return rounds.sort((one, other) => one - other)[3] ?? 0;
}

export function growth(): { name: string; small: number; large: number }[] {
  const stores = times.map((count) => filled(new MemoryStore(), count));
  const measured = (name: string, work: (store: MemoryStore, count: number) => unknown) => {
    const [small = 0, large = 0] = stores.map((store, at) => timeOf(() => work(store, times[at] ?? 0)));
    return { name, small, large };
  };
  const folder = mkdtempSync(join(tmpdir(), 'growth-'));
  try {
    for (const count of times) {
      const written = new MemoryStore({ journal: new Journal(join(folder, String(count))) });
      filled(written, count).close();
    }
    return [
      measured('running processes', (store) => passed({ store, user, now: new Date() }, {}, true)),
      measured('one customer, joined', (store) => store.aggregate('customer', WITH_CONTACTS)),
      measured('start', (_, count) => new MemoryStore({ journal: new Journal(join(folder, String(count))) }).close()),
    ];
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}

/** What belongs to deals, and what to the processes in which they are decided on, by collections. */
const OF_DEALS = [
  ...['contract_main_info', 'contract_loan_info', 'account_receivable', 'rent_collection', 'limit_credit_info'],
  ...['limit_credit_apply', 'paymentApply_Info', 'project_basic_info', 'contract_riskCondition_list'],
  ...['contract_riskCondition_listPM', 'financing_contract_info', 'financing_contract_withdrawal'],
  ...['financing_repayment_plan', 'transflow_collection', 'verficationItem_collection', 'bill_info', 'voucher_entity'],
  ...['contract_accessory_info', 'contract_accessory_list', 'contract_tax_info', 'assets_recognition_info'],
].flatMap((name) => [name, `${name}_res`]);
const OF_PROCESSES = ['_process', '_work_item', '_opinion', 'flow_business_record'];

/** What users ask for, with a collection that is written to meanwhile. */
const LISTS = [
  ['dues', 'account_receivable', 'receivableQuery'],
  ['loans', 'contract_loan_info_res', 'loanQuery'],
  ['balances', 'contract_loan_info_res', 'loanQuerys'],
  ['payouts', 'contract_loan_info_res', 'loanQueryOther'],
  ['interest rates', 'contract_loan_info_res', 'adjustInterestRate'],
  ['portfolio', 'contract_loan_info_res', 'portfolioQuery'],
  ['loan applications', 'contract_loan_info', 'lendProcessQuery'],
  ['further payments', 'contract_main_info_res', 'factoringPaymentCreate'],
  ['credit applications', 'limit_credit_apply', 'creditApplicationQuery'],
  ['flow records', 'flow_business_record', 'flowBusinessRecordQuery'],
  ['process monitor', 'project_basic_info', 'FlowMonitorQuery'],
  ['contracts', 'contract_main_info_res', 'contractQuery'],
  ['amounts to verify', 'account_receivable', 'verificationQuery'],
  ['principal and interest', 'contract_bookkeeping', 'principalInterestDissociationList'],
  ['bank payments', 'paymentApply_Info', 'PYPRegisterReport'],
  ['billing', 'account_receivable', 'invoiceManage'],
  ['entries', 'voucher_entity', 'accountingEntryQuery'],
  ['ledger lines', 'voucher_entity', 'tallyDetailedQuery'],
  ['trial balance', 'voucher_entity', 'ssphbQuery'],
  ['collection desk', 'customer_basic_info_res', 'collectionDesk'],
  ['after the payout', 'contract_loan_info_res', 'postLoanManagement'],
  ['rents of a year', 'account_receivable', 'yszjzlTjQuery'],
  ['monthly report', 'contract_main_info_res', 'monthlyReportQuery'],
  ['capital position', 'account_receivable', ''],
] as const;

/** Adds copies of the example deals, until there are so many loans and processes. */
function multiply(store: Store, count: number): void {
  const found = [...OF_DEALS, ...OF_PROCESSES].flatMap((name) => store.all(name).map((one) => ({ name, one })));
  const ids = new Set(found.map(({ one }) => one.id));
  // Schedules are long, and most of the examples are those of quotations.
  const isTried = ({ name, one }: (typeof found)[number]) =>
    name.startsWith('rent_collection') && !store.find('contract_loan_info_res', String(one.content.quotationId));
  const copied = found.filter((one) => !isTried(one)).map(({ name, one }) => ({ name, text: JSON.stringify(one) }));
  const roundsOf = (counted: string) => Math.ceil(count / store.all(counted).length);
  const [ofDeals, ofProcesses] = [roundsOf('contract_loan_info_res'), roundsOf('_process')];
  for (let round = 1; round < ofDeals; round++) {
    const other = (whole: string, id: string, rest = '') => {
      if (ids.has(id)) return `"${id}x${round}${rest}"`;
      // The rows of a schedule are named by what owns it.
      const [, owner = '', place] = /^(.+?)((?:pre|term|charge|deposit)\d*)$/.exec(id) ?? [];
      return ids.has(owner) ? `"${owner}x${round}${place}"` : whole;
    };
    for (const { name, text } of copied) {
      if (round >= ofProcesses && OF_PROCESSES.includes(name)) continue;
      store.put(name, JSON.parse(text.replace(/"([^"_]+)(_\d+)?"/g, other)) as Stored);
    }
  }
}

/**
 * The first call of a day, and those after it: somebody has saved something before each. `others` is for how long nobody else
 * was answered meanwhile.
 */
export async function* lists(): AsyncGenerator<{ name: string; first: number; later: number; others: number }> {
  const dataDir = mkdtempSync(join(tmpdir(), 'growth-'));
  await fill(dataDir);
  const backend = await startBackend({ dataDir });
  try {
    await workedAhead();
    const headers = await backend.signIn('tangli');
    const day = new Date();
    const dayText = (at: Date) => at.toISOString().slice(0, 10);
    const monthEnd = dayText(new Date(Date.UTC(day.getUTCFullYear(), day.getUTCMonth(), 0)));
    const period = new URLSearchParams({ startDate: dayText(day), endDate: dayText(new Date(day.getTime() + 9e9)) });
    const kvMap = {
      '$$:queryFormData.period': monthEnd,
      '$$:queryFormData.queryYear': monthEnd.slice(0, 4),
      '$$:queryFormData.reportMonth': monthEnd.slice(0, 7),
    };
    for (const [name, collection, code] of LISTS.filter(([one]) => !process.env.ONLY || one === process.env.ONLY)) {
      const list = new URLSearchParams({ schemaCode: code, collectionName: collection });
      const totalUpFields = get(findTemplate(backend.store, code), 'content.schema.listSchema.totalUpFields');
      const ask = async () => {
        const start = performance.now();
        const response = await (code
          ? fetch(`${backend.url}/api/contract/data/page/queryWithSum?${list}`, {
              method: 'POST',
              headers,
              body: JSON.stringify({ kvMap, totalUpFields }),
            })
          : fetch(`${backend.url}/api/financing/ContractManage/CapitalPositionForecast?${period}`, { headers }));
        const said = await response.text();
        if (!response.ok) throw new Error(`${name} answered ${response.status}: ${said}`);
        return performance.now() - start;
      };
      const waiting = monitorEventLoopDelay({ resolution: 5 });
      waiting.enable();
      // It counts from its first look on.
      await wait(50);
      const first = await ask();
      const later = [];
      for (let round = 0; round < 5; round++) {
        const saved = backend.store.all(collection)[round];
        if (saved) backend.store.put(collection, saved as Stored);
        later.push(await ask());
      }
      waiting.disable();
      yield { name, first, later: later.sort((one, other) => one - other)[2] ?? 0, others: waiting.max / 1e6 };
    }
  } finally {
    await backend.stop();
    rmSync(dataDir, { recursive: true, force: true });
  }
}

/** By a back end of its own, whose gigabyte is free again before anything is measured. */
async function fill(dataDir: string): Promise<void> {
  const backend = await startBackend({ dataDir });
  multiply(backend.store, 10_000);
  await backend.stop();
}

/** Until the back end has nothing left to do by itself. */
async function workedAhead(): Promise<void> {
  for (let isBusy = true; isBusy; ) {
    const before = performance.eventLoopUtilization();
    await wait(1000);
    isBusy = performance.eventLoopUtilization(before).utilization > 0.1;
  }
}
