/*
 * Shows a buyback form for the one lease named in the address. The lease and then its quotation
 * are read first, because the form begins with the name of the thing and of the lessee. Saving
 * goes through a question, and only its confirmation calls the form's save handler.
 */
import { useRef } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { released, strict } from '@/core/documents';
import { ask } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { leaveFor } from '@/core/unsaved';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { SysDocument } from '@/forms/SysDocument';
import { LEASE, type LeasedThing, type LesseeQuotation, QUOTATION } from '../records';

const LEASES = '/business/Manufacturer/Lease';

/** Records that a manufacturer buys back what one of its lessees doesn't pay for. */
export default function ManufacturerBuybackPage({ location: { query } }: ScreenProps) {
  const { leaseUniqueId } = query;
  const form = useRef<FormPageHandle>(null);
  // Stands above the early returns because React needs its hooks called in the same order on each
  // render; the missing id is dealt with just below.
  const { value: thing, ...lookUp } = useLookUp(leaseUniqueId, () => readThing(leaseUniqueId ?? ''));
  // Without its lease nobody knows whose buyback it is.
  if (!leaseUniqueId) return <Nothing>{trStr('请从厂商租赁物中选择', 'Please choose a leased thing first')}</Nothing>;
  if (!thing) return <Unanswered {...lookUp} />;
  const link = { leaseUniqueId };
  const save = () =>
    ask({
      title: trStr('是否确认回购', 'Record the buyback?'),
      content: '',
      okText: trStr('是', 'Yes'),
      okButtonProps: { danger: true },
      cancelText: trStr('否', 'No'),
      // The ref is read on confirmation, not when the question opens, so the form mounted at that
      // moment is saved.
      onOk: () => form.current?.saveHandler(),
    });
  // The key mounts a new form when the lease changes, so entries for one lease aren't carried over
  // to another.
  return (
    <SysDocument
      key={leaseUniqueId}
      ref={form as never}
      code="manufacturerBuyback"
      serviceName="manufacturer"
      condition={link}
      initFormData={thing}
      appendData={{ ...link, leaseCommitId: query.leaseCommitId }}
      hasHead
      offered={{ save, onReturn: () => leaveFor(LEASES) }}
    />
  );
}

/** Whose it is, and what. */
async function readThing(id: string) {
  const lease = await strict.getDocumentByUniqueId({ ...released(LEASE), id });
  const { leasesName, projectQuotationUniqueId = '' } = (lease?.content.formData ?? {}) as LeasedThing;
  // Can't run alongside the first read: the id of the quotation comes from the lease.
  const quotation = await strict.getDocumentByUniqueId({ ...released(QUOTATION), id: projectQuotationUniqueId });
  // If a read finds nothing, the names are undefined but an object is still returned, so the page
  // doesn't take it for a lookup without an answer.
  return { leasesName, custName: (quotation?.content.formData as LesseeQuotation | undefined)?.custName };
}
