import { Unanswered, useLookUp } from '@/components/lookUp';
import { PhoneScreen } from '@/components/PhoneScreen';
import { usePhone } from '@/core/device';
import { strict } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { isPartner } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { type Asked, Statement } from '../view/Statement';

/** Partners see no other customer than their own, so that they needn't search for it. */
async function ownCustomer(): Promise<Asked> {
  if (!isPartner()) return {};
  const [own] = await strict.getReleasedDocuments({ serviceName: 'customer', collectionName: 'customer_basic_info' });
  const { custId, custName } = own?.content.formData ?? {};
  return { custCode: String(custId ?? ''), custName: String(custName ?? '') };
}

/** Statements of account: of any customer for the staff, of the own one for partners. Others name the customer, or a contract. */
export default function StatementsScreen({ location: { query } }: ScreenProps) {
  const { custCode, contractCode: singleFactorProtocolCode } = query;
  const wanted = custCode ?? singleFactorProtocolCode;
  const isPhone = usePhone();
  const asked = useLookUp(wanted ?? '', async () => (wanted ? { custCode, singleFactorProtocolCode } : ownCustomer()));
  if (!asked.value) return <Unanswered {...asked} />;
  if (!isPhone) return <Statement key={wanted} list="statementOfAccountWaive" of={wanted} {...asked.value} />;
  return (
    <PhoneScreen title={trStr('对账单', 'Statement')}>
      <Statement key={wanted} list="statementOfAccountQueryApp" isNarrow {...asked.value} />
    </PhoneScreen>
  );
}
