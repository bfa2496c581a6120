/** The contracts of a deal in a step of its process: which there are, what each still lacks, and what mends it. */
import { CheckOutlined } from '@ant-design/icons';
import { createContext, type ReactNode, useContext, useMemo, useRef, useState } from 'react';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { StateMark } from '@/components/StateMark';
import { isPhone } from '@/core/device';
import type { FormValues } from '@/core/documents';
import { offer } from '@/core/expressions';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import type { FormPageHandle } from '@/engine/contract';
import type { DrawnByCode } from '@/engine/handed';
import SysDocument, { type SysDocumentProps } from '@/forms/SysDocument';
import type { ListColumn, ListRow, WrapColumns } from '@/lists/contract';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import type { SealingWays } from '../signing/sealRules';
import { AddContract, type Offer } from './AddContract';
import { ContractLink } from './ContractLink';
import { isSignedIn } from './filing';
import { RowSigning } from './RowSigning';
import { type ContractRow, rowsOf } from './records';
import type { Shown } from './shown';
import { type Missing, missingOf, type Standing, standingsOf, UNKNOWN } from './standing';

interface Props extends Partial<SysDocumentProps> {
  place: UnitPlace;
  context: FormValues;
  /** Which rows are drawn; the others stay in the list and are saved with it. */
  shows?: (row: ContractRow) => boolean;
  /** The contracts are sealed and signed here; elsewhere they are drawn up. */
  isSealing?: boolean;
  /** How the parties seal, where that was chosen. */
  ways?: SealingWays;
  extra?: ReactNode;
  /** Contracts that users can add to the list. */
  offers?: () => Promise<readonly Offer[]>;
  /** What is still missing; for steps that are complete by a check of their own. */
  check?: () => Promise<string | undefined>;
  /** What controls of the template find in `page`, besides. */
  operations?: Readonly<Record<string, unknown>>;
}

const ShownList = createContext<Shown | undefined>(undefined);

type Own = 'wrapColumns' | 'page' | 'readonlyPage' | 'beforeOnClick';
export const ContractRows = Rows as DrawnByCode<Props, Own>;

function Rows({
  place,
  context: told,
  shows = () => true,
  isSealing = false,
  ways,
  extra,
  check,
  offers,
  operations,
  ...form
}: Props) {
  const page = useRef<FormPageHandle>(null);
  const [list, setList] = useState<FormValues>({});
  const rows = rowsOf(list).filter(shows);
  /** Where no server has begun the list, it is made here. */
  const [made, setMade] = useState('');
  const listId = String(told.contractListUniqueId || made);
  const context = useMemo<FormValues>(() => ({ ...told, contractListUniqueId: listId }), [told, listId]);
  const standings = useStandings(rows, () => standingsOf(rows, { place, listId, deal: context }));
  const isReadonly = taskGuide.isTaskGuideReadOnlyPage({ props: place });
  const shown = useMemo<Shown>(
    () => ({ place, context, isSealing, isReadonly, ways, standings, page: () => page.current }),
    [place, context, isSealing, isReadonly, ways, standings],
  );
  const latest = useRef({ shows, standings });
  latest.current = { shows, standings };
  const refData = useMemo(() => {
    const wrapColumns = withStandings(isSealing);
    const showInfo = offer(() => latest.current.standings.retry());
    /** What is done with a contract goes by the list as it is stored. */
    const beforeOnClick = offer(() => {
      const isStored = !page.current?.isUnsaved;
      if (!isStored) message.warning(trStr('请先保存合同清单', 'Please save the list of contracts first'));
      return isStored;
    });
    return {
      ...context,
      readonlyPage: isReadonly,
      beforeOnClick,
      ...form.refData,
      wrapColumns,
      showsRow: (row: ContractRow) => latest.current.shows(row),
      page: {
        state: context,
        wrapColumns,
        showInfo,
        showFileCancel: showInfo,
        showQrCodeCancel: showInfo,
        ...operations,
      },
    };
  }, [form.refData, isSealing, isReadonly, context, operations]);
  const adding = offers && !isReadonly && (
    <AddContract offers={offers} onAdd={async (given) => (await import('./openContract')).addContract(given, shown)} />
  );
  return (
    <ShownList value={shown}>
      {(extra || adding || standings.hasFailed) && (
        <Section
          extra={
            <>
              <LookUpFailure {...standings} />
              {extra}
              {adding}
            </>
          }
        >
          {null}
        </Section>
      )}
      <SysDocument
        ref={page as never}
        serviceName="contract"
        id={listId}
        readonlyPage={isReadonly}
        hideButtons={Boolean(check)}
        buttonOnClick={refData.page}
        // Later steps find the list by the context.
        onDataCreate={async ({ id, auditFormData }) => {
          if (listId) return;
          const contractListUniqueId = auditFormData?.uniqueId ?? id;
          setMade(contractListUniqueId);
          await taskGuide.setProcInstContext({ props: place }, { contractListUniqueId });
        }}
        {...taskGuide.getTaskGuideProps({ props: place })}
        {...form}
        refData={refData}
        onLoaded={(loaded) => setList(loaded.getFormData())}
        onFormChange={(before, changed) => setList({ ...before, ...changed })}
      />
      {check && (
        <CompleteStep
          place={place}
          check={async () => {
            const missing = await check();
            standings.retry();
            return missing;
          }}
        />
      )}
    </ShownList>
  );
}

