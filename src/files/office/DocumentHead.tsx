/*
 * Draws the bar above an open document: its name, its version and the ways to save it. The current
 * version goes through `pageDownload`, while an earlier one is read by `readEarlier` and then
 * saved here under a name of its own. The menu of earlier versions appears only when there are
 * some, and shows them in reverse order without changing the list that was passed in.
 */
import { DownloadOutlined, HistoryOutlined } from '@ant-design/icons';
import { Button, Dropdown, Typography } from 'antd';
import type { ReactNode } from 'react';
import { saveAs } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { pageDownload } from '../service';
import styles from './officeDocument.module.css';
import { type OpenDocument, readEarlier, type Version } from './openDocuments';

interface Props {
  document: OpenDocument;
  /** Further buttons. */
  children?: ReactNode;
}

export function DocumentHead({ document, children }: Props) {
  const { id, name, typeName, tableName, earlier } = document;
  // The version number goes into the file name, as in "Contract (3).docx", so that saved versions
  // can be told apart. Nothing is saved when no file came back.
  const saveEarlier = async (version: Version) => {
    const file = await readEarlier(document, version);
    if (file) saveAs(file, `${name} (${version.fileVersion}).${typeName}`);
  };
  return (
    <header className={styles.head}>
      <div className={styles.name}>
        <Typography.Title level={1} ellipsis>
          {name}
        </Typography.Title>
        <Typography.Text type="secondary">{describe(document)}</Typography.Text>
      </div>
      {earlier.length > 0 && (
        <Dropdown
          trigger={['click']}
          menu={{
            items: earlier.toReversed().map((version) => ({
              key: version.fileVersion,
              label: describe(version),
              onClick: () => void saveEarlier(version),
            })),
          }}
        >
          <Button icon={<HistoryOutlined />}>{trStr('下载旧版本', 'Earlier versions')}</Button>
        </Dropdown>
      )}
      <Button
        icon={<DownloadOutlined />}
        onClick={() => void pageDownload({ id, filename: name, typeName, tableName })}
      >
        {trStr('下载', 'Download')}
      </Button>
      {children}
    </header>
  );
}

/**
 * Serves the open document as well as the entries of the menu. Without a version number the text
 * stays empty, and without a time the author is left out too. Cutting at 16 characters drops the
 * seconds: "2026-01-05 13:30:00" becomes "2026-01-05 13:30".
 */
function describe({ fileVersion, changedBy, changedTime }: Version): string {
  if (!fileVersion) return '';
  const version = trStr(`第 ${fileVersion} 版`, `Version ${fileVersion}`);
  return changedTime ? `${version} · ${changedBy} · ${changedTime.slice(0, 16)}` : version;
}
