/*
 * Shows one contract in the form of its template, saves it and lets the user go back to an earlier
 * version. The contract is looked up by the id in the address and then lives in the state of
 * `Contract`. Saving runs from the button through the form's handle to `onModify`, which writes
 * the data and takes over what the server stored. Choosing a version replaces the contract on the
 * screen but writes nothing until the next save.
 */
import { useRef, useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Foot, Page } from '@/components/Page';
import { RecordCard, RecordCards } from '@/components/RecordCard';
import { StateMark } from '@/components/StateMark';
import { openDialog } from '@/core/dialogs';
import { freshKey } from '@/core/ids';
import { askToDiscard } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { dispatch } from '@/core/store';
import { leaveFor } from '@/core/unsaved';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import '../models/contract';
import type { ContractRecord } from '../records';

/** One contract, filled in by the form of its template. */
export default function ContractRecordPage({ location }: ScreenProps) {
  const { id = '' } = location.query;
  const { value, ...lookUp } = useLookUp(id, () => dispatch({ type: 'contract/getContract', id }));
  // `stored` is just the first value of the state in `Contract`. The key makes another contract
  // start afresh, where otherwise the one before would stay on the screen.
  return value ? <Contract key={value.id} stored={value} /> : <Unanswered {...lookUp} />;
}

function Contract({ stored }: { stored: ContractRecord }) {
  // Gives access to the form from outside: whether it holds unsaved input, and the handler that
  // the save button calls.
  const form = useRef<FormPageHandle>(null);
  const [contract, setContract] = useState(stored);
  const [isEarlier, tellEarlier] = useState(false);
  /** Each version that is chosen gets a form of its own. A save leaves the form as it is: the user may be typing on. */
  const [choice, noteChoice] = useState('');
  const { id, content } = contract;
  const { schema } = content;

  // Called by the form with its data. The rest of the record comes from `contract`, so after a
  // choice of version the save carries the other contents of that version along.
  const store = async (formData: ContractRecord['content']['formData']) => {
    const contractRequest = { ...contract, content: { ...content, formData } };
    setContract(await dispatch({ type: 'contract/updateContract', id, contractRequest }));
    // Reached when the save succeeded; after a failure the mark of an earlier version stays.
    tellEarlier(false);
  };
  const choose = async () => {
    // The chosen version will replace the form and all that was typed into it, so the user is
    // asked first.
    if (form.current?.isUnsaved && !(await askToDiscard())) return;
    const commits = await dispatch({ type: 'contract/getContractCommits', id });
    const commitId = await openDialog<string>((close) => <Versions commits={commits} close={close} />);
    // The dialog was closed without a choice.
    if (!commitId) return;
    // `rollbackContract` calls this once it has found the version; if there is none, the page
    // stays as it is.
    const callback = (earlier: ContractRecord) => {
      setContract(earlier);
      // A new key makes the form mount again and take its data from the chosen version. It is
      // fresh each time, so choosing the same version twice also resets the form.
      noteChoice(freshKey());
      // The last entry counts as the current version. Of `c1`, `c2` and `c3`, choosing `c1` sets
      // the mark and choosing `c3` doesn't.
      tellEarlier(commitId !== commits.at(-1)?.commitId);
    };
    await dispatch({ type: 'contract/rollbackContract', id, commitId, callback });
  };
  return (
    <Page
      name={englishIfKnown(content.name || id)}
      state={
        isEarlier && <StateMark kind="waiting">{trStr('早期版本，保存后生效', 'Earlier version, not saved')}</StateMark>
      }
      facts={[[trStr('修改时间', 'Changed'), contract.alteredTime]]}
      foot={
        <Foot
          actions={[
            { text: trStr('返回', 'Back'), onClick: () => leaveFor('/Contract/records') },
            { text: trStr('历史版本', 'Versions'), onClick: choose },
            { text: trStr('保存', 'Save'), kind: 'main', onClick: () => form.current?.saveHandler() },
          ]}
        />
      }
    >
      <SysDocument
        key={choice}
        ref={form as never}
        getSchema={() => schema}
        id={id}
        initData={() => ({ id, uniqueId: id, content: { formData: content.formData } })}
        onModify={(_, { formData }) => store(formData)}
        hideButtons
      />
    </Page>
  );
}

/**
 * Shows the versions from the last entry to the first, numbered from the other end. Of three, `at`
 * 0 is version 3 and marked as current, and `at` 2 is version 1. A tap closes the dialog with the
 * `commitId`, cancelling closes it with nothing.
 */
function Versions({ commits, close }: { commits: readonly ContractRecord[]; close: (commitId?: string) => void }) {
  return (
    <Dialog size="small" open title={trStr('历史版本', 'Versions')} onCancel={() => close()} footer={null}>
      <RecordCards>
        {commits.toReversed().map(({ commitId, alteredTime }, at) => (
          <RecordCard
            key={commitId}
            name={alteredTime}
            state={at === 0 && <StateMark kind="good">{trStr('当前', 'Current')}</StateMark>}
            lines={[{ text: trStr(`第 ${commits.length - at} 版`, `Version ${commits.length - at}`) }]}
            onTap={() => close(commitId)}
          />
        ))}
      </RecordCards>
    </Dialog>
  );
}
