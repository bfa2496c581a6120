/*
 * Shows the department tree beside the form of the active department and the table of its people,
 * with a drawer for the person being edited. The records live in two store models: handlers
 * dispatch effects, these ask the server and then change the store, and the page draws itself
 * again from there. Both the active department and the active person are kept as ids and looked up
 * in the current data, so a saved change or a deletion shows without further steps. A form with
 * unsaved input is asked through its handle before another department opens or the drawer closes.
 */
import { DeleteOutlined } from '@ant-design/icons';
import { Button, Drawer } from 'antd';
import { useRef } from 'react';
import { Actions } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { ReadFailure } from '@/components/ReadFailure';
import { Section } from '@/components/Section';
import { StandardTable } from '@/components/table/StandardTable';
import { usePhone } from '@/core/device';
import { tellFailure } from '@/core/request';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { NameLink } from '@/lists/rows/RowsPage';
import '../models/organizationTree';
import '../models/personalList';
import { type Content, type Entry, ROOT } from '../service';
import { findNode } from '../treeUtils';
import { DepartmentTree } from './DepartmentTree';
import styles from './departments.module.css';
import { EntryForm, type EntryHandle } from './EntryForm';

/**
 * The schema "{}" has no properties, so EntryForm shows the hint to choose a template instead of
 * fields.
 */
const empty = (title: string): Content => ({ info: { title }, schema: '{}', formData: {} });

/** A free tree of departments, and the people of each, with whatever fields their forms have. */
export default function CustomerInfoManagementPage() {
  const { tree, activeID } = useStore(({ organizationTree }) => organizationTree);
  // Null while no department is open; `open` then has nothing to ask.
  const form = useRef<EntryHandle>(null);
  // The templates are loaded along with the tree because the dialog that offers them only reads
  // the store. Their model is registered by EntryForm's import of chooseTemplate. If either load
  // fails, the whole look-up fails and the tree isn't drawn.
  const { isLoading, hasFailed, failure, retry } = useLookUp('', async () => {
    await Promise.all([
      dispatch({ type: 'organizationTree/initializeTree' }),
      dispatch({ type: 'customer-templateList/getTemplateList' }),
    ]);
  });
  // Null when nothing is active or the id is no longer in the tree; the page then asks the user to
  // choose a department.
  const active = tree && findNode(tree, activeID);

  // Hands the promise on, as the callers treat a failure differently: the tree's handler reports
  // it with tellFailure, the page's action returns it to Page.
  const create = (parentID: string) =>
    dispatch({ type: 'organizationTree/createOrganization', parentID, content: empty('未命名部门') });
  // The title is looked up when the question is asked, so it is the current one even after a
  // renaming.
  const remove = (id: string) =>
    askToDelete(
      [{ name: (tree && findNode(tree, id)?.content.info.title) ?? '' }],
      trStr('下级部门及其人员将一并删除。', 'The departments below it and all their people are deleted, too.'),
      () => dispatch({ type: 'organizationTree/deleteOrganization', id }),
    );
  // The question comes before the change of activeID, because the fields are mounted anew for
  // another id and what was typed would be gone.
  const open = async (id: string) => {
    if (await (form.current?.mayLeave() ?? true)) await dispatch({ type: 'organizationTree/setActiveID', id });
  };
  return (
    <Page
      name={trStr('部门与人员信息', 'Departments and people')}
      actions={[
        {
          text: trStr('新增部门', 'Add'),
          kind: active ? undefined : 'main',
          // New departments from here stand at the top level, whichever one is active; those below
          // another are made in the tree.
          onClick: () => create(ROOT),
        },
      ]}
    >
      {hasFailed && <ReadFailure failure={failure} retry={retry} />}
      {isLoading && !tree && <LoadingRows />}
      {tree && !hasFailed && (
        <div className={styles.container}>
          <aside className={styles.organizationTreeCard}>
            <DepartmentTree
              tree={tree}
              activeID={activeID}
              createHandler={(id) => create(id).catch(tellFailure)}
              deleteHandler={(id) => void remove(id)}
              detailsHandler={(id) => void open(id)}
            />
          </aside>
          {active ? (
            <div>
              <EntryForm
                ref={form}
                entry={active}
                templateType="1"
                update={(changed) => dispatch({ type: 'organizationTree/updateOrganization', ...changed })}
              />
              <People departmentID={active.id} />
            </div>
          ) : (
            <Nothing>{trStr('请选择一个部门', 'Please choose a department')}</Nothing>
          )}
        </div>
      )}
    </Page>
  );
}

/**
 * The people of one department. It has its own form handle, apart from that of the department's
 * form above it.
 */
function People({ departmentID }: { departmentID: string }) {
  const isPhone = usePhone();
  const { list, activeID } = useStore(({ personalList }) => personalList);
  const form = useRef<EntryHandle>(null);
  // React keeps this component when another department is opened, so the look-up gets the
  // department's id to tell one list from the next.
  const { isLoading, hasFailed, failure, retry } = useLookUp(departmentID, () =>
    dispatch({ type: 'personalList/getPersonalList', departmentID }),
  );
  // An id that isn't in the list, such as that of a person just deleted, finds nobody, and the
  // drawer closes.
  const active = list.find(({ id }) => id === activeID);
  // Without an id it clears the active person, which closes the drawer.
  const show = (id?: string) => void dispatch({ type: 'personalList/setActiveID', id });
  // If the user would rather keep the unsaved input, activeID stays and so does the drawer.
  const close = async () => {
    if (await (form.current?.mayLeave() ?? true)) show();
  };
  const remove = ({ id, content }: Entry) =>
    askToDelete([{ name: content.info.title }], undefined, () => dispatch({ type: 'personalList/deletePersonal', id }));
  return (
    <Section
      title={trStr('人员', 'People')}
      extra={
        <Actions
          actions={[
            {
              text: trStr('新增人员', 'Add a person'),
              // The person is stored at once under a placeholder title; name and fields are filled
              // in later through the drawer.
              onClick: () =>
                dispatch({ type: 'personalList/createPersonal', departmentID, content: empty('未命名个人信息') }),
            },
          ]}
        />
      }
    >
      <StandardTable<Entry>
        rowKey="id"
        hidePagination
        loading={isLoading}
        data={{ list: hasFailed ? [] : [...list] }}
        empty={
          hasFailed ? (
            <ReadFailure failure={failure} retry={retry} />
          ) : (
            <Nothing isInside>{trStr('还没有人员', 'Nobody yet')}</Nothing>
          )
        }
        columns={[
          {
            key: 'name',
            title: trStr('用户姓名', 'Name'),
            isFilling: true,
            render: (_, { id, content }) => <NameLink onClick={() => show(id)}>{content.info.title}</NameLink>,
          },
          {
            key: 'options',
            title: trStr('选项', 'Options'),
            width: 96,
            render: (_, person) => (
              <Button
                type="text"
                size="small"
                aria-label={trStr('删除', 'Delete')}
                icon={<DeleteOutlined />}
                onClick={() => void remove(person)}
              />
            ),
          },
        ]}
      />
      <Drawer
        open={Boolean(active)}
        className={styles.personalFormCard}
        title={trStr('个人信息', 'Personal data')}
        size={isPhone ? '88%' : 720}
        onClose={() => void close()}
        destroyOnHidden
      >
        {active && (
          <EntryForm
            ref={form}
            entry={active}
            templateType="2"
            update={(changed) => dispatch({ type: 'personalList/updatePersonal', ...changed })}
          />
        )}
      </Drawer>
    </Section>
  );
}
