/*
 * Shows the catalogue tree held in the uploadfiles store and lets the user choose a catalogue in
 * it. Mounting dispatches a read of the tree; the nodes arrive through the store as props, while
 * the dispatch's own answer decides whether the failure notice appears. A selection is handed to
 * chooseCatalogue, and the highlight follows showId from the store rather than the click, so it
 * stays put when the user decides to keep unsaved input.
 */
import { Tree, type TreeDataNode } from 'antd';
import { Component } from 'react';
import type { CatalogueNode } from '@/admin/params/paramUtil';
import { ReadFailure } from '@/components/ReadFailure';
import { connectStore, type DispatchProp } from '@/core/store';
import { englishIfKnown } from '@/core/utilsI18n';
import { chooseCatalogue } from './chooseCatalogue';
import '../models/uploadfiles';

interface Props extends DispatchProp {
  newTree: CatalogueNode[];
  showId: readonly string[];
}

class CatalogTreeView extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  override componentDidMount() {
    void this.load();
  }

  private readonly load = async () =>
    this.setState({ hasFailed: !(await this.props.dispatch({ type: 'uploadfiles/selectAll' })) });

  override render() {
    const { newTree, showId } = this.props;
    return (
      <aside>
        {this.state.hasFailed && <ReadFailure retry={this.load} />}
        {/* The tree opens its first level only if it is there from the start. */}
        {newTree.length > 0 && (
          <Tree
            blockNode
            defaultExpandedKeys={['root']}
            selectedKeys={[...showId]}
            onSelect={(keys) => void chooseCatalogue(keys.map(String))}
            treeData={newTree.map(asTreeNode)}
          />
        )}
      </aside>
    );
  }
}

/**
 * Recurses through all levels. The node's id becomes the key, so the keys that onSelect passes on
 * are catalogue ids. A node without content hands an empty name to englishIfKnown.
 */
const asTreeNode = ({ id, content, children }: CatalogueNode): TreeDataNode => ({
  key: id,
  title: englishIfKnown(content?.formData.showName ?? ''),
  children: children.map(asTreeNode),
});

export const CatalogTree = connectStore(({ uploadfiles: { newTree, showId } }) => ({ newTree, showId }))(
  CatalogTreeView,
);
