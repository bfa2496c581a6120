/*
 * Shows or edits the credit report on one limit. When the report is outdated or another form was
 * picked, readReport fetches the figures, and take lays them over the loaded form and renews
 * headings, parties and the list of readers that failed. Later edits pass through follow, which
 * adds up amounts and protects parties in use, while isWhole stops validation as long as something
 * is unread. The parent starts a refresh or a change of form through the ref.
 */
import { ExclamationCircleFilled } from '@ant-design/icons';
import { omit } from 'lodash-es';
import { type ReactNode, type Ref, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered, useLookUp } from '@/components/lookUp';
import type { FormValues } from '@/core/documents';
import { offer } from '@/core/expressions';
import { addAmounts } from '@/core/money';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import { FormContents } from '@/forms/FormContents';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { factsOf } from '../facts';
import { headingsOf, withHeadings } from '../headings';
import { withTotals } from '../overview';
import { type CreditReport, type OverviewRow, REPORT, type ReportCode } from '../records';
import { refreshedValues } from '../refreshing';
import { reopenUnlessRight } from '../reopening';
import { numbered, obligorsIn, partiesIn, type ReportReader, rolesField, totalsOf } from '../reportReaders';
import {
  firstPageOf,
  isOutdated,
  type ReadReport,
  type Reported,
  readNow,
  readReport,
  reportCodeOf,
  withSums,
} from '../reports';
import { getRoleInfo, type RoleRow } from '../roles';
import styles from './reports.module.css';

export interface ReportHandle {
  /** Reads anew what the system knows; what the analyst wrote stays. */
  refresh(): Promise<void>;
  /** Goes on with another form. */
  pick(code: string): void;
  /**
   * The form on show: the picked one, or else the one settled when the component mounted.
   */
  readonly code: string;
}

interface Props {
  limit: Reported;
  /** The report on the first limit, with whose first page the others begin. */
  first?: CreditReport;
  place: UnitPlace;
  context: FormValues;
  isReadonly: boolean;
  isDone: (form: FormPageHandle) => Promise<boolean>;
  /** When the figures on show were read. */
  onRead: (time: string | undefined) => void;
  ref?: Ref<ReportHandle>;
}

