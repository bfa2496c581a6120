/*
 * Loads the items of one parameter type through the params store and draws them as a tree in which
 * a click picks an item. The component's own state only tracks the read and the open branches; the
 * items themselves come from the store. Clicks pass through pick, which reports the item, opens or
 * closes it, or does nothing. No selection is kept, so the caller has to hold the picked value.
 */
import { Empty, Spin, Tree, type TreeDataNode } from 'antd';
import { Component, type ReactNode } from 'react';
import { ReadFailure } from '@/components/ReadFailure';
import { connectStore, type DispatchProp } from '@/core/store';
import type { ParamsState } from './models/params';
import './models/params';
import styles from './ParamItemsView.module.css';
import { UNREAD } from './paramUtil';
import type { ParamItem } from './types';

interface Props extends DispatchProp {
  params: ParamsState;
  /** The parameter type. */
  paramcode: string;
  /** The id of the item below which the tree is shown. */
  filterId?: string;
  onlyLeaf?: boolean;
  /** A clicked item counts only when this returns true for it. */
  isItemSelectReturn?: unknown;
  /** Draws an item's label in another way. */
  drawLabel?: (label: string, code: string) => ReactNode;
  onClick: (picked: { code: string; name: string }) => void;
}

interface State {
  status: 'loading' | 'read' | 'failed';
  expanded: string[];
}

/** The items of a parameter type as a tree to pick one from. */
class ParamItemsTree extends Component<Props, State> {
  override state: State = { status: 'loading', expanded: [] };

  override componentDidMount() {
    void this.load();
  }

  override componentDidUpdate(before: Props) {
    if (before.paramcode !== this.props.paramcode) void this.load();
  }

  load = async () => {
    const { dispatch, paramcode } = this.props;
    this.setState({ status: 'loading' });
    // A single name makes the effect return that type's own result, so the comparison with UNREAD
    // below can match; several names would be flattened into a new array.
    const items = await dispatch({ type: 'params/getParamItems', paramCode: [paramcode] });
    // If the type changed from A to B meanwhile, A's late answer must not end the spinner for B.
    if (paramcode === this.props.paramcode) this.setState({ status: items === UNREAD ? 'failed' : 'read' });
  };

  /**
   * With filterId, the item is looked up in the type's flat list and only its children become
   * roots; an unknown id gives an empty list. Ids are compared as text, so 12 matches "12".
   */
  roots(): ParamItem[] {
    const { params, paramcode, filterId } = this.props;
    if (!filterId) return params[`${paramcode}_tree`] ?? [];
    return params[paramcode]?.find(({ id }) => String(id) === String(filterId))?.children ?? [];
  }

  pick(item: ParamItem) {
    const { onlyLeaf, isItemSelectReturn, onClick } = this.props;
    if (item.state === '无效') return;
    // With onlyLeaf a parent can't be picked; clicking it opens or closes it instead.
    if (onlyLeaf && item.children.length) this.toggle(item.key);
    else if (typeof isItemSelectReturn !== 'function' || isItemSelectReturn(item) === true) {
      // The names shift here: the item's name goes out as code, its title as name.
      onClick({ code: item.name, name: item.title });
    }
  }

  toggle(key: string) {
    const { expanded } = this.state;
    const others = expanded.filter((one) => one !== key);
    this.setState({ expanded: others.length < expanded.length ? others : [...expanded, key] });
  }

  nodesOf = (items: readonly ParamItem[]): (TreeDataNode & { item: ParamItem })[] =>
    items.map((item) => ({
      item,
      key: item.key,
      title: this.props.drawLabel?.(item.title, item.name) ?? item.title,
      className: item.state === '无效' ? styles.invalid : undefined,
      children: this.nodesOf(item.children),
    }));

  override render() {
    const { status, expanded } = this.state;
    if (status === 'loading') return <Spin />;
    if (status === 'failed') return <ReadFailure retry={this.load} />;
    const roots = this.roots();
    if (!roots.length) return <Empty image={Empty.PRESENTED_IMAGE_SIMPLE} />;
    return (
      <Tree
        blockNode
        treeData={this.nodesOf(roots)}
        expandedKeys={expanded}
        onExpand={(keys) => this.setState({ expanded: keys.map(String) })}
        selectedKeys={[]}
        onSelect={(_, { node }) => this.pick(node.item)}
      />
    );
  }
}

export const ParamItemsView = connectStore(({ params }) => ({ params }))(ParamItemsTree);
