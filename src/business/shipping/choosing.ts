/** The lists from which papers are chosen for an envelope. */
import { previewColumn, type Range } from '@/business/statements';
import { businessDate } from '@/core/clock';
import { getMonthLastDay } from '@/core/dateUtil';
import { strictRequest } from '@/core/request';
import type { ListRow, QueryListProps } from '@/lists/contract';
import { pickDocuments } from '@/lists/pickDocuments';
import { ENTRIES } from './entries';
import { type Content, type Entry, keysOf, type Shipment } from './records';

/**
 * `choose` opens the list with these settings. `props` takes a function, not a range, because the
 * range changes while the list is open.
 */
interface Chooser {
  list: string;
  service: string;
  title: readonly [chinese: string, english: string];
  /** What the list leaves out, and whose papers it shows. */
  refData: (shipment: Shipment) => Record<string, unknown> | Promise<Record<string, unknown>>;
  props?: (range: () => Range) => Partial<QueryListProps>;
}

const onTheirWay = async () => {
  const { content } = await strictRequest<{ content: { rowKey: string }[] }>('/api/contract/shipping/advices');
  return content.map(({ rowKey }) => rowKey);
};

const CHOOSERS: Readonly<Record<Content, Chooser>> = {
  ticketInfomation: {
    list: 'billChoose',
    service: 'customer',
    title: ['票据选择', 'Choose bills'],
    refData: ({ custId = '', custName = '', ...shipment }) => ({
      ...{ ticketCustId: custId, ticketCustName: custName },
      ticketUniqueId: keysOf(shipment).ticketUniqueId,
    }),
  },
  PN: {
    list: 'choosePaymentAdvice',
    service: 'archive',
    title: ['付款通知书选择', 'Choose payment advices'],
    // The customer is taken out first, so `keysOf` gets the rest of the shipment. The row keys are
    // asked for at each opening, so the list waits for that request.
    refData: async ({ custId = '', custName = '', ...shipment }) => ({
      ...{ PNCustId: custId, PNCustName: custName, PNRowKey: keysOf(shipment).PNRowKey },
      ROWKEY: await onTheirWay(),
    }),
    props: (range) => ({
      appendColumns: [previewColumn(range)],
      initFormData: () => ({ collectedDateEnd: getMonthLastDay(businessDate()) }),
    }),
  },
  contract: {
    list: 'contractChoose',
    service: 'customer',
    title: ['合同选择', 'Choose contracts'],
    refData: ({ custId = '', ...shipment }) => ({
      cons: custId,
      contractUniqueId: keysOf(shipment).contractUniqueId,
    }),
  },
};

/** What was ticked, with the customer of each; nothing when the user thinks better of it. */
export async function choose(
  content: Content,
  shipment: Shipment = {},
): Promise<{ entry: Entry; row: ListRow }[] | undefined> {
  const { list, service, title, refData, props } = CHOOSERS[content];
  // Shared by the handler below, the chooser's columns and the entries made at the end; it stays
  // empty until the query form changes.
  let range: Range = {};
  const picked = await pickDocuments({
    list,
    service,
    title,
    props: {
      refData: await refData(shipment),
      // A change may bring one field only, so it is laid over the earlier values: a start of 3 in
      // `before` and an end of 8 in `changed` give 3 to 8. Clearing a field must come as a key in
      // `changed`, or the earlier value stays.
      onQueryFormChange: (before, changed) => {
        const { activationNoStart, activationNoEnd } = { ...before, ...changed } as Range;
        range = { activationNoStart, activationNoEnd };
      },
      ...props?.(() => range),
    },
  });
  // Undefined stays undefined, while an empty choice gives an empty list. Each entry gets the
  // range as it stood last, not as it was when its row was ticked.
  return picked?.map((row) => ({ entry: ENTRIES[content](row, range), row }));
}
