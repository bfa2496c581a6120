import { strictRequest } from '@/core/request';
import { type Customer, type CustomerId, isStopped, type PartyKind, stoppedByGrade } from './records';

interface Notice {
  custId: CustomerId;
  relationshipProhibitedReason?: string;
  custType: PartyKind;
  schemaCode: 'custBasicInfo';
}

/** Mails the notice that the firm does no more business with a customer. */
export const prohibitedSendMailSendMail = ({ dataSource }: { dataSource: Notice }): Promise<unknown> =>
  strictRequest('/api/contract/prohibitedSendMailSendMail', {
    method: 'POST',
    body: dataSource,
    quiet: true,
  });

/**
 * Sends the notice when the relationship has been stopped between two stored states. The customer is stored already, so a
 * notice that fails takes nothing back.
 */
export function tellIfStopped(kind: PartyKind, custId: CustomerId, before: Customer | undefined, now: Customer): void {
  if (!isStopped(now) || (before && isStopped(before))) return;
  const { relationshipProhibitedReason } = now;
  const dataSource = { custId, relationshipProhibitedReason, custType: kind, schemaCode: 'custBasicInfo' } as const;
  prohibitedSendMailSendMail({ dataSource }).catch((error: unknown) => console.error(error));
}

/** Of a customer whose grade stops the relationship: what changes in its record, and whom it is told. */
export const updateProhibitedRelationship = (id: CustomerId, before: Customer, grade: unknown) => {
  const stop = stoppedByGrade(grade, before);
  return { stop, tell: async () => stop && tellIfStopped('BP', id, before, { ...before, ...stop }) };
};
