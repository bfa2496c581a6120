import SysDocument from '@/forms/SysDocument';

const KIND = { flag: 'GBS' };

/** From which account the firm pays by its shared service centre. */
export default function GbsPaymentPage() {
  return <SysDocument code="VorbPaymentGBS" serviceName="credit" condition={KIND} appendData={KIND} hasHead />;
}
