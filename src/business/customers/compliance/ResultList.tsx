import { orderBy } from 'lodash-es';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { SysDocument } from '@/forms/SysDocument';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { type CustomerId, PERSON } from '../records';

interface Props {
  code: string;
  id: CustomerId;
  readonlyPage: boolean;
  /** New results bear it: the list of all results leads on by it. */
  custName?: string;
}

/** The results of one customer, the newest first. */
export const ResultList = ({ code, id, readonlyPage, custName }: Props) => (
  <SubDocumentList
    code={code}
    serviceName="customer"
    condition={{ customerId: id }}
    appendData={{ customerId: id, customerUniqueId: id, ...(custName && { custName }) }}
    afterQuery={(rows) => orderBy(rows, 'content.formData.checkDate', 'desc')}
    readonlyPage={readonlyPage}
  />
);

/** Who may write results; the server says the same. */
const CHECKERS: readonly string[] = ['CA', 'CRO', 'admin'];

/** Those of a person are entered here. */
export function PersonalComplianceResultList({ id }: { id: CustomerId }) {
  const mayEnter = signedInUser().userRole?.some(({ code = '' }) => CHECKERS.includes(code));
  const { value: person, ...lookUp } = useLookUp(id, () => strict.getDocumentByUniqueId({ ...PERSON, id }));
  if (lookUp.isLoading || lookUp.hasFailed) return <Unanswered {...lookUp} />;
  const custName = person?.content.formData.custName;
  return <ResultList key={id} {...{ id, custName }} code="PersonalComplianceResult" readonlyPage={!mayEnter} />;
}

/** What the latest check of a company has found. */
export function CustomerComplianceResultView({ custId }: { custId: CustomerId }) {
  const { value, ...lookUp } = useLookUp(custId, async () => {
    const place = { collectionName: 'customer_compliance_result', serviceName: 'credit' };
    const results = await strict.getDocuments({ ...place, condition: { customerId: custId } });
    return { newest: orderBy(results, 'createdTime', 'desc')[0] };
  });
  if (!value) return <Unanswered {...lookUp} />;
  if (!value.newest) {
    return <Nothing>{trStr('该客户暂时没有合规检查信息！', 'This customer has not been checked yet')}</Nothing>;
  }
  return <SysDocument code="requestComplianceResult" serviceName="credit" id={value.newest.uniqueId} readonlyPage />;
}
