import { FileQueryList } from './FileQueryList';

const QUERY = { configCode: 'FileManagementDebtor', serviceName: 'contract', collectionName: 'webfs_file' };

/** The files of the business partner who is signed in; the server knows whose these are. */
export default function DebtorFileListPage() {
  return (
    <FileQueryList
      queryCode="FileManagementDebtor"
      serviceName="contract"
      getDocumentsBySqlCodeParamObject={() => QUERY}
    />
  );
}
