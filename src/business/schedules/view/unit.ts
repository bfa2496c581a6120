/** A step is done when its schedule is there. */
import { strict, whereForm } from '@/core/documents';
import { message } from '@/core/notices';
import { taskGuide } from '@/core/taskGuide';
import { trStr } from '@/core/utilsI18n';
import type { TaskGuideProps } from '@/engine/contract';

export interface UnitProps extends TaskGuideProps {
  /** The step's unit is done when there is a schedule, and reopened when there is none. */
  decidesUnit?: boolean;
  /** The office document that belongs to the contract; one that existed before the system must have been saved. */
  pageofficeCode?: string;
  isStockContract?: boolean;
}

export async function markUnit(props: UnitProps, isMade: boolean): Promise<void> {
  const page = { props };
  const guide = taskGuide();
  if (!props.decidesUnit || !guide.inTaskGuideWorkSpace(page)) return;
  if (!isMade) {
    await guide.startBusinessUnit(page);
    return;
  }
  if (props.isStockContract && props.pageofficeCode && !(await hasDocument(props, props.pageofficeCode))) {
    message.warning(trStr('请保存此合同的相关pageoffice！', 'Please save the document of this contract first!'));
    return;
  }
  await guide.completeBusinessUnit(page);
}

async function hasDocument(props: UnitProps, templateSign: string): Promise<boolean> {
  const page = { props };
  const flowId = taskGuide().getProcInstId(page);
  const workItemId = taskGuide().getWorkItemId(page);
  const payLoad = {
    serviceName: 'archive',
    collectionName: 'pageoffice_file',
    searchFactors: whereForm({ flowId, workItemId, templateSign }),
  };
  return (await strict.getDocumentsByCondition({ payLoad })).length > 0;
}
