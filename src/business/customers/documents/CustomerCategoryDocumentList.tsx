import type { ReactNode } from 'react';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { Checklist } from '@/files/checklists/Checklist';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import type { CustomerId } from '../records';

interface Props extends Partial<UnitPlace> {
  custId?: CustomerId;
  /** Parameter type of the documents' tree. */
  categoryParamCode?: string;
  custFileReadOnly?: boolean;
}

/** What the firm keeps of a customer in its files, by category, whatever the customer applies for. */
export default function CustomerCategoryDocumentList(props: Props): ReactNode {
  const { custId, categoryParamCode = 'documentListCategoryCust', custFileReadOnly = false } = props;
  if (!custId) return <Nothing>{trStr('请先维护客户信息', 'Please enter the customer first')}</Nothing>;
  const page = { props };
  return (
    <Checklist
      code={categoryParamCode}
      owner={custId}
      procDefId={taskGuide.getProcDefId(page)}
      actiDefId={taskGuide.getActiDefId(page)}
      context={page}
      isReadonly={custFileReadOnly}
    />
  );
}
