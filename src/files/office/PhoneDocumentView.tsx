/*
 * Shows a result page for one stored office document, whose single button hands its id, name, type
 * and table to `pageDownload`; when no document was found, a request to save it on the PC takes
 * the place of the page.
 */
import { DownloadOutlined, FileDoneOutlined } from '@ant-design/icons';
import { Button, Result } from 'antd';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { pageDownload } from '../service';
import type { OpenDocument } from './openDocuments';

/**
 * Just the fields that the download passes on, so a caller needs no versions or rights to show
 * this page.
 */
type Shown = Pick<OpenDocument, 'id' | 'name' | 'typeName' | 'tableName'>;

/** A phone has no office-document control: a document can only be downloaded there. */
export function PhoneDocumentView({ document }: { document: Shown | undefined }) {
  if (!document) {
    return <Nothing>{trStr('请在PC端保存该文档！', 'Please save this document on the PC!')}</Nothing>;
  }
  const { id, name, typeName, tableName } = document;
  return (
    <Result
      icon={<FileDoneOutlined />}
      title={trStr('完成', 'Done')}
      subTitle={name}
      extra={
        <Button
          size="large"
          icon={<DownloadOutlined />}
          onClick={() => void pageDownload({ id, filename: name, typeName, tableName })}
        >
          {trStr('下载', 'Download')}
        </Button>
      }
    />
  );
}
