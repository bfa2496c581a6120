/*
 * Opens the finance form of one released customer, whose id comes from the address. The customer's
 * record is looked up first, since the form is drawn only for a customer that was found and its
 * name heads the page. The form's buttons then lead to two actions here: one has the server
 * synchronise and reads the form anew, the other releases the form's document through
 * `releaseChildren`. Both reach the form through the same ref.
 */
import { useRef, useState } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { strict } from '@/core/documents';
import { askToDiscard, message } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { dispatch } from '@/core/store';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { SysDocument } from '@/forms/SysDocument';
import { COMPANY, displayName } from '../../records';
import { releaseChildren } from '../../releasing';
import '../models/synchronization';

/** What the finance system knows of a customer. It is released with the customer's record. */
export default function FinanceInfoPage({ location: { query } }: ScreenProps) {
  const { id = '' } = query;
  const form = useRef<FormPageHandle>(null);
  // Part of the form's key: counting up from 0 to 1 turns "id 0" into "id 1", so React discards
  // the form and mounts a new one.
  const [reading, setReading] = useState(0);
  // Without an id the key is undefined. The document is wrapped in an object, so an answer without
  // a customer is still a value and ends in the notice below.
  const { value, isLoading, hasFailed, failure, retry } = useLookUp(id || undefined, async () => ({
    customer: await strict.getReleasedDocumentByUniqueId({ ...COMPANY, id }),
  }));
  if (hasFailed) return <ReadFailure failure={failure} retry={retry} />;
  if (isLoading) return <LoadingRows />;
  const customer = value?.customer?.content.formData;
  if (!customer) return <Nothing>{trStr('没有该客户，或尚未发布', 'There is no such released customer')}</Nothing>;

  const synchronise = async () => {
    // What comes takes the place of the form's data.
    if (form.current?.isUnsaved && !(await askToDiscard())) return;
    // The model catches a failed request and logs it, so a failure arrives here as a reply without
    // a flag and ends in the last branch, not as an exception.
    const reply = await dispatch({ type: 'synchronization/onUpdate', payload: { customerId: id } });
    const flag = reply?.content?.flag;
    if (flag === 'true') {
      message.success(trStr('同步成功！', 'Synchronised'));
      // Only new data makes the form mount again; with any other answer the form stays as it is.
      setReading((before) => before + 1);
    } else if (flag) message.warning(trStr('没有同步数据！', 'There is nothing new'));
    else message.error(trStr('同步失败！', 'The synchronisation failed'));
  };

  const release = async () => {
    // Only an answer of exactly `false` withholds the message; a release that throws doesn't reach
    // it either.
    if ((await form.current?.release()) !== false) message.success(trStr('发布成功', 'Released'));
  };

  return (
    <SysDocument
      key={`${id} ${reading}`}
      ref={form}
      code="financeInfo"
      serviceName="customer"
      condition={{ customerId: id }}
      appendData={{ customerId: id, customerUniqueId: id }}
      releaseAs={() => releaseChildren(id, ['financeInfo'])}
      buttonOnClick={{ release, releaseWithVersionTable: release, onSynchronization: synchronise }}
      frame={({ head, form }) => (
        <Page
          {...head}
          name={displayName(customer)}
          actions={[{ text: trStr('返回', 'Back'), onClick: () => leaveFor('/financeList') }]}
        >
          {form}
        </Page>
      )}
    />
  );
}
