import { Button, Modal } from 'antd';
import type { ReactNode } from 'react';
import { usePhone } from '@/core/device';
import type { BusinessDocument } from '@/core/documents';
import { askToDiscard } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { SysDocument } from '@/forms/SysDocument';
import type { ListController } from '../ListController';

/** The full-width dialog in which a row's form is opened, added or looked at. */
export function ListDialog({ list }: { list: ListController }) {
  const { props, state } = list;
  const { modalProps, sysDocumentEditProps } = state;
  const wanted = props.popupWidth ?? state.schema?.listSchema?.popupWidth;
  const isPhone = usePhone();
  const width = isPhone ? undefined : wanted;
  const { key, commitId, record, code = props.code, ...form } = sysDocumentEditProps;
  // Asked when the form opens, which may be before the list has taken over a row that was just added.
  const rowOf = (id: string) => {
    const { initListData } = list.props;
    const rows = Array.isArray(initListData) ? initListData : list.state.dataSource;
    return rows.find((row) => row.id === id || String(list.rowKey(row)) === id) as BusinessDocument | undefined;
  };
  // The form around the list may have changed since it drew the list; its field knows the newest data.
  const around = props.rootFormData && (props.widgetData?.rootFormData ?? props.rootFormData);
  const close = async () => {
    if (!list.editFormRef?.isUnsaved || (await askToDiscard())) list.onModalCallback();
  };
  const cancel = !isPhone && !form.readonlyPage && (
    <Button key="cancel" onClick={close}>
      {trStr('取消', 'Cancel')}
    </Button>
  );
  return (
    <Modal
      open={modalProps.visible}
      title={modalProps.title}
      width={width ?? '100%'}
      className={width ? 'list-dialog' : 'list-dialog list-dialog-fitting'}
      footer={null}
      // The second click of a double click on "add" would close it again.
      mask={{ closable: false }}
      destroyOnHidden
      onCancel={close}
    >
      <SysDocument
        key={`${key}${commitId ?? ''}`}
        {...form}
        {...list.taskGuideProps}
        code={code ?? ''}
        serviceName={props.serviceName}
        appendData={props.appendData}
        wrapSchema={props.wrapFormSchema}
        getSchema={props.getSchema}
        onCreate={props.onCreate}
        onModify={props.onModify}
        buttonOnClick={props.buttonOnClick}
        initData={props.initListData ? rowOf : undefined}
        parentFormData={around ?? record}
        refData={{ record, ...props.refData }}
        wrapButtons={(buttons: ReactNode[]) => {
          const wrapped = props.wrapEditButtons?.(buttons) ?? buttons;
          return wrapped.length ? [cancel, ...wrapped] : wrapped;
        }}
        parentQueryList={list}
        onDataCreate={list.onSaved}
        autoCompleteBusinessUnitWhenSave={props.autoCompleteBusinessUnitWhenSave}
        ref={(page: FormPageHandle | null) => {
          list.editFormRef = page ?? undefined;
        }}
      />
    </Modal>
  );
}
