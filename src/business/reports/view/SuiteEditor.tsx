/** One suite, of a customer or a template: its header form, its sheets, and what can be done with it. */
import { ExportOutlined, RollbackOutlined } from '@ant-design/icons';
import { memo, type ReactNode, type Ref, useRef, useState } from 'react';
import type { Action } from '@/components/Actions';
import { Foot, Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { StateMark } from '@/components/StateMark';
import { strict } from '@/core/documents';
import { ask, askToDiscard, message } from '@/core/notices';
import { isInDoubt, isOutdated } from '@/core/request';
import { englishIfKnown, trSaveSuccess, trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { versionLabel } from '@/lists/versionColumns';
import type { SheetPane } from '../panes';
import { releaseSuite, type SuitePlace, saveSuite } from '../saving';
import { withReaders } from '../sheets/following';
import { figuresOfBoth } from '../simultaneous';
import type { Suite, SuiteHeader } from '../suites';
import { unitText } from '../units';
import { SuiteSheets } from './SuiteSheets';

export interface Draft {
  header: SuiteHeader;
  panes: SheetPane[];
}

interface Props {
  place: SuitePlace;
  /** The suite as it is stored; a new one has none. */
  stored?: Suite;
  /** What is shown of it, or what a new one begins with. */
  start: Draft;
  templateId?: string;
  isTemplate?: boolean;
  /** Nothing can be changed, not even in a new version. */
  isClosed?: boolean;
  isShown?: (pane: SheetPane) => boolean;
  /** What else follows from a change of the header. */
  follow?: (draft: Draft, changed: SuiteHeader) => Draft;
  /** Says why the suite can't be stored, or nothing. With `lost`, a suite with that header may be this one. */
  objection?: (draft: Draft, id?: string, lost?: SuiteHeader) => Promise<string | undefined> | string | undefined;
  /** Gives the sheets to release, or says why they can't be; `panes` are then shown in their place. */
  checkRelease?: (draft: Draft) => Promise<{ panes: SheetPane[]; objection?: string }>;
  /** As it is stored. */
  kept?: (draft: Draft) => Draft;
  onStored?: (suite: Suite) => void;
  onExport?: (draft: Draft) => unknown;
  onBack?: () => void;
  /** For what is no single report: without a header form, under this name. */
  title?: string;
}

export function SuiteEditor(props: Props): ReactNode {
  const { place, isTemplate, isClosed, isShown, templateId } = props;
  const [stored, setStored] = useState(props.stored);
  const [draft, setDraft] = useState(props.start);
  const [isOpen, setOpen] = useState(!isClosed && props.stored?.status !== 'RELEASE');
  const [isUnsaved, showUnsaved] = useState(false);
  /** The page is drawn a moment after it was stored; who leaves at once isn't asked about what is safe. */
  const holdsUnsaved = useRef(isUnsaved);
  const setUnsaved = (holds: boolean) => {
    holdsUnsaved.current = holds;
    showUnsaved(holds);
  };
  const form = useRef<FormPageHandle>(null);
  const once = useRef({});
  /** The header of a new suite whose creation got no answer: it may have been stored. */
  const lost = useRef<SuiteHeader>(undefined);
  /** What handlers find when they run: a form may tell of a change before the next drawing. */
  const newest = useRef(draft);
  const show = ({ header, panes }: Draft) => {
    newest.current = { header, panes: withReaders(newest.current.panes, panes) };
    setDraft(newest.current);
  };
  const change = (next: Draft) => {
    show(next);
    setUnsaved(true);
  };

  const changeHeader = (before: SuiteHeader, changed: SuiteHeader) => {
    const next = { ...newest.current, header: { ...newest.current.header, ...before, ...changed } };
    change(props.follow?.(next, changed) ?? next);
  };

  /** Whether the suite can be stored; if not, the user was told why. */
  const isStorable = async (): Promise<boolean> => {
    if (!(await form.current?.validateForms())) return false;
    const objection = await props.objection?.(newest.current, stored?.id, stored ? undefined : lost.current);
    if (objection) message.error(objection);
    return !objection;
  };
  const contentOf = (given: Draft): Suite['content'] => {
    const { header, panes } = props.kept?.(given) ?? given;
    return { ...stored?.content, formData: header, panes, ...(templateId && { templateId }) };
  };
  const take = (suite: Suite, sent: Draft) => {
    setStored(suite);
    props.onStored?.(suite);
    // What was typed while the answer was on its way is still to be saved.
    if (newest.current === sent) setUnsaved(false);
  };

  /**
   * What somebody else has stored since stays when it can be put together with this page. Otherwise it is written over,
   * but only when the user agrees; nothing is written if not.
   */
  const write = async (how: typeof saveSuite): Promise<boolean> => {
    const sent = newest.current;
    const content = contentOf(sent);
    const order = { place, content, once: once.current, onStep: setStored };
    try {
      take(await how({ ...order, stored }), sent);
      return true;
    } catch (error) {
      if (!stored && isInDoubt(once.current)) lost.current = sent.header;
      if (!stored || !isOutdated(error)) throw error;
    }
    const { collectionName, serviceName } = place;
    const theirs = await strict.getDocumentById<Suite>({ collectionName, serviceName, id: stored.id });
    // What was typed while the answer was on its way is no part of the content.
    const both = theirs && newest.current === sent && figuresOfBoth(stored.content, content, theirs.content);
    if (both) {
      change({ ...sent, panes: both.panes ?? [] });
      setStored(theirs);
      if (how === releaseSuite) {
        // Nobody has checked these figures together.
        message.warning(
          trStr(
            '他人已修改该财报，其数据已并入本页。请核对后再次发布。',
            'Somebody else has changed this report. Their figures are on this page now: check them and release again.',
          ),
        );
        return false;
      }
      const joined = newest.current;
      take(await how({ ...order, content: both, stored: theirs }), joined);
      return true;
    }
    const isAgreed = await ask({
      title: trStr('他人已修改该财报', 'Somebody else has changed this report'),
      content: trStr(
        '继续保存将以您的内容覆盖他人的修改。',
        'If you save all the same, your content takes the place of theirs.',
      ),
      okText: trStr('覆盖保存', 'Save mine'),
      okButtonProps: { danger: true },
      cancelText: trStr('暂不保存', 'Do not save yet'),
      autoFocusButton: 'cancel',
    });
    if (isAgreed) take(await how({ ...order, stored: theirs ?? stored }), sent);
    return isAgreed;
  };

  const save = async () => {
    if ((await isStorable()) && (await write(saveSuite))) message.success(trSaveSuccess());
  };
  const release = async () => {
    if (!(await isStorable())) return;
    const checks = await props.checkRelease?.(newest.current);
    if (checks) show({ ...newest.current, panes: checks.panes });
    if (checks?.objection) {
      message.error(checks.objection);
      return;
    }
    if (!(await write(releaseSuite))) return;
    setOpen(false);
    message.success(trStr('发布成功', 'Released'));
  };
  const goBack = async () => {
    if (!holdsUnsaved.current || (await askToDiscard())) props.onBack?.();
  };

  const isReleased = stored?.status === 'RELEASE';
  /** What is changed of a released suite belongs to its next version already. */
  const version = isReleased && isOpen ? { status: 'MODIFIED', version: (stored.version ?? 0) + 1 } : stored;
  const actions: Action[] = [
    ...(props.onBack ? [{ text: trStr('返回', 'Back'), icon: <RollbackOutlined />, onClick: goBack }] : []),
    ...(props.onExport
      ? [
          {
            text: trStr('导出', 'Export'),
            icon: <ExportOutlined />,
            onClick: () => props.onExport?.(newest.current),
          },
        ]
      : []),
    ...(isOpen
      ? [
          { text: trStr('保存', 'Save'), onClick: save },
          {
            text: isReleased ? trStr('发布新版本', 'Release version') : trStr('发布', 'Release'),
            kind: 'main' as const,
            onClick: release,
          },
        ]
      : []),
    ...(isClosed || isOpen
      ? []
      : [
          {
            text: trStr('创建新版本', 'New version'),
            kind: 'main' as const,
            onClick: () => {
              show(props.follow?.(newest.current, {}) ?? newest.current);
              setOpen(true);
            },
          },
        ]),
  ];

  return (
    <Page
      name={props.title ?? (englishIfKnown(draft.header.name ?? '') || trStr('新财报', 'New report'))}
      state={
        stored && (
          <StateMark kind={version?.status === 'RELEASE' ? 'good' : 'waiting'}>
            {version?.status === 'RELEASE' ? trStr('已发布', 'Released') : trStr('未发布', 'Not released')}
          </StateMark>
        )
      }
      beside={props.title ? unitText(draft.header.unit) : version && version.status !== 'NEW' && versionLabel(version)}
      foot={<Foot actions={actions} />}
    >
      {isUnsaved && <i hidden data-unsaved="" />}
      {!props.title && (
        <Section>
          <HeaderForm
            key={String(isOpen)}
            ref={form}
            place={place}
            header={draft.header}
            readonly={!isOpen}
            onChange={changeHeader}
          />
        </Section>
      )}
      <SuiteSheets
        panes={draft.panes}
        isShown={isShown}
        isTemplate={isTemplate}
        readonly={!isOpen}
        hasChecks={Boolean(draft.header.checks?.length)}
        onChange={(panes) => change({ ...newest.current, panes })}
      />
    </Page>
  );
}

interface HeaderProps {
  ref: Ref<FormPageHandle>;
  place: SuitePlace;
  header: SuiteHeader;
  readonly: boolean;
  onChange: (before: SuiteHeader, changed: SuiteHeader) => void;
}

/** The form keeps what is typed there; it isn't drawn again for every figure of the sheets. */
const HeaderForm = memo(
  ({ ref, place, header, readonly, onChange }: HeaderProps) => (
    <SysDocument
      ref={ref}
      code={place.form}
      serviceName={place.serviceName}
      initFormData={header}
      readonlyPage={readonly}
      hideButtons
      isKeptByOwner
      onFormChange={onChange}
    />
  ),
  () => true,
);
