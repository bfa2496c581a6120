/** How the form page looks: waiting, failed, or the document with its buttons. */
import { DownOutlined, UpOutlined } from '@ant-design/icons';
import { Alert, Button, Spin, Tabs } from 'antd';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import { BusyButton } from '../BusyButton';
import { JsonSchemaForm } from '../SchemaForm';
import type { SysDocumentPage } from '../SysDocument';
import { generateButtonsFromSchema } from '../sysDocument/buttons';
import { Debugger } from '../sysDocument/Debugger';
import { getReadonlyPage } from '../sysDocument/shown';
import { FIRST, type Section, sectionsOf } from './sections';

export function PageView({ page }: { page: SysDocumentPage }): ReactNode {
  const { loading, failure, schema } = page.state;
  return (
    <div className="form-page" aria-busy={loading} data-unsaved={page.model.isEdited || undefined}>
      <Debugger component={page} />
      {loading && <Spin className="form-waiting" delay={200} />}
      {failure && <Failure error={failure} retry={page.open} />}
      {schema && !failure && (
        <div className="form-content" inert={loading}>
          {page.renderForm()}
          {page.renderButtons()}
        </div>
      )}
    </div>
  );
}

/** Nothing of the form is shown: a save would write the blanks of a lost answer over the document. */
const Failure = ({ error, retry }: { error: Error; retry: () => Promise<void> }) => (
  <Alert
    type="error"
    showIcon
    className="form-failure"
    title={trStr('单据读取失败', 'The document could not be read')}
    description={error.message}
    action={<BusyButton onClick={retry}>{trStr('重试', 'Try again')}</BusyButton>}
  />
);

export function drawForm(page: SysDocumentPage): ReactNode {
  const { schema, section, isAllDrawn } = page.state;
  if (!schema) return null;
  const sections = sectionsOf(schema);
  const [only] = sections;
  if (only && sections.length === 1) return <SectionForm page={page} section={only} />;
  return (
    <Tabs
      className="form-sections"
      activeKey={section || sections[0]?.name}
      onChange={(name) => page.setState({ section: name })}
      items={sections.map((one) => ({
        key: one.name,
        label: one.name === FIRST ? trStr('基本信息', 'Basic information') : trStr(one.name),
        forceRender: isAllDrawn,
        children: <SectionForm page={page} section={one} />,
      }))}
    />
  );
}

/** Only properties that stay the same while the user types: the fields hear of changes from the model. */
function SectionForm({ page, section: { name, schema } }: { page: SysDocumentPage; section: Section }): ReactNode {
  const { props, state } = page;
  return (
    <JsonSchemaForm
      ref={page.formRef(name)}
      schema={schema}
      rootSchema={state.schema}
      model={page.model}
      component={page}
      formKey={state.formKey}
      readonlyPage={getReadonlyPage(page, { schema: state.schema })}
      refData={page.refDataOfFields}
      parentFormData={props.parentFormData}
      auditFormData={state.auditFormData}
      historyDocument={state.historyDocument}
      taskGuideContextId={props.taskGuideContextId}
      taskGuideData={props.taskGuideData}
      taskGuideFlag={props.taskGuideFlag}
      onFrush={props.onFrush as (() => void) | undefined}
    />
  );
}

export function drawButtons(page: SysDocumentPage): ReactNode {
  const { props, state } = page;
  if (props.hideButtons) return null;
  const own = generateButtonsFromSchema(state.schema, page);
  const buttons = props.wrapButtons?.(own) ?? own;
  const canFold = state.schema?.uiSchema?.isShowCollapseButton;
  if (!buttons.length && !canFold) return null;
  return (
    <div className="form-buttons">
      <div className="form-buttons-row">{buttons}</div>
      {canFold && <FoldSwitch page={page} />}
    </div>
  );
}

function FoldSwitch({ page }: { page: SysDocumentPage }): ReactNode {
  const { isCollapse } = page.state;
  const title = isCollapse ? trStr('展开', 'Unfold') : trStr('收起', 'Fold');
  return (
    <Button
      type="text"
      title={title}
      aria-label={title}
      icon={isCollapse ? <DownOutlined /> : <UpOutlined />}
      onClick={() => page.setState({ isCollapse: !isCollapse })}
    />
  );
}
