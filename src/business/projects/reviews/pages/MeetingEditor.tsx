/*
 * Creates a review meeting at one press: the form is validated, the ticked processes are checked
 * for committees, the meeting is stored with them, and then they are submitted one by one. The
 * order matters, because a process can't go on before a meeting names it. The form and the list
 * are reached through refs, and the processes get into the stored document by way of wrapContent.
 * When some are refused, the meeting is stored again with those that went through, and the caller
 * is told once at least one has.
 */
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
  // One instance lasts as long as the editor, so that a second press still knows which processes
  // went through and doesn't submit them again.
  const [submission] = useState(() => new Submission());
  /** What the meeting is stored with. */
  const taken = useRef<readonly WaitingProcess[]>([]);
  const [refused, setRefused] = useState<readonly Refused[]>([]);

  const submit = async () => {
    if (!(await form.current?.validateForms())) return;
    // Nothing ticked is fine once something has gone through: a press then only stores the meeting
    // with those processes and finishes.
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
    // Nothing goes on without a meeting: if the connection is cut in between, it can be taken further from there.
    if (!(await hold(submission.with(chosen.current)))) return;
    // Processes that went through at an earlier press are skipped inside, so the refusals are
    // those of this press alone.
    const failed = await submission.submit(chosen.current);
    setRefused(failed);
    const { through } = submission;
    // With nothing through, the editor stays open under the list of refusals, and the next press
    // starts again from the same form.
    if (!through.length) return;
    // The first save named all that were to go. If three were ticked and one is refused, this
    // second save leaves two; without refusals the first save already holds the right ones.
    if (failed.length && !(await hold(through))) {
      // They wait for no meeting any more; what is ticked besides stays.
      return void (await list.current?.onQuery({ pageFlag: true }));
    }
    message.success(trStr('提交成功！', 'Submitted!'));
    onHeld(form.current?.state.id ?? '', failed);
  };

  // Sets the ref before saving, since wrapContent reads the processes from it; a state would only
  // arrive with the next render. The result is falsy when nothing was saved, and submit stops
  // there.
  const hold = (processes: readonly WaitingProcess[]) => {
    taken.current = processes;
    return form.current?.saveHandler({ isQuiet: true });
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
          formData: { ...content.formData, willProjects: taken.current },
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
          wrapColumns={(columns) =>
            columns.map((column) =>
              column.key === 'flowName' ? { ...column, render: (_, row) => trStr(String(row.flowName)) } : column,
            )
          }
          onSelectChange={(rows) => {
            chosen.current = rows as unknown as WaitingProcess[];
          }}
        />
      </Section>
    </Page>
  );
}
