/** Trees with a search box above them, used beside lists of users and organisations. */
import { Input, Tree } from 'antd';
import { type ChangeEvent, Component, type Key } from 'react';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';

export const SearchBox = searchTree('organizationName');
export const RoleSearchTree = searchTree('roleName');
/** A dictionary with its entries: below an entry that matches stands all that belongs to it. */
export const DictionaryTree = searchTree('label', true);

type TreeNode<N extends string> = { id: string; children?: readonly TreeNode<N>[] | null } & { [K in N]?: string };

interface SearchTreeProps<N extends string> {
  treeData?: readonly TreeNode<N>[];
  /** Called with the ids of the chosen nodes, and the kit's event. */
  onSelect?: (keys: Key[], event: object) => void;
  /** What is chosen, for whoever keeps it; the tree does so itself otherwise. */
  selectedKeys?: Key[];
  handleSubmit?: () => void;
  handleCloseModal?: () => void;
  onCheck?: (keys: Key[]) => void;
}

interface SearchTreeState {
  /** Every branch is open until the user searches, or opens and closes by hand. */
  expandedKeys?: Key[];
  autoExpandParent: boolean;
  searchValue: string;
}

/** With the members of the node itself, for whoever is told of a choice. */
interface DrawnNode {
  key: string;
  title: string;
  children: DrawnNode[];
}

function searchTree<N extends string>(nameField: N, keepsBranches = false) {
  const matches = (node: TreeNode<N>, text: string) => (node[nameField] ?? '').includes(text);

  return class SearchTree extends Component<SearchTreeProps<N>, SearchTreeState> {
    override state: SearchTreeState = { autoExpandParent: true, searchValue: '' };

    onChangeSearch = ({ target }: ChangeEvent<HTMLInputElement>): void => {
      const searchValue = target.value;
      const expandedKeys = searchValue
        ? parentsOf(this.props.treeData ?? [], (node) => matches(node, searchValue))
        : undefined;
      this.setState({ searchValue, expandedKeys, autoExpandParent: true });
    };

    onExpand = (expandedKeys: Key[]): void => this.setState({ expandedKeys, autoExpandParent: false });

    okHandle = (): void => this.props.handleSubmit?.();

    handleCloseModal = (): void => {
      this.setState({ expandedKeys: undefined, searchValue: '' });
      this.props.handleCloseModal?.();
    };

    onCheck = (keys: Key[]): void => this.props.onCheck?.(keys);

    /** The nodes that match; the matching descendants of one that doesn't take its place. */
    renderTreeNodes(nodes: readonly TreeNode<N>[], isKept = false): DrawnNode[] {
      return nodes.flatMap((node) => {
        const isShown = isKept || matches(node, this.state.searchValue);
        const children = this.renderTreeNodes(node.children ?? [], isShown && keepsBranches);
        return isShown ? [{ ...node, key: node.id, title: node[nameField] ?? '', children }] : children;
      });
    }

    override render() {
      const { selectedKeys } = this.props;
      const { searchValue, expandedKeys, autoExpandParent } = this.state;
      const treeData = this.renderTreeNodes(this.props.treeData ?? []);
      return (
        <div className="search-tree">
          <Input
            placeholder={trStr('搜索', 'Search')}
            aria-label={trStr('搜索', 'Search')}
            allowClear
            value={searchValue}
            onChange={this.onChangeSearch}
          />
          <Tree
            treeData={treeData}
            expandedKeys={expandedKeys ?? branchesOf(treeData)}
            autoExpandParent={autoExpandParent}
            onExpand={this.onExpand}
            onSelect={this.props.onSelect}
            {...(selectedKeys && { selectedKeys })}
          />
        </div>
      );
    }
  };
}

const branchesOf = (nodes: readonly DrawnNode[]): Key[] =>
  flatTree(nodes).flatMap(({ key, children }) => (children.length ? [key] : []));

/** The nodes that have a matching child, each once. */
const parentsOf = <N extends string>(nodes: readonly TreeNode<N>[], isMatch: (node: TreeNode<N>) => boolean): Key[] =>
  flatTree(nodes).flatMap(({ id, children }) => (children?.some(isMatch) ? [id] : []));
