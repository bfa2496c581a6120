/*
 * Draws the list whose search, paging and removal are inherited from `QueryListController`. While
 * the state is loading only the opening view shows; after that one sheet holds the search, the
 * buttons, the dashboard and the table. These parts receive this instance, so they read its state
 * and call its methods, and a change of state draws them again. Whether the list stands inside
 * something else, and whether it is on a phone, decides details such as page size, title and tabs.
 */
import { Collapse } from 'antd';
import type { ReactNode } from 'react';
import { isPhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import { Debugger } from '@/engine/Debugger';
import { connectList } from './connectList';
import type { ListRow, ListState, QueryListHandle, QueryListProps } from './contract';
import { renderDashboard } from './dashboards';
import { startState } from './ListController';
import { QueryListController } from './QueryListController';
import { summarise } from './summary';
import { columnsOf } from './view/columns';
import { CompleteList, ListButtons } from './view/ListButtons';
import { ListDialog } from './view/ListDialog';
import { ListRows } from './view/ListRows';
import { ListSheet } from './view/ListSheet';
import { Opening } from './view/Opening';
import { Search } from './view/Search';

/** The list screen of a list template. */
export class QueryListScreen extends QueryListController {
  static readonly displayName = 'QueryList';

  /**
   * `firstPageSize` can be read here because it is a getter on the prototype; as a field declared
   * further down it wouldn't be set yet. On a phone, a list to choose from starts in selecting
   * mode.
   */
  override state: ListState = {
    ...startState(),
    isSelectingMode: isPhone() && Boolean(this.props.isToChooseFrom),
    pagination: { props: { current: 1, pageSize: this.firstPageSize, total: 0 } },
  };

  private get isInside(): boolean {
    return Boolean(this.props.isQueryListPopup || this.props.queryListWidget);
  }

  /** At a desk a whole screen has room for twenty. */
  protected override get firstPageSize(): number {
    // A popup at a desk gets 10 and a whole screen there 20. The controller's `clear` reads this
    // too, so a reset also undoes a page size that the user chose.
    return this.isInside || isPhone() ? 10 : 20;
  }

  /** Whoever works on a task, or in a dialog, isn't led away from there. */
  protected override showRest(row: ListRow, index: number): void {
    if (!isPhone() || this.isInside || this.props.taskGuideContextId) return;
    summarise(this, row, index, this.state.template?.content.title ?? '');
  }

  override render(): ReactNode {
    const { state, props } = this;
    const tabs = isPhone() ? undefined : props.tabs;
    if (state.loading) return <Opening list={this} tabs={tabs} />;
    // A template without `listSchema` is drawn too: its settings then read as undefined.
    const { listSchema = {} } = state.schema ?? {};
    const { isInside } = this;
    const title = listSchema.hideTitle || isInside ? '' : state.template?.content.title;
    // The dashboard gets the values that the rows were searched by, so typing in the form doesn't
    // move it away from the table. Before the first search, and after a reset until the next one,
    // it gets the form's current values.
    return (
      <ListSheet
        id={this.domId}
        name={trStr(title)}
        tabs={tabs}
        search={<Search list={this} />}
        buttons={
          <ListButtons
            list={this}
            own={['add', 'remove']}
            isInside={isInside}
            withSearch={!props.wrapFormButtons && !this.isUseUserDefineQuery}
          />
        }
        isInside={isInside}
      >
        <Debugger component={this} />
        {renderDashboard({
          component: listSchema.component,
          componentConfig: listSchema.componentConfig,
          formData: this.search?.queryFormData ?? this.queryFormData,
          conditions: this.search?.whereCondition.arrayObj,
          queryListSchema: state.schema,
          parentComponent: this,
        })}
        {this.renderTable()}
        <CompleteList list={this} />
        <ListDialog list={this} />
      </ListSheet>
    );
  }

  renderTable(): ReactNode {
    const { isHideTable, collapseConfig } = this.state.schema?.listSchema ?? {};
    // The setting may be an expression, and its text is truthy even when it evaluates to false. So
    // the raw value only tells whether evaluating is worthwhile, and nothing but an exact true
    // hides the table.
    if (isHideTable && this.setting('isHideTable') === true) return null;
    // Columns can't be sorted when the rows come from the template's own `url`. Resetting is
    // offered only while some value of the last search isn't empty.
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
        onReset={this.isSearched ? () => void this.onReset() : undefined}
        hideTableAlert={this.props.hideTableAlert ?? false}
        onChange={this.onTableChange}
        onPageChange={(page, pageSize) => void this.onPageChange(page, pageSize)}
        tableRef={this.keepTable}
        isInside={this.isInside}
      />
    );
    if (!collapseConfig?.isCollapseTable) return rows;
    const panel = {
      key: 'rows',
      label: trStr(collapseConfig.collapseName ?? ''),
      extra: this.props.tablePanelExtra,
      children: rows,
    };
    // The default key must equal the panel's `key` for the table to start unfolded; from then on
    // the user folds it freely.
    return <Collapse defaultActiveKey="rows" items={[panel]} />;
  }
}

export const QueryList = connectList<QueryListProps, QueryListHandle>(QueryListScreen);

export default QueryList;
