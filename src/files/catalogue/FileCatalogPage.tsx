import { Card, Col, Row, Tree, type TreeDataNode } from 'antd';
import { Component } from 'react';
import type { CatalogueNode } from '@/admin/params/paramUtil';
import { ReadFailure } from '@/components/ReadFailure';
import { connectStore, type DispatchProp } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { CatalogDetailTabs } from './CatalogDetailTabs';
import '../models/uploadfiles';

interface Props extends DispatchProp {
  newTree: CatalogueNode[];
  showId: readonly string[];
}

/** Where the file catalogues are looked after: the tree, and beside it the chosen catalogue. */
class FileCatalogPage extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  override componentDidMount() {
    void this.load();
  }

  private readonly load = async () =>
    this.setState({ hasFailed: !(await this.props.dispatch({ type: 'uploadfiles/selectAll' })) });

  private readonly choose = (keys: readonly unknown[]) =>
    void this.props.dispatch({ type: 'uploadfiles/changeShowId', payload: keys.map(String) });

  override render() {
    const { newTree, showId } = this.props;
    return (
      <Row gutter={[16, 16]} style={{ margin: 0, padding: '12px 8px' }}>
        <Col xs={24} md={7}>
          <Card title={trStr('文件目录结构', 'File catalogues')}>
            {this.state.hasFailed && <ReadFailure retry={this.load} />}
            {/* The tree opens its first level only if it is there from the start. */}
            {newTree.length > 0 && (
              <Tree
                blockNode
                defaultExpandedKeys={['root']}
                selectedKeys={[...showId]}
                onSelect={this.choose}
                treeData={newTree.map(asTreeNode)}
              />
            )}
          </Card>
        </Col>
        <Col xs={24} md={17}>
          <CatalogDetailTabs key={showId.join()} showId={showId} />
        </Col>
      </Row>
    );
  }
}

const asTreeNode = ({ id, content, children }: CatalogueNode): TreeDataNode => ({
  key: id,
  title: trStr(content?.formData.showName),
  children: children.map(asTreeNode),
});

export default connectStore(({ uploadfiles: { newTree, showId } }) => ({ newTree, showId }))(FileCatalogPage);
