/*
 * Shows the catalogue chosen in a tree in three tabs: its form, the catalogues below it and its
 * files. The tree and the file list live in the uploadfiles store, so changes are dispatched there
 * and the tabs render again from it. Deleting a catalogue first reads its files and the tree anew,
 * and goes on only if both are empty below it.
 */
import { Button, Spin, Tabs, Typography } from 'antd';
import { Component, useCallback, useEffect, useState } from 'react';
import type { CatalogueNode } from '@/admin/params/paramUtil';
import { askToDelete } from '@/components/askToDelete';
import { later } from '@/components/later';
import { InnerTable } from '@/components/table/InnerTable';
import { RowActions } from '@/components/table/RowActions';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { dispatch, getState, useStore } from '@/core/store';
import { flatTree } from '@/core/trees';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import styles from '../files.module.css';
import { getFileList } from '../service';
import type { FileRecord } from '../types';
import { chooseCatalogue } from './chooseCatalogue';
import { FileTable } from './FileTable';

// Forms hold files, so the form page can't be loaded before them.
const SysDocument = later(
  () => import('@/forms/SysDocument'),
  () => <Spin />,
);

interface Props {
  /** The keys chosen in the catalogue tree. */
  showId: readonly string[];
}

export class CatalogDetailTabs extends Component<Props> {
  override render() {
    // Only the first key counts. With nothing chosen it is undefined, which disables the last two
    // tabs and makes the first ask for a choice.
    const [id] = this.props.showId;
    return (
      <div>
        <Tabs
          className={styles.tabs}
          items={[
            { key: 'basic', label: trStr('基本信息', 'Basic data'), children: <CatalogBasicInfo id={id} /> },
            {
              key: 'lower',
              label: trStr('下级目录', 'Lower catalogues'),
              disabled: !id,
              children: id && <LowerCatalogues id={id} />,
            },
            {
              key: 'files',
              label: trStr('文件列表', 'Files'),
              disabled: !id,
              // Read with the catalogue, so that they are there when somebody looks.
              forceRender: true,
              children: id && <CatalogueFiles id={id} />,
            },
          ]}
        />
      </div>
    );
  }
}

const reload = () => void dispatch({ type: 'uploadfiles/reload' });

function CatalogBasicInfo({ id }: { id: string | undefined }) {
  if (!id) {
    return <Typography.Text type="secondary">{trStr('请选择目录', 'Please choose a catalogue')}</Typography.Text>;
  }
  if (id === 'root') return <h3>{trStr('此目录为根目录', 'This is the root catalogue')}</h3>;
  // The key makes React mount a new form for another catalogue, so no input of the previous one
  // stays behind.
  return <SysDocument key={id} code="fileManagement" serviceName="webfs" id={id} onDataCreate={reload} />;
}

function LowerCatalogues({ id }: { id: string }) {
  const tree = useStore(({ uploadfiles }) => uploadfiles.newTree);
  const add = async () => {
    // Loaded on demand for the same reason as SysDocument: a static import would close the circle
    // between forms and files.
    const { openForm } = await import('@/forms/openForm');
    const added = await openForm({
      code: 'fileManagement',
      service: 'webfs',
      title: ['新增目录', 'New catalogue'],
      props: { appendData: { parentId: id } },
    });
    if (added) reload();
  };

  const remove = async ({ id: deleteId, content }: CatalogueNode) => {
    if (!(await askToDelete([{ name: englishIfKnown(content?.formData.showName ?? '') }]))) return;
    // A failed read gives no array and ends the deletion below. An empty array is different: it
    // says that the catalogue holds no files.
    const files = await getFileList(inCatalogue(deleteId)).catch(tellFailure);
    // The tree may be hours old, and colleagues add catalogues too.
    if (!files || !(await dispatch({ type: 'uploadfiles/reload' }))) return;
    // Taken from the store and not from the tree above, which belongs to the render before the
    // reload. With no children but two files, for example, the warning appears and nothing is
    // deleted.
    const catalogue = findNode(getState().uploadfiles.newTree, deleteId);
    // What lies in a deleted catalogue could no longer be reached.
    if (catalogue?.children.length || files.length) {
      message.warning(trStr('目录下还有下级目录或文件，不能删除', 'The catalogue still holds catalogues or files'));
      return;
    }
    // If the fresh tree no longer has the catalogue, there is nothing left to delete.
    if (catalogue) await dispatch({ type: 'uploadfiles/apiDeleteCatalog', _data: { deleteId } });
  };

  return (
    <>
      {/* The files of processes have one catalogue, which the tree shows without any below it. */}
      {id !== 'flowCatalog' && (
        <Button type="primary" onClick={() => void add().catch(tellFailure)} style={{ marginBottom: 16 }}>
          {trStr('新增', 'Add')}
        </Button>
      )}
      <InnerTable
        rowKey="id"
        dataSource={findNode(tree, id)?.children.map((node) => ({ ...node, node, children: undefined }))}
        columns={[
          {
            title: trStr('目录名称', 'Catalogue'),
            render: (_, { content }) => englishIfKnown(content?.formData.showName ?? ''),
          },
          { title: trStr('目录标识', 'Name in processes'), dataIndex: ['content', 'formData', 'catalogueName'] },
          {
            title: trStr('操作', 'Actions'),
            width: 72,
            // The row's own children were set to undefined so that lower levels don't appear as
            // nested rows. The actions therefore get the node that the row was made from, with its
            // children.
            render: (_, { node }) => (
              <RowActions
                actions={[
                  { text: trStr('编辑', 'Edit'), onClick: () => chooseCatalogue([node.id]) },
                  { text: trStr('删除', 'Delete'), onClick: () => remove(node) },
                ]}
              />
            ),
          },
        ]}
      />
    </>
  );
}

function CatalogueFiles({ id }: { id: string }) {
  const files = useStore(({ uploadfiles }) => uploadfiles.filesList);
  // Belongs to the uploadfiles model as a whole, not just to this list, so it can't tell whether
  // the files of this catalogue have arrived; status does that.
  const isLoading = useStore(({ loading }) => Boolean(loading.models.uploadfiles));
  // Until they are read, the files of another catalogue may stand in the store.
  const [status, setStatus] = useState<'loading' | 'read' | 'failed'>('loading');
  // Changes only with the id, so the effect below reads once for each catalogue and not at every
  // render. The same function serves as retry after a failure.
  const load = useCallback(async () => {
    setStatus('loading');
    const read = await dispatch({ type: 'uploadfiles/apiGetFileList', _data: inCatalogue(id) });
    setStatus(read ? 'read' : 'failed');
  }, [id]);
  useEffect(() => void load(), [load]);
  // Sends along the filter that load uses, so that the deletion carries the catalogue on display
  // as well as the file's id.
  const remove = (file: FileRecord) =>
    dispatch({ type: 'uploadfiles/apiDeleteFile', _data: { deleteId: file.id, selectData: inCatalogue(id) } });
  return (
    <FileTable
      files={status === 'read' ? files : []}
      loading={isLoading}
      retry={status === 'failed' ? load : undefined}
      onDelete={remove}
    />
  );
}

/**
 * The one shape of the filter by catalogue, shared by the tab's list, its deletions and the check
 * before a catalogue is deleted.
 */
const inCatalogue = (catalogId: string) => ({ content: { formData: { catalogId } } });

/**
 * Searches all levels, not just the top one, and gives undefined for an id that the tree doesn't
 * hold.
 */
const findNode = (nodes: readonly CatalogueNode[], id: string) => flatTree(nodes).find((node) => node.id === id);
