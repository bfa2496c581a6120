import { hrefOf, openTab } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { ActionButton } from './ActionButton';
import type { ListColumn, ListRow } from './contract';

interface Linked {
  /** Key of the column that leads to the record. */
  column: string;
  /** The screen of the record. */
  path: string;
  /** Besides released records, which others are only looked at. */
  isClosed?: (row: ListRow) => boolean;
}

/** Released records are only looked at, until somebody opens them for changes. */
export const linkTo =
  ({ column, path, isClosed }: Linked) =>
  (columns: ListColumn[]): ListColumn[] => {
    const render = (_: unknown, row: ListRow) => {
      const { id, status, content } = row;
      const readonlyPage = status === 'RELEASE' || isClosed?.(row) || undefined;
      return content && <a href={hrefOf(path, { id, readonlyPage })}>{String(content.formData[column] ?? '')}</a>;
    };
    return columns.map((one) => (one.key === column ? { ...one, render } : one));
  };

/** "V3.0", or "V2.0*" for what has been changed since. */
export function versionLabel({ status, version }: { id?: unknown; status?: unknown; version?: unknown }): string {
  if (status === 'NEW') return '–';
  if (status === 'RELEASE') return `V${version}.0`;
  return status === 'MODIFIED' ? `V${Number(version) - 1}.0*` : '';
}

export const versionColumn = (): ListColumn => ({
  key: 'version',
  title: trStr('版本号', 'Version'),
  width: 90,
  render: (_, row) => versionLabel(row),
});

/** The version of a record, and the way to the earlier ones. */
export const versionColumns = (path: string): ListColumn[] => [
  versionColumn(),
  {
    key: 'versions',
    width: 50,
    render: (_, { id, status }) =>
      ['RELEASE', 'MODIFIED'].includes(String(status)) && (
        <ActionButton.Version onClick={() => openTab(path, { id })} />
      ),
  },
];
