/*
 * Shows the trade relations of one company in two tabs over the same list, `supplierCustomer`. The
 * key of a tab is the part that the company itself plays in the rows, and the field names are
 * built from it, so the keys can't be renamed freely. Switching changes the list's React key,
 * which mounts it anew.
 */
import { useState } from 'react';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import { SubDocumentList } from '@/lists/SubDocumentList';
import type { CustomerId } from './records';

interface Props {
  id: CustomerId;
  name: string;
  readonlyPage: boolean;
}

/** Who sells to a company, and to whom it sells. */
export function SupplierCustomerListPage({ id, name, readonlyPage }: Props) {
  /** What the company itself is in the rows on show. */
  const [side, setSide] = useState('customer');
  // Under the suppliers tab this is { customerId: id }, and the column `customerName` is left out.
  const own = { [`${side}Id`]: id };
  return (
    <>
      <PageTabs
        isInBody
        tabs={[
          { key: 'customer', text: trStr('供应商', 'Suppliers') },
          { key: 'supplier', text: trStr('客户', 'Customers') },
        ]}
        open={side}
        onOpen={setSide}
      />
      <Section>
        <SubDocumentList
          key={side}
          code="supplierCustomer"
          serviceName="customer"
          condition={own}
          appendData={{ ...own, [`${side}Name`]: name }}
          wrapColumns={(columns) => columns.filter(({ key }) => key !== `${side}Name`)}
          readonlyPage={readonlyPage}
        />
      </Section>
    </>
  );
}
