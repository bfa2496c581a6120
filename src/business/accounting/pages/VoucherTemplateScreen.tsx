/*
 * Lists the voucher templates and adds import, export and trial to what the list offers by itself.
 * Imports query the list again when they succeed, and an export writes the row it stands in. A
 * trial keeps its row in `tried`, which opens a dialog whose form starts with that template's
 * amounts and hands what was typed to `tryTemplate`.
 */
import { Space } from 'antd';
import { useRef, useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Dialog } from '@/components/Dialog';
import { RowActions } from '@/components/table/RowActions';
import { trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { changeColumn } from '@/lists/columnHelpers';
import type { ListRow, QueryListHandle, WrapButtons, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { amountsOf, importTemplates, saveTemplate, tryTemplate } from '../voucherTemplates';

/** How events are booked: templates come from files, leave as files, and can be tried out. */
export default function VoucherTemplateScreen() {
  const list = useRef<QueryListHandle>(null);
  // The row doubles as the switch of the dialog: set, it opens the trial; undefined, it unmounts
  // it, so the next trial starts with a new form.
  const [tried, setTried] = useState<ListRow>();
  const load = async (kind: 'one' | 'many') => {
    if (await importTemplates(kind)) await list.current?.onQuery();
  };

  const wrapColumns: WrapColumns = (columns) =>
    changeColumn(columns, OPERATION, (column) => ({
      ...column,
      width: 240,
      // The column's own buttons are kept between the two new ones by calling its former `render`,
      // if it has one. Leaving that out would take the list's usual row actions away.
      render: (value, row, index) => (
        <Space size="small">
          <RowActions actions={[{ text: trStr('生成凭证', 'Try'), onClick: () => setTried(row) }]} />
          {column.render?.(value, row, index)}
          <RowActions
            actions={[
              {
                text: trStr('导出', 'Export'),
                // The title is read at the click, since the list's state may not be there yet when
                // the row is drawn.
                onClick: () => saveTemplate(row, String(list.current?.state.template?.content.title ?? '')),
              },
            ]}
          />
        </Space>
      ),
    }));
  // The imports go in before the last button: from A, B, C comes A, B, one, many, C. With a single
  // button they stand before it, and a list without buttons gets none.
  const wrapFormButtons: WrapButtons = (buttons) =>
    buttons.length
      ? [
          ...buttons.slice(0, -1),
          <BusyButton key="one" onClick={() => load('one')}>
            {trStr('单个导入', 'Import one')}
          </BusyButton>,
          <BusyButton key="many" onClick={() => load('many')}>
            {trStr('批量导入', 'Import several')}
          </BusyButton>,
          ...buttons.slice(-1),
        ]
      : buttons;

  return (
    <>
      <QueryList
        ref={list}
        code="VoucherTemplate"
        queryCode="VoucherTemplateQueryList"
        wrapColumns={wrapColumns}
        wrapFormButtons={wrapFormButtons}
      />
      {tried && <Trial template={tried} onClose={() => setTried(undefined)} />}
    </>
  );
}

/** Amounts are typed, and the server shows the lines that it would book. */
function Trial({ template, onClose }: { template: ListRow; onClose: () => void }) {
  const form = useRef<FormPageHandle>(null);
  // Does nothing until the form has given its handle. The handle itself is passed on, so
  // `tryTemplate` works with the form as it is at the click.
  const onKvt = () => form.current && tryTemplate(template, form.current);
  return (
    <Dialog size="full" open title={trStr('生成凭证实例', 'Trial of a voucher')} footer={null} onCancel={onClose}>
      <SysDocument
        ref={form as never}
        code="VoucherTemplatePreview"
        serviceName="archive"
        initFormData={{ paramList: amountsOf(template) }}
        refData={{ voucherTemplate: template }}
        buttonOnClick={{ onKvt }}
      />
    </Dialog>
  );
}
