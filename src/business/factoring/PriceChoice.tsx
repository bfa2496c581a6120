/*
 * Lists the quotation of a drawdown's limit together with the customer's other prices, and hands
 * the picked row to the caller. The quotation code is looked up first, because the list is queried
 * by it; the other prices are added to the rows of that query. The row of the current choice is
 * coloured.
 */
import { type DrawdownPriced, otherPrices, quotationOfLimit } from '@/business/prices';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';

interface Props {
  drawdown: DrawdownPriced;
  /** The price by which the drawdown goes. */
  chosen?: string;
  /** Without it the prices are only shown. */
  onChoose?: (choice: { PricingLabel: string; pricedBy: string }) => void;
}

/** The quotation of a limit, and the other prices that its customer has. */
export function PriceChoice({ drawdown, chosen, onChoose }: Props) {
  const { limitId = '' } = drawdown;
  const quotation = useLookUp(limitId, () => quotationOfLimit(limitId));
  const choose = ({ uniqueId = '', content }: ListRow) => {
    const { quotationCode, quotationName } = content?.formData ?? {};
    // `pricedBy` is the text to show: code and name with a space between, trimmed when there is no
    // name.
    onChoose?.({ PricingLabel: uniqueId, pricedBy: `${quotationCode} ${quotationName ?? ''}`.trim() });
  };
  const withOthers = async (quotations: ListRow[]): Promise<ListRow[]> => {
    const rows = [...quotations, ...(await otherPrices(drawdown))];
    // The warning waits for both sources, since either alone may be empty.
    if (!rows.length) {
      message.warning(trStr('没有对应的报价或定价标签', 'There is no quotation or pricing label for it'));
    }
    return rows.map((row) => ({ ...row, ...(row.uniqueId === chosen && { __color: CHOSEN }) }));
  };
  // Until the code is known, the list would be queried with an undefined condition.
  if (quotation.isLoading || quotation.hasFailed) return <LookUpFailure {...quotation} />;
  return (
    <Section>
      <SubDocumentList
        key={chosen}
        code="limitQuotation"
        serviceName="rent"
        condition={{ quotationCode: quotation.value }}
        afterQuery={withOthers}
        onPopupSelect={onChoose && choose}
        readonlyPage
        hideOperationColumn
      />
    </Section>
  );
}

const CHOSEN = 'var(--ant-color-primary-bg)';
