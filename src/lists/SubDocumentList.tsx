/*
 * Shows the documents of one template that meet a condition handed in by the parent, as a compact
 * table with its buttons and a dialog. The base controller holds the state and pages within the
 * rows; this class supplies the template's code and the reading of the rows. The query takes its
 * condition from the props, while the collection comes from the template in the state, so the
 * template has to be there before rows are read.
 */
import type { ReactNode } from 'react';
import { Debugger } from '@/engine/Debugger';
import { connectList } from './connectList';
import type { ListProps, ListRow, SubDocumentListProps } from './contract';
import { documentsOf } from './query/documents';
import { columnsOf } from './view/columns';
import { CompleteList, hasButton, ListButtons } from './view/ListButtons';
import { ListDialog } from './view/ListDialog';
import { ListRows } from './view/ListRows';
import { Opening } from './view/Opening';
import { WholeListController } from './WholeListController';

/** The documents of one template that belong to a parent record, inside a form, a tab or a business unit. */
class SubDocumentListScreen extends WholeListController<SubDocumentListProps> {
  static readonly displayName = 'SubDocumentList';

  override componentDidUpdate(before: ListProps): void {
    // Runs after each update, also one that left the condition as it was, so the former and the
    // current condition are both handed on.
    this.followCondition((before as SubDocumentListProps).condition, this.props.condition);
  }

  protected get templateCode(): string {
    return this.props.code;
  }

  protected override readRows(): Promise<ListRow[]> {
    // Without a template in the state the collection name is an empty string, not undefined.
    const { collectionName = '' } = this.state.template?.content ?? {};
    return documentsOf({ list: this, collectionName, serviceName: this.serviceName, condition: this.props.condition });
  }

  override render(): ReactNode {
    const { state } = this;
    if (state.loading) return <Opening list={this} />;
    const { listSchema } = state.schema ?? {};
    // The form, the props and the list's schema can each forbid removal. If one does, and neither
    // the schema nor the props bring further buttons, ticking a row would lead to nothing, which
    // the table is told below.
    const canRemove = !this.isReadonly && !this.props.noRemoveButton && !listSchema?.noRemoveButton;
    // The list's own remove button appears only while rows are ticked, and not where a button for
    // 'onRemove' exists already.
    const isRemoving = state.selectedRowKeys.length > 0 && !hasButton(this, 'onRemove');
    return (
      <section className="list list-inside">
        <Debugger component={this} />
        <ListButtons list={this} own={isRemoving ? ['add', 'remove'] : ['add']} isInside />
        <ListRows
          list={this}
          columns={columnsOf(this, {})}
          dataSourceWithColSpanFlag={state.dataSourceWithColSpanFlag}
          onChange={this.onTableChange}
          onPageChange={this.onPageChange}
          isShort
          hasNoUseForTicks={!canRemove && !listSchema?.buttons?.length && !this.props.wrapButtons}
        />
        <CompleteList list={this} />
        <ListDialog list={this} />
      </section>
    );
  }
}

export const SubDocumentList = connectList<SubDocumentListProps, SubDocumentListScreen>(SubDocumentListScreen);

export default SubDocumentList;
