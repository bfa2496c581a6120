import { BusyButton } from '@/components/BusyButton';
import { LoadingRows } from '@/components/LoadingRows';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { Checklist } from '@/files/checklists/Checklist';
import { missingFile } from '@/files/checklists/checklist';
import type { UnitPlace } from '../../records';
import styles from '../unit.module.css';
import { useUnit } from '../useUnit';

interface Props {
  place: UnitPlace;
  /** Parameter type of the documents' tree. */
  code: string;
  link?: 'relateUniqueId' | 'projectUniqueId';
  /** Key of the process context that names the record. */
  record: string;
  /** Said while there is no record yet. */
  missing: readonly [chinese: string, english: string];
}

/** A step that is complete once every required document of a record has a file. */
export function ChecklistUnit({ place, code, link, record, missing }: Props) {
  const { context, isReadonly, complete, reopen } = useUnit(place);
  if (context.hasFailed) return <ReadFailure retry={context.retry} />;
  if (!context.value) return <LoadingRows />;
  const owner = context.value[record];
  if (!owner) return <Nothing>{trStr(...missing)}</Nothing>;

  const { processDefinitionId: procDefId, actDefId: actiDefId } = place.taskGuideData;
  const list = { code, link, owner: String(owner), procDefId, actiDefId };
  const finish = async () => {
    const lacking = await missingFile(list);
    if (lacking) {
      message.error(lacking);
      await reopen();
      return;
    }
    await complete();
    message.success(trStr('业务单元完成！', 'This step is complete!'));
  };
  return (
    <>
      <Checklist {...list} isReadonly={isReadonly} />
      {!isReadonly && (
        <div className={styles.complete}>
          <BusyButton onClick={finish}>{trStr('完成此步骤', 'Complete this step')}</BusyButton>
        </div>
      )}
    </>
  );
}
