import { Col, Row } from 'antd';
import { useStore } from '@/core/store';
import { CatalogDetailTabs } from './CatalogDetailTabs';
import { CatalogTree } from './CatalogTree';
import '../models/uploadfiles';

/** Where the file catalogues are looked after: the tree, and beside it the chosen catalogue. */
export default function FileCatalogPage() {
  const showId = useStore(({ uploadfiles }) => uploadfiles.showId);
  return (
    <Row gutter={[0, 16]} style={{ padding: '12px 16px' }}>
      <Col xs={24} md={6}>
        <CatalogTree />
      </Col>
      <Col xs={24} md={{ span: 17, offset: 1 }}>
        <CatalogDetailTabs key={showId.join()} showId={showId} />
      </Col>
    </Row>
  );
}
