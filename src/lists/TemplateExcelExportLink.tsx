/*
 * Builds a workbook in the browser when its link is clicked. The template's fields decide the
 * columns: three heading rows give their names, descriptions and types, and one row follows for
 * each parameter item. Template and items are both read before the sheet is begun, so a failed
 * reading leaves no half-filled file.
 */
import { Component } from 'react';
import { UNREAD } from '@/admin/params';
import type { ParamItem } from '@/admin/params/types';
import '@/admin/params/models/params';
import { demandTemplate } from '@/admin/templates';
import { fieldsInOrder } from '@/admin/templates/fields';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { BusyButton } from '@/engine/BusyButton';

interface Props {
  schemaCode: string;
  /** Without its extension. */
  fileName: string;
  /** The parameter types whose items fill the rows. */
  paramCode: string | readonly string[];
}

const WIDTH = 30;

/** Saves a sheet that is laid out by a template's fields and filled with parameter items, to prepare data in. */
export class TemplateExcelExportLink extends Component<Props> {
  export = async (): Promise<void> => {
    const { schemaCode, fileName, paramCode } = this.props;
    const template = await demandTemplate(schemaCode);
    // A single code and a list of codes both end up as a flat list: 'A' and ['A'] each give ['A'].
    const items = Object.values(await dispatch({ type: 'params/getParamCodes', paramCodes: [paramCode].flat() }));
    // Has to come before the lists are flattened below, as the mark stands in place of a whole
    // list.
    if (items.includes(UNREAD))
      throw new Error(trStr('参数读取失败，请重试', 'The parameters could not be read, please try again'));
    // Loaded on the click, so that screens with this link don't carry the workbook code from the
    // start.
    const { newWorkbook, saveWorkbook } = await import('@/files/workbook');
    const workbook = await newWorkbook();
    const sheet = workbook.addWorksheet('sheetName');
    const fields = fieldsInOrder(template.content.schema);
    // The columns get a width but no keys, which is why each row is an array in the order of the
    // fields.
    sheet.columns = fields.map(() => ({ width: WIDTH }));
    sheet.addRow(fields.map(([name]) => name));
    sheet.addRow(fields.map(([, { description }]) => description));
    sheet.addRow(fields.map(([, { type }]) => type));
    for (const item of items.flat()) sheet.addRow(fields.map(([name]) => item[name as keyof ParamItem]));
    await saveWorkbook(workbook, fileName);
  };

  override render() {
    return (
      <BusyButton type="link" style={{ marginRight: 20 }} onClick={this.export}>
        {trStr('导出Excel', 'Export to Excel')}
      </BusyButton>
    );
  }
}
