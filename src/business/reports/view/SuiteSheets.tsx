/*
 * Shows the panes of a report under tabs, one open at a time, and lets a template that isn't
 * readonly gain and lose panes. The parent owns the panes: adding, removing and editing hand a new
 * list to onChange, and the screen follows once that list comes back as a prop. The component
 * itself keeps only the key of the chosen tab, from which each render finds the open pane.
 */
import { PlusOutlined } from '@ant-design/icons';
import { type ReactNode, useState } from 'react';
import { type Action, Actions } from '@/components/Actions';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import { ask } from '@/core/notices';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { ReaderNames } from '@/forms/grid/ReaderNames';
import { newPane, type PaneContent, type SheetPane } from '../panes';
import { readersOfPane, withoutPane } from '../sheets/following';
import { FinancialReportTemplateSheet, FinancialStatementSheet } from '../sheets/widgets';
import styles from './suite.module.css';

interface Props {
  panes: readonly SheetPane[];
  /** Those that have tabs; all, unless it says otherwise. */
  isShown?: (pane: SheetPane) => boolean;
  /** The sheets can be designed; otherwise they are a customer's. */
  isTemplate?: boolean;
  readonly?: boolean;
  /** Checks name the sheets by their numbers. */
  hasChecks?: boolean;
  onChange?: (panes: SheetPane[]) => void;
}

/** The sheets of a suite, a tab for each. */
export function SuiteSheets({
  panes,
  isShown = () => true,
  isTemplate,
  readonly,
  hasChecks,
  onChange,
}: Props): ReactNode {
  const shown = panes.filter(isShown);
  const [chosen, choose] = useState<string>();
  // The first shown pane stands in when nothing is chosen yet, or when the chosen key belongs to a
  // pane that was removed or is hidden. It is undefined only when no pane is shown.
  const open = shown.find(({ key }) => key === chosen) ?? shown[0];

  const add = () => {
    const pane = newPane(30, 200);
    // The new pane goes to the end, so the numbers of the others stay as they are.
    onChange?.([...panes, pane]);
    choose(pane.key);
  };
  const remove = async (pane: SheetPane) => {
    // Found before the question, so that the user sees which formulas lose their source while it
    // is still possible to say no.
    const readers = readersOfPane(panes, pane);
    const isAgreed = await ask({
      title: trStr('删除报表页', 'Delete the sheet'),
      content: (
        <>
          <p>{nameOf(pane)}</p>
          {readers.length > 0 && (
            <>
              {trStr(
                '以下公式用到本页，删除后将无法计算：',
                'These formulas use the sheet and can’t be computed without it:',
              )}
              <ReaderNames readers={readers} />
            </>
          )}
          {hasChecks &&
            trStr('请同时核对“发布时校验”中的报表页序号。', 'Please also look at the sheet numbers of the checks.')}
        </>
      ),
      okText: trStr('删除', 'Delete'),
      okButtonProps: { danger: true },
    });
    if (!isAgreed) return;
    const at = panes.indexOf(pane);
    // The left neighbour opens next: of three panes, removing the third (at 2) chooses the second.
    // Removing the first chooses its own key, which no longer matches, so the first of the
    // remaining ones opens.
    choose(panes[Math.max(0, at - 1)]?.key);
    onChange?.(withoutPane(panes, pane));
  };
  // Deleting counts all panes, not just the shown ones, and isn't offered for the last one.
  const actions: Action[] =
    isTemplate && !readonly
      ? [
          ...(open && panes.length > 1
            ? [{ text: trStr('删除本页', 'Delete this sheet'), onClick: () => remove(open) }]
            : []),
          { text: trStr('新增报表页', 'Add a sheet'), icon: <PlusOutlined />, onClick: add },
        ]
      : [];
  const Sheet = isTemplate ? FinancialReportTemplateSheet : FinancialStatementSheet;
  // The open pane is found by identity, which works because it was taken from this same list.
  // Changes are merged one level deep: a key that is sent replaces its old value whole, the others
  // stay.
  const changeContent = (changed: PaneContent) =>
    onChange?.(panes.map((pane) => (pane === open ? { ...pane, content: { ...pane.content, ...changed } } : pane)));

  // Tab numbers are places in the full list. With the second of three panes hidden, the tabs read
  // 1 and 3, which keeps them in step with checks that go by number.
  return (
    <section className={styles.sheets}>
      <div className={styles.tabs}>
        <PageTabs
          isInBody
          tabs={shown.map((pane) => ({ key: pane.key, text: `${panes.indexOf(pane) + 1}、${nameOf(pane)}` }))}
          open={open?.key ?? ''}
          onOpen={choose}
        />
        <Actions actions={actions} />
      </div>
      {open ? (
        <div className={styles.sheet}>
          <Sheet
            key={open.key}
            data={open.content}
            panes={panes}
            readonlyPage={readonly}
            onChange={changeContent}
            onPanesChange={onChange}
          />
        </div>
      ) : (
        <Nothing>{trStr('该财报没有报表页', 'This report has no sheets')}</Nothing>
      )}
    </section>
  );
}

const nameOf = ({ content }: SheetPane): string =>
  englishIfKnown(content.formData?.name ?? '') || trStr('未命名', 'Unnamed');
