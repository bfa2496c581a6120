import { Collapse } from 'antd';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import { Debugger } from '@/engine/Debugger';
import { connectList } from './connectList';
import type { QueryListHandle, QueryListProps } from './contract';
import { renderDashboard } from './dashboards';
import { QueryListController } from './QueryListController';
import { columnsOf } from './view/columns';
import { ListButtons } from './view/ListButtons';
import { ListDialog } from './view/ListDialog';
import { ListRows } from './view/ListRows';
import { Opening } from './view/Opening';
import { Search } from './view/Search';

/** The list screen of a list template. */
export class QueryListScreen extends QueryListController {
  static readonly displayName = 'QueryList';

  override render(): ReactNode {
    const { state, props } = this;
    if (state.loading) return <Opening list={this} />;
    const { listSchema = {} } = state.schema ?? {};
    const isInside = Boolean(props.isQueryListPopup || props.queryListWidget);
    const title = listSchema.hideTitle || isInside ? '' : state.template?.content.title;
    return (
      <section id={this.domId} className={isInside ? 'list list-inside' : 'list'}>
        <Debugger component={this} />
        <Search list={this} />
        {renderDashboard({
          component: listSchema.component,
          componentConfig: listSchema.componentConfig,
          formData: this.search?.queryFormData ?? this.queryFormData,
          queryListSchema: state.schema,
          parentComponent: this,
        })}
        <div className="list-panel">
          <div className="list-head">
            {title && <h2>{trStr(title)}</h2>}
            <ListButtons list={this} own={['add', 'remove']} isInside={isInside} />
          </div>
          {this.renderTable()}
        </div>
        <ListDialog list={this} />
      </section>
    );
  }

  renderTable(): ReactNode {
    const { isHideTable, collapseConfig } = this.state.schema?.listSchema ?? {};
    if (isHideTable && this.setting('isHideTable') === true) return null;
    const rows = (
      <ListRows
        list={this}
        columns={columnsOf(this, {
          isNumbered: !this.props.hideIndexColumn,
          isSortable: !this.state.schema?.listSchema?.apiConfig?.queryList?.url,
        })}
        dataSourceWithColSpanFlag={this.state.dataSourceWithColSpanFlag}
        sums={this._sumData}
        isUnasked={!this.search}
        hideTableAlert={this.props.hideTableAlert ?? false}
        onChange={this.onTableChange}
        onPageChange={(page, pageSize) => void this.onPageChange(page, pageSize)}
        tableRef={this.keepTable}
      />
    );
    if (!collapseConfig?.isCollapseTable) return rows;
    const panel = {
      key: 'rows',
      label: trStr(collapseConfig.collapseName ?? ''),
      extra: this.props.tablePanelExtra,
      children: rows,
    };
    return <Collapse defaultActiveKey="rows" items={[panel]} />;
  }
}

export const QueryList = connectList<QueryListProps, QueryListHandle>(QueryListScreen);

export default QueryList;