/** Until the newest answer is there, the former one stands. */
function useStandings(
  rows: readonly ContractRow[],
  ask: () => Promise<ReadonlyMap<string, Standing>>,
): Shown['standings'] {
  const known = useRef<ReadonlyMap<string, Standing>>(undefined);
  const of = rows.map(({ id, contractId, contractCode, isFormContract }) => [
    id,
    contractId,
    contractCode,
    isFormContract,
  ]);
  const asked = useLookUp(rows.length ? JSON.stringify(of) : undefined, ask);
  known.current = asked.value ?? known.current;
  const { hasFailed, retry } = asked;
  const value = known.current;
  // biome-ignore lint/correctness/useExhaustiveDependencies: `retry` does the same in every drawing
  return useMemo(() => ({ value, hasFailed, retry }), [value, hasFailed]);
}

const rowOf = ({ content }: ListRow) => content?.formData as unknown as ContractRow;

/** A cell that tells how the row's contract stands. */
function Told({
  row,
  tell,
}: {
  row: ListRow;
  tell: (standing: Standing, shown: Shown, row: ContractRow) => ReactNode;
}) {
  const shown = useContext(ShownList);
  const contract = rowOf(row);
  const standing = shown?.standings.value?.get(contract.id);
  return shown && (standing || shown.standings.value) ? tell(standing ?? UNKNOWN, shown, contract) : null;
}

const telling =
  (tell: (standing: Standing, shown: Shown, row: ContractRow) => ReactNode): ListColumn['render'] =>
  (_, row) => <Told row={row} tell={tell} />;

const tick = (title: readonly [string, string], isDone: (standing: Standing) => boolean): ListColumn => ({
  key: title[1],
  title: trStr(...title),
  width: 40,
  align: 'center',
  sorter: false,
  render: telling((standing) => {
    // An empty cell reads as a dash.
    if (!isDone(standing)) return <i />;
    return <CheckOutlined style={{ color: 'var(--ant-color-success)' }} aria-label={trStr('已完成', 'Done')} />;
  }),
});

const written = () => tick(['生成', 'Text'], ({ text, isFiled }) => text === 'current' || isFiled);

/** The firm has sealed as soon as it asks the others to sign; what all have signed is filed. */
const sealed = () => [
  tick(['盖章', 'Seal'], ({ isFiled, signing }) => isFiled || signing === 'waiting'),
  tick(['归档', 'Filed'], ({ isFiled }) => isFiled),
];

const MISSING: Readonly<Record<Missing, readonly [chinese: string, english: string]>> = {
  contract: ['合同信息', 'Contract data'],
  text: ['合同文件', 'Text'],
  newText: ['重新生成文件', 'New text: the data changed'],
  signedAgain: ['重新签署', 'New signatures: refused'],
  signatures: ['各方签字', 'Signatures'],
  seal: ['盖章版合同', 'Sealed copy'],
};

const TICKED: readonly unknown[] = ['select', 'selectSupp'];

/** The template says which fields of a row stand there; how its contract is comes between and behind them. */
const withStandings =
  (isSealing: boolean): WrapColumns =>
  (columns) => {
    const own = columns
      .filter(({ key }) => key !== OPERATION)
      .map((column): ListColumn => {
        if (column.key === 'contractCode') {
          return { ...column, render: telling((_, shown, row) => <ContractLink row={row} shown={shown} />) };
        }
        if (column.key === 'traderDisplay') {
          const render: ListColumn['render'] = (value, row, at) =>
            trStr(undefined, rowOf(row).traderEnDisplay) ?? column.render?.(value, row, at);
          return { ...column, render };
        }
        if (column.key !== 'missing') return column;
        const render = telling((standing, shown, row) => {
          // Nobody waits for what isn't to be signed.
          const isSigned = shown.isSealing || isSignedIn(taskGuide.getProcDefId({ props: shown.place }), row);
          const missing = isSigned ? missingOf(standing, shown.isSealing) : undefined;
          return missing ? <StateMark kind="waiting">{trStr(...MISSING[missing])}</StateMark> : '–';
        });
        return { ...column, sorter: false, render };
      });
    // A card begins with what kind of contract it is.
    if (isPhone()) own.sort((one, other) => Number(TICKED.includes(one.key)) - Number(TICKED.includes(other.key)));
    const ticks = isPhone() ? [] : [written(), ...(isSealing ? sealed() : [])];
    const at = own.findIndex(({ key }) => key === 'missing') + 1;
    const operations: ListColumn = {
      key: OPERATION,
      title: trStr('操作', 'Operations'),
      width: isSealing ? 120 : 64,
      fixed: 'right',
      sorter: false,
      render: telling((standing, shown, row) => <RowSigning row={row} standing={standing} shown={shown} />),
    };
    return [...own.toSpliced(at || own.length, 0, ...ticks), operations];
  };
