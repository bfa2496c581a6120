import { useRef, useState } from 'react';
import { Foot, Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { message } from '@/core/notices';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import type { QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { MEETING, type WaitingProcess } from '../records';
import { type Refused, Submission } from '../submission';
import { RefusedProjects } from './RefusedProjects';

interface Props {
  /** The meeting stands, with those projects that went through. */
  onHeld: (id: string, refused: readonly Refused[]) => void;
}

/** A new meeting: when it is, who leads it, and the processes that are taken there. */
export function MeetingEditor({ onHeld }: Props) {
  const form = useRef<FormPageHandle>(null);
  const list = useRef<QueryListHandle>(null);
  /** Those of all pages. */
  const chosen = useRef<readonly WaitingProcess[]>([]);
  const [submission] = useState(() => new Submission());
  const [refused, setRefused] = useState<readonly Refused[]>([]);

  const submit = async () => {
    if (!(await form.current?.validateForms())) return;
    if (!chosen.current.length && !submission.through.length) {
      return void message.warning(trStr('请勾选上会流程！', 'Please tick the processes for the meeting!'));
    }
    const missing = await submission.withoutCommittee(chosen.current);
    if (missing.length) {
      const names = missing.map(({ projectName }) => projectName).join(nameSeparator());
      return void message.warning(
        trStr(
          `请确定勾选的流程都选择评审会委员！（${names}）`,
          `Please make sure that all ticked processes have a committee! (${names})`,
        ),
      );
    }
    const failed = await submission.submit(chosen.current);
    setRefused(failed);
    if (!submission.through.length) return;
    if (await form.current?.saveHandler()) {
      message.success(trStr('提交成功！', 'Submitted!'));
      onHeld(form.current?.state.id ?? '', failed);
    }
    // They wait for no meeting any more; what is ticked besides stays.
    else await list.current?.onQuery({ pageFlag: true });
  };

  return (
    <Page
      name={trStr('新建评审会议', 'New review meeting')}
      foot={<Foot actions={[{ text: trStr('提交', 'Submit'), kind: 'main', onClick: submit }]} />}
    >
      <RefusedProjects refused={refused} />
      <SysDocument
        ref={form as never}
        code="meetingManagement"
        serviceName={MEETING.serviceName}
        wrapContent={(content) => ({
          ...content,
          formData: { ...content.formData, willProjects: submission.through },
        })}
        hideButtons
      />
      <Section title={trStr('上会流程', 'Processes for the meeting')}>
        <QueryList
          ref={list}
          queryCode="meetingProcessQuery"
          serviceName={MEETING.serviceName}
          isQueryListPopup
          isToChooseFrom
          noAddButton
          noRemoveButton
          hideOperationColumn
          onSelectChange={(rows) => {
            chosen.current = rows as unknown as WaitingProcess[];
          }}
        />
      </Section>
    </Page>
  );
}
