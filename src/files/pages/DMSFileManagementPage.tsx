import { FileQueryList } from './FileQueryList';

const QUERY = { configCode: 'DMSFileManagement', serviceName: 'archive', collectionName: 'webfs_file' };

/** Finds files of one of six kinds of business: introducers, credit, factoring, contracts, collection, lawsuits. */
export default function DMSFileManagementPage() {
  return (
    <FileQueryList queryCode="DMSFileManagement" serviceName="archive" getDocumentsBySqlCodeParamObject={() => QUERY} />
  );
}
