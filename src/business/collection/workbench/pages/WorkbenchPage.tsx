/*
 * Takes a customer's id from the address and looks up the customer, the collection record and the
 * guarantors in one go. What is found is split over two parts: the guarantors' assets, left out
 * when there are none, and the collectors' workbench. Missing id, unfinished look-up and unknown
 * customer each end the rendering early, in that order.
 */
import { COMPANY, collectionRecordOf } from '@/business/customers';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { strict } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { CollectionWorkbench } from '../CollectionWorkbench';
import { CustomerAssetDetails } from '../CustomerAssetDetails';

/** Whoever has signed for the customer with all that they own. */
async function guarantorsOf(custId: string): Promise<{ custId: string }[]> {
  const place = { collectionName: 'contract_accessory_info_res', serviceName: 'contract' };
  const contracts = await strict.getDocuments({ ...place, condition: { custId, customerType: 'person' } });
  const traders = contracts.flatMap(
    ({ content }) => (content.formData.traderList as { trader?: string }[] | undefined) ?? [],
  );
  // A row without a trader adds nothing, because `flatMap` flattens the empty array away. The
  // `Set` keeps one entry for somebody who signed several contracts: A, B, A becomes A, B.
  return [...new Set(traders.flatMap(({ trader }) => trader ?? []))].map((id) => ({ custId: id }));
}

/** What a customer's guarantors own, and what the collectors have worked out; their save stands at the end. */
export default function WorkbenchPage({ location }: ScreenProps) {
  const { id = '' } = location.query;
  const { value, ...lookUp } = useLookUp(id || undefined, async () => {
    const [customer, record, guarantors] = await Promise.all([
      strict.getDocumentByUniqueId({ ...COMPANY, id }),
      collectionRecordOf(id),
      guarantorsOf(id),
    ]);
    return { customer: customer?.content.formData, record: record?.content.formData, guarantors };
  });
  if (!id) return <Nothing>{trStr('请先勾选客户', 'Please tick a customer first')}</Nothing>;
  if (!value) return <Unanswered {...lookUp} />;
  const { customer, record, guarantors } = value;
  // Whether the customer exists is known only after the look-up, so this can't be joined with the
  // check of the id above.
  if (!customer) return <Nothing>{trStr('没有找到该客户', 'There is no such customer')}</Nothing>;
  // Without a collection record the id becomes an empty string, and `CollectionWorkbench` then
  // searches by the customer's id instead.
  const auditFormData = { collectionUniqueId: String(record?.collectionUniqueId ?? ''), Collector: customer.collector };
  return (
    <Page name={englishNameIn(customer, 'custName') ?? customer.custName}>
      {guarantors.length > 0 && (
        <Section title={trStr('担保人资产', 'What the guarantors own')}>
          <CustomerAssetDetails custId={guarantors} />
        </Section>
      )}
      <CollectionWorkbench
        auditFormData={auditFormData}
        id={id}
        custUniqueId={id}
        BPNo={customer.custId}
        CustomerName_CN={customer.custName}
      />
    </Page>
  );
}
