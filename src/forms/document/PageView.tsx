/** How the form page looks: waiting, failed, or the document with its buttons. */
import { Spin, Tabs } from 'antd';
import { type ComponentRef, memo, type ReactNode, useRef } from 'react';
import type { ButtonRecord, DocumentSchema } from '@/admin/templates/types';
import { ActionRow } from '@/components/Actions';
import { PageHead } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { useEntryName } from '@/components/screenName';
import { WrongFields } from '@/components/WrongFields';
import { trStr } from '@/core/utilsI18n';
import { generateButtonsFromSchema, inFootOrder } from '@/engine/buttons';
import { Debugger } from '@/engine/Debugger';
import { getReadonlyPage } from '@/engine/shown';
import { JsonSchemaForm, type SchemaFormProps } from '../SchemaForm';
import type { SysDocumentPage } from '../SysDocument';
import { FoldSwitch } from './FoldSwitch';
import { headOf } from './recordHead';
import { FIRST, type Section, sectionsOf } from './sections';

/**
 * The content doesn't wait for `loading` to end: once there is a schema, the fields stay mounted
 * while the page loads again and are merely inert, so what they hold isn't torn down with them.
 */
export function PageView({ page }: { page: SysDocumentPage }): ReactNode {
  const { loading, failure, schema } = page.state;
  const isShown = schema && !failure;
  const entryName = useEntryName();
  // A function, since the head is needed in two places or in neither. With a `frame` it is worked
  // out while the page still waits or has failed too, so `headOf` has to bear a schema that is
  // undefined.
  const head = () => headOf(page, schema, entryName);
  // The handlers listen in the capture phase, so a touch is noted before the field under it
  // reacts, even if that field stops the event. `|| undefined` leaves the attribute out
  // altogether; a plain false would be written as the text "false" and still match a selector for
  // `[data-unsaved]`.
  const form = (
    <div
      className="form-page"
      aria-busy={loading}
      data-unsaved={page.isUnsaved || undefined}
      onPointerDownCapture={page.noteTouch}
      onKeyDownCapture={page.noteTouch}
      onInputCapture={page.noteTouch}
    >
      <Debugger component={page} />
      {loading && <Spin className="form-waiting" delay={200} />}
      {/* Nothing of the form is shown: a save would write the blanks of a lost answer over the document. */}
      {failure && <ReadFailure failure={failure} retry={() => void page.open()} />}
      {isShown && page.props.hasHead && <PageHead {...head()} />}
      {isShown && (
        <div className="form-content" inert={loading}>
          {page.renderForm()}
          {page.renderButtons()}
        </div>
      )}
    </div>
  );
  // A frame that answers null or undefined gets the bare form shown in its place, so it can't
  // blank the page that way.
  return page.props.frame?.({ page, head: head(), form }) ?? form;
}

export function drawForm(page: SysDocumentPage): ReactNode {
  const { props, state } = page;
  if (!state.schema) return null;
  // `Sections` is memoized and compares its props by identity. The literal below is new at each
  // call, so it goes through `sameAsBefore`; handed over directly, it would redraw all fields
  // whenever the page renders. `recount` is bound once per page and doesn't disturb this.
  return (
    <Sections
      page={page}
      schema={state.schema}
      section={state.section}
      isAllDrawn={state.isAllDrawn}
      form={page.sameAsBefore('form', {
        model: page.model,
        component: page,
        formKey: state.formKey,
        readonlyPage: getReadonlyPage(page, { schema: state.schema }),
        refData: page.refDataOfFields,
        parentFormData: props.parentFormData,
        auditFormData: state.auditFormData,
        historyDocument: state.historyDocument,
        taskGuideContextId: props.taskGuideContextId,
        taskGuideData: props.taskGuideData,
        taskGuideFlag: props.taskGuideFlag,
        onFrush: props.onFrush,
        onFieldsChange: page.checks.recount,
      })}
    />
  );
}

interface SectionsProps {
  page: SysDocumentPage;
  schema: DocumentSchema;
  /**
   * Empty as long as no tab was chosen; the first one is active then.
   */
  section: string;
  /**
   * The checks set this before they validate. A tab that was never opened has no mounted form, and
   * a section without a form counts there as one without failures.
   */
  isAllDrawn: boolean;
  /** What all sections get alike. */
  form: Partial<SchemaFormProps>;
}

/** Stays as it is while the user types: fields hear of changes from the model. */
const Sections = memo(function Sections({ page, schema, section, isAllDrawn, form }: SectionsProps): ReactNode {
  const tabs = useRef<ComponentRef<typeof Tabs>>(null);
  const sections = sectionsOf(schema);
  // The shared props come first, so none of them can replace the section's own schema. The
  // section's name is also the key by which the checks look for its form in `page.forms`.
  const draw = (one: Section) => (
    <JsonSchemaForm {...form} ref={page.formRef(one.name)} schema={one.schema} rootSchema={schema} />
  );
  const [first] = sections;
  // A single section needs no tab bar, and a schema without sections draws nothing.
  if (!first || sections.length === 1) return first && draw(first);
  return (
    <Tabs
      ref={tabs}
      className="form-sections"
      activeKey={section || first.name}
      onChange={(name) => page.setState({ section: name }, () => showBeginning(tabs.current?.nativeElement))}
      items={sections.map((one) => ({
        key: one.name,
        label: one.name === FIRST ? trStr('基本信息', 'Basic information') : trStr(one.name),
        forceRender: isAllDrawn,
        children: draw(one),
      }))}
    />
  );
});

/** A section begins with its first field, however far the one before it was scrolled. */
function showBeginning(sections: HTMLElement | null | undefined): void {
  // With the tabs' top at -300 and the bar held at 0, 0 > -280 and the page scrolls back;
  // unscrolled, with both at 100, 100 > 120 fails and nothing moves.
  const bar = sections?.firstElementChild;
  // Where the bar has left its place to stay in reach, the top is out of sight.
  if (bar && bar.getBoundingClientRect().top > sections.getBoundingClientRect().top + 20) sections.scrollIntoView();
}

const SAVE: ButtonRecord = { btnName: '保存', enName: 'Save', type: 'primary', onClick: 'saveHandler' };

export function drawButtons(page: SysDocumentPage): ReactNode {
  const { props, state } = page;
  // The count of wrong fields goes with the buttons; a page that hides them has to show it
  // elsewhere, as `SaveFoot` does.
  if (props.hideButtons) return null;
  // The rows of a list have no page of their own that would bring a button.
  const isRow = Boolean(props.onModify || props.onCreate) && !getReadonlyPage(page);
  // An empty list of buttons is truthy, so a schema with `buttons: []` keeps a row's form without
  // Save; the default steps in where the schema has no list.
  const schema = state.schema?.buttons || !isRow ? state.schema : { ...state.schema, buttons: [SAVE] };
  const own = generateButtonsFromSchema(schema, page);
  // To remove all buttons a wrapper has to answer an empty list: null or undefined keeps the
  // form's own.
  const buttons = props.wrapButtons?.(own) ?? own;
  const canFold = state.schema?.uiSchema?.isShowCollapseButton;
  if (!buttons.length && !canFold) return null;
  return (
    <footer className="form-buttons">
      <WrongFields count={state.wrongFields ?? 0} onClick={() => void page.checks.revealFirst()} />
      <ActionRow>
        {canFold && <FoldSwitch page={page} />}
        {inFootOrder(buttons)}
      </ActionRow>
    </footer>
  );
}
