/*
 * Opens the form of one collection record. An id in the address leads straight to the stored
 * record. Without an id, the page first shows a customer field; the row picked there goes through
 * aboutCustomer, and the result becomes the first values of a new record.
 */
import { useState } from 'react';
import { Field, Fields } from '@/components/Fields';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { SelectBox } from '@/components/SelectBox';
import { usePhone } from '@/core/device';
import type { FormValues } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import { pickDocuments } from '@/lists/pickDocuments';
import { aboutCustomer } from '../recording';

/** A record of its own: the one that the address names, or a new one of a customer who is chosen first. */
export default function RecordFormPage({ location }: ScreenProps) {
  const { id } = location.query;
  const [about, setAbout] = useState<FormValues>();
  // Its bar has the name.
  const isPhone = usePhone();
  const choose = async () => {
    // A picker that yields nothing is read as an empty list, so customer is undefined, the state
    // stays unset and the customer field remains on screen.
    const [customer] = (await pickDocuments({ list: 'collectionDetailQuery', single: true })) ?? [];
    if (customer) setAbout(aboutCustomer(customer));
  };
  // For a new record this holds until setAbout has run; the form then mounts with its first values
  // already there.
  if (!id && !about) {
    return (
      <Page name={isPhone ? undefined : trStr('催收记录', 'Contact with a customer')}>
        <Section>
          <Fields>
            <Field label={trStr('客户', 'Customer')}>
              <SelectBox text="" onOpen={() => void choose()} />
            </Field>
          </Fields>
        </Section>
      </Page>
    );
  }
  return <SysDocument code="collectionDetailEdit" serviceName="archive" id={id} initFormData={about} hasHead />;
}
