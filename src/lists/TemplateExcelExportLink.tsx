import { Button } from 'antd';
import { Component } from 'react';
import type { ParamItem } from '@/admin/params/types';
import '@/admin/params/models/params';
import { getTemplateByCode, isTemplate } from '@/admin/templates';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { fieldsInOrder } from './fields';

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
    const template = await getTemplateByCode(schemaCode);
    if (!isTemplate(template)) return;
    const items: ParamItem[] = await dispatch({ type: 'params/getParamItems', paramCode });
    const { newWorkbook, saveWorkbook } = await import('@/files/workbook');
    const workbook = await newWorkbook();
    const sheet = workbook.addWorksheet('sheetName');
    const fields = fieldsInOrder(template.content.schema);
    sheet.columns = fields.map(() => ({ width: WIDTH }));
    sheet.addRow(fields.map(([name]) => name));
    sheet.addRow(fields.map(([, { description }]) => description));
    sheet.addRow(fields.map(([, { type }]) => type));
    for (const item of items) sheet.addRow(fields.map(([name]) => item[name as keyof ParamItem]));
    await saveWorkbook(workbook, fileName);
  };

  override render() {
    return (
      <Button type="link" style={{ marginRight: 20 }} onClick={() => void this.export()}>
        {trStr('导出Excel', 'Export to Excel')}
      </Button>
    );
  }
}
