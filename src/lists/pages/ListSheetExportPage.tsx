/*
 * Turns the comma-separated codes in the address into one list each and exports them together.
 * Each rendered list registers itself in a shared map through its ref, and the export reads that
 * map when the button is pressed. A list must therefore be mounted to get a sheet.
 */
import { DownloadOutlined } from '@ant-design/icons';
import { Component, type ReactNode } from 'react';
import dayjs from '@/core/dayjs';
import type { ScreenProps } from '@/core/routing/routes';
import { connectStore } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { BusyButton } from '@/engine/BusyButton';
import { QueryList, type QueryListScreen } from '../QueryList';

interface Props extends ScreenProps {
  user?: { currentUser?: { name?: string } };
}

/** Shows the lists that the address names and saves all their rows as one workbook, a sheet for each. */
class ListSheetExport extends Component<Props> {
  /**
   * The mounted lists by their query code; the order of entry is the order of the sheets.
   */
  private readonly lists = new Map<string, QueryListScreen>();

  private readonly export = async (): Promise<void> => {
    // Loaded on demand, so the workbook code is not needed just to show the lists.
    const { exportToXlsx } = await import('@/files/workbook');
    // Until a list has its template, the code serves as the sheet's name.
    const sheets = [...this.lists].map(
      ([code, list]) =>
        [englishIfKnown(list.state.template?.content.title ?? code), ['list', list, { isBordered: true }]] as const,
    );
    const { currentUser } = this.props.user ?? {};
    // Missing parts drop out, so without a user name no double dash is left.
    const name = [trStr('列表数据', 'Lists'), currentUser?.name, dayjs().format('YYYYMMDD')].filter(Boolean).join('-');
    await exportToXlsx(name, ...sheets);
  };

  override render(): ReactNode {
    const { queryCode = '', serviceName } = this.props.location.query;
    // Empty pieces are dropped: "a,,b" gives two codes, and an empty address gives none and leads
    // to the hint below.
    const codes = queryCode.split(',').filter(Boolean);
    if (!codes.length) return <p className="list-waiting">{trStr('请配置queryCode', 'Please configure queryCode')}</p>;
    return (
      <>
        <div className="list-export-bar">
          <BusyButton type="primary" icon={<DownloadOutlined />} onClick={this.export}>
            {trStr('导出工作簿', 'Export the workbook')}
          </BusyButton>
        </div>
        {codes.map((code) => (
          <QueryList
            key={code}
            queryCode={code}
            serviceName={serviceName ?? 'archive'}
            noAddButton
            noRemoveButton
            hideOperationColumn
            ref={(list: QueryListScreen | null) => {
              // React passes null when a list goes away; deleting the entry keeps the export from
              // reading an unmounted list.
              if (list) this.lists.set(code, list);
              else this.lists.delete(code);
            }}
          />
        ))}
      </>
    );
  }
}

export default connectStore(({ user }) => ({ user }))(ListSheetExport);