/** The report on one limit, filled with what the system knows; the analyst adds his own words. */
export function ReportForm({ limit, first, place, context, isReadonly, isDone, onRead, ref }: Props) {
  const stored = limit.report?.content.formData;
  // Undefined until another form is picked. From then on it outranks ownCode, forces a read, and
  // makes each save carry isTemplatePicked.
  const [picked, setPicked] = useState<string>();
  /** They come with the figures. */
  const [headings, setHeadings] = useState(() => headingsOf(stored));
  // The last result of the opening look-up that was laid over a form. If the form loads again with
  // the same result, it is not applied twice.
  const taken = useRef<ReadReport>(undefined);
  const [unread, setUnread] = useState<readonly ReportReader[]>([]);
  // The same list as unread, but current at once. A retry that was started from an older render
  // still sees here what another retry has left.
  const failing = useRef(unread);
  const form = useRef<FormPageHandle>(undefined);
  /** What was written before another form was picked. */
  const written = useRef<FormValues>(undefined);
  // Settled once at mount, so later changes to the stored report or the context don't swap the
  // form during work. A read-only report keeps the code it was stored with.
  const [ownCode] = useState(() => (isReadonly ? (stored?.schemaCode ?? '') : reportCodeOf(stored, context)));
  const code = picked ?? ownCode;

  const asked = { code, procDefId: place.taskGuideData.processDefinitionId, applyId: String(context.applyId ?? '') };
  // null means that nothing had to be read, which is an answer too; only undefined counts as
  // unanswered further down.
  const fresh = useLookUp(code, async () =>
    !isReadonly && (picked || isOutdated(limit, code)) ? readReport(limit, asked) : null,
  );

  /** Lays what was read over the form, as far as it isn't the analyst's own. */
  const take = async (read: ReadReport, page: FormPageHandle, only?: readonly string[]) => {
    const before = page.getFormData();
    // A partial retry keeps the failures it did not ask about. With A and B failed and only B read
    // again, A stays on the list, and B returns only if it fails once more. A full read starts
    // from an empty list.
    const others = failing.current.filter(({ part }) => only && !only.includes(part));
    const failed = [...others, ...read.unread];
    failing.current = failed;
    const time = readNow(limit);
    const values = {
      ...read.values,
      custId: limit.content.formData.custId,
      // With something missing, the next opening tries again.
      ...(!failed.length && time),
    };
    // The values from before the update go in as well, since refreshedValues needs them to tell
    // what must stay.
    await page.updateFormData(withSums(refreshedValues(page.state.schema ?? {}, before, values), read.on));
    setUnread(failed);
    // Headings and parties are taken from the form after the update, so this must follow the
    // awaited call above.
    setHeadings(headingsOf(page.getFormData()));
    setParties(partiesIn(page.getFormData(), code));
    // The parent gets the time even if some parts failed; the form itself gets it only when none
    // did.
    onRead(time.valuesReadAt);
  };
  // Does nothing until the form has loaded. Without a list of parts everything is read.
  const readAgain = async (only?: readonly string[]) => {
    if (form.current) await take(await readReport(limit, { ...asked, only }), form.current, only);
  };
  // There is no list of dependencies, so the handle is renewed at each render and its functions
  // see the current code and limit.
  useImperativeHandle(ref, () => ({
    refresh: () => readAgain(),
    pick(next) {
      const before = form.current?.getFormData() ?? {};
      // The field that holds the parties depends on the form code, so the rows are copied to the
      // name the next form uses. The ref must be filled before setPicked, because the new form
      // takes its initial values from it.
      written.current = { ...before, [rolesField(next)]: before[rolesField(code)] };
      setPicked(next);
    },
    code,
  }));

  const page = useHandedPage({ code });
  const [parties, setParties] = useState(() => partiesIn(stored ?? {}, ownCode));
  const wrapSchema = useMemo(() => withHeadings(headings), [headings]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it calls reads the newest state itself.
  const refData = useMemo(() => {
    const parts = new Map(unread.map((reader) => [reader, reader.fields]));
    return {
      _page: page,
      roleInfoList: numbered(parties),
      /** The parties by their number; the limits of the overview belong to them. */
      getObligorDataSource: offer(() => obligorsIn(form.current?.getFormData() ?? {}, code)),
      // Adds a retry button to a panel if a failed reader fills one of its fields, which shows in
      // the field's group in the schema. The button reads again only the parts that concern this
      // panel.
      _panelExtraWrapper(panel: string, items: ReactNode[]) {
        const properties = form.current?.state.schema?.properties ?? {};
        const failed = [...parts].filter(([, fields]) => fields.some((name) => properties[name]?.group === panel));
        const only = failed.map(([{ part }]) => part);
        return only.length ? [...items, <Unread key="unread" retry={() => readAgain(only)} />] : items;
      },
    };
  }, [unread, code, page, parties]);

  /** Of a party that the analyst has added, the rest is read. */
  const describeAdded = async (rows: readonly RoleRow[], page: FormPageHandle) => {
    // Rows picked by hand have a custUniqueId but neither custId nor owner. Once the owner is
    // filled in, a row no longer counts as added, so the update below doesn't lead to reading it
    // again.
    const added = rows.filter(({ custId, custUniqueId, owner }) => !custId && custUniqueId && !owner);
    if (!added.length) return;
    const asked = new Map(added.map(({ custUniqueId = '' }) => [custUniqueId, []]));
    const found = await getRoleInfo(factsOf([limit]), asked);
    // The rows are fetched from the form again after the wait, as they may have been edited
    // meanwhile; writing back the rows passed in would undo that.
    const own = page.getFormData()[rolesField(code)] as RoleRow[];
    const described = own.map((row) => {
      const known = !row.custId && found.find(({ custUniqueId }) => custUniqueId === row.custUniqueId);
      // What the row already holds wins over what was read, except for the owner. The custId and
      // sysCreate of the found record are left out, so the row gets neither from it.
      return known ? { ...omit(known, ['custId', 'sysCreate']), ...row, owner: known.owner } : row;
    });
    await page.updateFormData({ [rolesField(code)]: described });
  };

  /** New amounts are added up at once. A party stays while the overview names it. */
  const follow = (before: FormValues, changed: FormValues, page: FormPageHandle) => {
    const roles = rolesField(code);
    if (changed[roles]) {
      const rows = changed[roles] as RoleRow[];
      const used = ((before.limitOverviewList ?? []) as OverviewRow[]).map(({ obligor }) => obligor);
      // The overview names a party by custUniqueId, or by the row's uniqueId if it has none.
      // Whether the row is still there is judged by uniqueId alone.
      const isGone = ({ custUniqueId, uniqueId }: RoleRow) =>
        used.includes(custUniqueId ?? uniqueId) && !rows.some((row) => row.uniqueId === uniqueId);
      if (((before[roles] ?? []) as RoleRow[]).some(isGone)) {
        message.warning(trStr('客户已维护额度信息', 'The overview has limits of this customer'));
        // Leaves before the parties or totals are touched.
        return false;
      }
      setParties(partiesIn(changed, code));
      describeAdded(rows, page).catch(tellFailure);
    }
    if (changed.limitOverviewList) {
      // Rows marked _sum are passed on as they are. In the others an existing limit of 300 and a
      // change of 50 give a new limit of 350.
      const rows = (changed.limitOverviewList as OverviewRow[]).map((row) =>
        row._sum ? row : { ...row, newLimits: addAmounts(row.existingLimits, row.limitChange) },
      );
      const on = {
        limit,
        code,
        amendment: limit.amendment && { formData: limit.amendment, application: {}, applyId: '' },
      };
      // Both lists come from the same rows and are written in one update, so the totals by type
      // match the overview.
      void page.updateFormData({ limitOverviewList: withTotals(rows), limitTypeList: totalsOf(rows, on) });
    }
    return true;
  };

  // Handed to the form as its validation: false, with a warning that names the parts, until each
  // failed part has been read.
  const isWhole = () => {
    if (!unread.length) return true;
    const names = unread.map(({ title }) => trStr(title)).join(nameSeparator());
    message.warning(trStr(`请先重新读取：${names}`, `Please read these again first: ${names}`));
    return false;
  };

  if (fresh.value === undefined) return <Unanswered {...fresh} />;
  return (
    <div className={styles.report}>
      <FormContents>
        <SysDocument
          key={code}
          code={code as ReportCode}
          serviceName={REPORT.serviceName}
          id={limit.report?.id}
          readonlyPage={isReadonly}
          initFormData={{ ...firstPageOf(first), ...written.current }}
          appendData={
            isReadonly
              ? undefined
              : { limitId: limit.uniqueId, schemaCode: code, ...(picked && { isTemplatePicked: true }) }
          }
          refData={refData}
          wrapSchema={wrapSchema}
          onFormChange={follow}
          validate={isWhole}
          onLoaded={async (page) => {
            // Comes first, since refData, refresh and pick reach the form only through this ref.
            form.current = page;
            // What was written in the former form goes in before the new figures, so that take
            // finds it there and can preserve the analyst's words.
            if (written.current) await page.updateFormData(written.current);
            if (fresh.value && fresh.value !== taken.current) {
              taken.current = fresh.value;
              await take(fresh.value, page);
            } else if (!written.current) onRead(stored?.valuesReadAt);
          }}
          onDataCreate={reopenUnlessRight(place, ['creditReport', 'CreditReportReports'])}
          autoCompleteBusinessUnitWhenSave={isDone}
          {...taskGuide.getTaskGuideProps({ props: place })}
        />
      </FormContents>
    </div>
  );
}

const Unread = ({ retry }: { retry: () => unknown }) => (
  <span data-unread role="alert" className={styles.unread}>
    <ExclamationCircleFilled /> {trStr('读取失败', 'Could not be read')}
    <BusyButton size="small" onClick={retry}>
      {trStr('重试', 'Try again')}
    </BusyButton>
  </span>
);
