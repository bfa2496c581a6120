/*
 * Lists released projects with their review committees and lets the user change a committee in a
 * dialog. Projects and users are read together and flattened into rows, which are filtered here by
 * the search boxes. An edit writes just the judges of one project, after which the rows are read
 * again.
 */
import { Select } from 'antd';
import { useRef } from 'react';
import { Field } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { openRecord } from '@/components/RecordDialog';
import type { SearchHandle } from '@/components/SearchBoxes';
import { where } from '@/core/documents';
import { readCustomerNames } from '@/core/lookups';
import { dispatch } from '@/core/store';
import { englishNameIn, nameSeparator, trStr } from '@/core/utilsI18n';
import { idsIn } from '@/core/values';
import { usersOf } from '@/forms/widgets/parts/people';
import { RowsPage } from '@/lists/rows/RowsPage';
import { inPages, useRows } from '@/lists/rows/useRows';
import { PROJECT } from '../../records';
import { NOBODY } from '../committee';
import { membersOfCommittee } from '../members';
import { ProjectSearchForm } from './ProjectSearchForm';

/**
 * A project flattened for the table and the cards: judges holds the user ids for editing,
 * committee the same people as joined names for display.
 */
interface Row {
  id: string;
  projectNo: string;
  projectName: string;
  custName: string;
  manager: string;
  judges: readonly string[];
  committee: string;
}

/**
 * Fetches the whole list of projects at each read and filters it afterwards. A condition that
 * isn't given becomes '', which every text includes, so it excludes nothing.
 */
const read = inPages(async ({ projecCode = '', projectName = '', primaryMG = '' }): Promise<Row[]> => {
  const { collectionName } = PROJECT;
  const [projects, users] = await Promise.all([
    dispatch({ type: 'projectReviewerManagement/getReleaseProjectList', collectionName }),
    usersOf(''),
  ]);
  // Its result isn't used, but it has to finish before the rows are built, since englishNameIn
  // looks for the customer's name there.
  await readCustomerNames({ projects: projects.map(({ content }) => content.formData) });
  // An id without a user is shown as it is, so a member who can't be found doesn't vanish from the
  // committee.
  const nameOf = (id: string) => users.find((user) => user.id === id)?.name ?? id;
  const rows = projects.map(({ id, content: { formData } }) => {
    const judges = idsIn(formData.judges);
    return {
      id,
      projectNo: formData.projectNo ?? '',
      projectName: formData.projectName ?? '',
      custName: englishNameIn(formData, 'custName') ?? formData.custName ?? '',
      manager: formData.primaryMG ? nameOf(formData.primaryMG) : '',
      judges,
      committee: judges.map(nameOf).join(nameSeparator()),
    };
  });
  // All three conditions must hold, each as a part of the text and with regard to case: "12" finds
  // the number "2012-3". The manager is compared by the name on display, not by the stored id.
  return rows.filter(
    (row) =>
      row.projectNo.includes(projecCode) && row.projectName.includes(projectName) && row.manager.includes(primaryMG),
  );
});

/**
 * Writes a single field of the one project with this id and leaves the rest of its document alone.
 * The ids are joined by commas, so ['a', 'b'] is stored as "a,b".
 */
const keep = (id: string, judges: readonly string[]) =>
  dispatch({
    type: 'projectReviewerManagement/onChange',
    collectionName: PROJECT.collectionName,
    multipleCondition: {
      searchFactors: where({ id }),
      fieldFactors: [{ fieldName: 'content.formData.judges', fieldValue: judges.join() }],
    },
  });

/** The committee of each approved project, with which its next adjustment begins. */
export default function ProjectReviewersPage() {
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  // Lets the notice for an empty result clear the search boxes.
  const search = useRef<SearchHandle>(null);
  const change = async ({ id, projectName, judges }: Row) => {
    // Read at each opening and before the dialog is drawn, so that the select has its options from
    // the start.
    const members = await membersOfCommittee();
    openRecord<{ judges: string[] }>({
      title: projectName,
      size: 'small',
      initial: { judges: [...judges] },
      // The required rule on the field keeps an empty committee from being saved; once it is
      // saved, the rows are read anew to show the new names.
      save: (values) => keep(id, values.judges),
      onSaved: rows.renew,
      fields: (
        <Field
          label={trStr('评审会委员', 'Committee')}
          name="judges"
          size="full"
          rules={[{ required: true, message: trStr(...NOBODY) }]}
        >
          <Select mode="multiple" options={members.map(({ id: value, name: label }) => ({ value, label }))} />
        </Field>
      ),
    });
  };
  const operationsOf = (row: Row) => [{ text: trStr('编辑', 'Edit'), onClick: () => change(row) }];
  return (
    <RowsPage<Row>
      name={trStr('项目评审委员', 'Committees of projects')}
      search={<ProjectSearchForm ref={search} onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })} />}
      rows={rows}
      columns={[
        { key: 'projectNo', title: trStr('项目编号', 'Project no.'), dataIndex: 'projectNo', width: 120 },
        { key: 'projectName', title: trStr('项目名称', 'Project'), dataIndex: 'projectName', isFilling: true },
        { key: 'custName', title: trStr('客户名称', 'Customer'), dataIndex: 'custName', width: 240 },
        { key: 'manager', title: trStr('项目主办', 'Manager'), dataIndex: 'manager', width: 120 },
        { key: 'committee', title: trStr('评审会委员', 'Committee'), dataIndex: 'committee', width: 240 },
      ]}
      card={(row) => ({
        name: row.projectName,
        lines: [{ text: row.custName, value: row.projectNo }, { text: row.committee }],
        // A tap on a card opens the same dialog as the edit operation.
        onTap: () => void change(row),
      })}
      operations={operationsOf}
      nothing={
        <Nothing onReset={rows.isSearched ? () => search.current?.reset() : undefined}>
          {rows.isSearched
            ? trStr('没有符合条件的项目', 'No project fits the search')
            : trStr('还没有已批准的项目', 'No project is approved yet')}
        </Nothing>
      }
    />
  );
}
