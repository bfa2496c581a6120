import { Segmented } from 'antd';
import { useRef, useState } from 'react';
import { Foot } from '@/components/Page';
import { Section } from '@/components/Section';
import { WrongFields } from '@/components/WrongFields';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import { taskGuide } from '../guide';
import type { UnitPlace } from '../records';
import { useKeeper } from '../workspace/keepers';
import { OpinionForm, type OpinionFormHandle } from './OpinionForm';
import styles from './opinions.module.css';
import { OpinionList, Remarks, type SourceName, sources } from './said';

interface Props extends UnitPlace {
  readonlyPage?: boolean;
  /** The checks and the save of the page that holds the opinion under its own form. */
  validateForms?: () => unknown;
  saveHandler?: () => unknown;
  /** False: the page isn't complete yet, so saving opens its unit again. */
  isComplete?: boolean;
  /** The opinion stays in its form. */
  notSaveAgree?: boolean | 0;
}

const OWN = ['岗位意见', 'Opinion'] as const;
const NAMES = Object.keys(sources) as SourceName[];

/** The opinion of a station: the form, and what others have said before. Saving it completes the unit. */
export default function OpinionUnit(props: Props) {
  const { taskGuideData: work, taskGuideContextId, notSaveAgree } = props;
  const isReadonly = props.readonlyPage ?? taskGuide.isTaskGuideReadOnlyPage({ props });
  const isPhone = usePhone();
  const [tab, setTab] = useState<'own' | SourceName>('own');
  const form = useRef<OpinionFormHandle>(null);
  /** The form is stored, but the engine may not know of it yet. */
  const isHalfSaved = useRef(false);

  const save = async (): Promise<boolean> => {
    const { validateForms, saveHandler, isComplete = true } = props;
    if (validateForms && !(await validateForms())) return false;
    if (saveHandler && (await saveHandler()) !== true) return false;
    isHalfSaved.current = true;
    // Beside its step it goes with an operation, which may still be refused: "saved" would belie that.
    const isStored = Boolean(await form.current?.save({ isQuiet: isBeside }));
    if (isStored) await (isComplete ? taskGuide.completeBusinessUnit : taskGuide.startBusinessUnit)({ props });
    isHalfSaved.current = false;
    return isStored;
  };
  const isUnsaved = () => isHalfSaved.current || Boolean(form.current?.isUnsaved());
  const isFilled = () => Boolean(form.current?.isFilled());
  const validate = async () => Boolean(await form.current?.validate());
  const [wrong, setWrong] = useState(0);
  const { isBeside } = useKeeper({ isUnsaved, isFilled, save, validate }, wrong);

  const own = (
    <OpinionForm
      ref={form}
      work={work}
      contextId={taskGuideContextId}
      isReadonly={isReadonly}
      isUnrecorded={Boolean(notSaveAgree)}
      onWrongFields={setWrong}
    />
  );
  // At a desk the operations of the task stand right below, and one of them submits it.
  const text = isPhone ? trStr('提交', 'Submit') : trStr('保存', 'Save');
  const foot = !isReadonly && !isBeside && (
    <Foot actions={[{ text, kind: 'main', onClick: save }]}>
      <WrongFields count={wrong} onClick={() => void validate()} />
    </Foot>
  );

  if (!isPhone) {
    return (
      <>
        <Section title={trStr(...OWN)}>{own}</Section>
        {NAMES.map((source) => {
          const title = trStr(...sources[source].title);
          return (
            <Remarks
              key={source}
              source={source}
              work={work}
              around={(remarks) => <Section title={title}>{remarks}</Section>}
            />
          );
        })}
        {foot}
      </>
    );
  }
  const tabs = [['own', OWN] as const, ...NAMES.map((name) => [name, sources[name].title] as const)];
  return (
    <>
      <div className={styles.tabs}>
        <Segmented
          block
          value={tab}
          onChange={setTab}
          options={tabs.map(([value, title]) => ({ value, label: trStr(title[0], title[1]) }))}
        />
      </div>
      {/* What was typed stays while the others are read. */}
      <div className={tab === 'own' ? undefined : styles.hidden}>{own}</div>
      {tab === 'former' && <OpinionList {...props} />}
      {(tab === 'returned' || tab === 'asked') && <Remarks source={tab} work={work} />}
      {tab === 'own' && foot}
    </>
  );
}
