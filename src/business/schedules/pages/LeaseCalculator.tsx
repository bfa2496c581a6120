/*
 * Computes a rent schedule from terms typed into a form and shows it with its yields. The form's
 * values are mirrored in record, which decides whether there are plans to agree on and so which
 * tabs exist. Calculating validates the form, then the plans, then sends the form's current data
 * to rent/calculate. A reply with rows replaces result, from which both tables are drawn; after
 * anything else the former figures stay. On a phone the terms and the result take turns as tabs,
 * elsewhere both panes are shown.
 */
import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { type FigureColumn, FigureTable } from '@/components/FigureTable';
import { Foot, Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import { businessDate } from '@/core/clock';
import dayjs from '@/core/dayjs';
import { usePhone } from '@/core/device';
import { sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { dispatch, getState } from '@/core/store';
import { ownWords, trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { SysDocument } from '@/forms/SysDocument';
import '../models/rent';
import { hasRows, isRent, type RentCell, ROW, type ScheduleReply } from '../records';
import { openPlans, type Quotation } from '../terms';
import { ProjectIncomeTable } from '../view/Figures';
import { PlanPart, refusesPlans } from '../view/PlanPart';
import styles from '../view/view.module.css';

/**
 * The owner given to both refusesPlans and PlanPart, as terms on trial belong to no record. Being
 * outside the component, it is the same object in every render.
 */
const NOWHERE = { id: '', collectionName: '' };

/** Tries the terms of a lease out. Nothing is stored. */
export default function LeaseCalculator() {
  const page = useRef<FormPageHandle>(null);
  const place = useRef<HTMLDivElement>(null);
  // A copy of the form's values, since reading them through the ref would not redraw the tabs and
  // plans. onLoaded fills it, and onFormChange merges each change into it.
  const [record, setRecord] = useState<Quotation>({});
  const [tab, setTab] = useState('terms');
  // What was computed last is there again; other screens put their schedules into the same place later.
  const [result, setResult] = useState<ScheduleReply>(() => getState().rent.rentInfo || {});
  const isPhone = usePhone();
  const plans = openPlans(record);
  // Without plans and off the phone just the terms are left, and the tab bar is then dropped. The
  // result needs a tab on a phone alone, because elsewhere its pane is not hidden.
  const tabs = [
    { key: 'terms', text: trStr('租赁条件', 'Terms') },
    ...(plans.length ? [{ key: 'plan', text: trStr('约定明细', 'Agreed') }] : []),
    ...(isPhone ? [{ key: 'result', text: trStr('租金支付表', 'Schedule') }] : []),
  ];
  // The chosen tab can vanish, for example when a change of terms leaves no plans while "plan" is
  // open. The terms show instead, but tab keeps its value, so the plans open again once they are
  // back.
  const open = tabs.some(({ key }) => key === tab) ? tab : 'terms';

  const showResult = () => {
    // The result pane has to be visible before the scrolling below. With a plain setTab the page
    // would still be laid out with the terms when scrollIntoView runs.
    flushSync(() => setTab('result'));
    // However far the terms were scrolled.
    place.current?.scrollIntoView();
  };
  const calculate = async () => {
    const form = page.current;
    // The form is merely hidden under other tabs, not unmounted, so it can be validated from there
    // too. If it fails, its tab is opened so that the user sees the fields in question.
    if (!form || !(await form.validateForms())) {
      setTab('terms');
      return;
    }
    const { startDate, endDate, ...terms } = form.getFormData() as Quotation & { endDate?: string };
    // Nothing is sent while the plans are refused; their tab comes up instead.
    if (refusesPlans(record, NOWHERE)) {
      setTab('plan');
      return;
    }
    // The dates were split off above to be formatted here. A missing endDate is left out
    // altogether, as dayjs would turn undefined into the present moment.
    const reply = await dispatch({
      type: 'rent/calculate',
      ...terms,
      startDate: dayjs(startDate).format(),
      ...(endDate && { endDate: dayjs(endDate).format() }),
    });
    // A reply without rows is a refusal: its own message is shown, or a general one if it has
    // none. Without any reply this screen says nothing.
    if (hasRows(reply)) {
      setResult(reply);
      if (isPhone) showResult();
    } else if (reply) message.warning(ownWords(reply.message) || trStr('计算失败!', 'Nothing could be computed!'));
  };

  const { rentCells = [], profit } = result;
  // Decides whether the yields are shown. The schedule below filters for itself, since it also
  // lists the row of the payout day.
  const rents = rentCells.filter(isRent);
  return (
    <Page
      name={trStr('租赁计算器', 'Lease calculator')}
      parts={isPhone && <PageTabs tabs={tabs} open={open} onOpen={setTab} />}
      foot={<Foot actions={[{ text: trStr('计算', 'Calculate'), kind: 'main', onClick: calculate }]} />}
    >
      <div ref={place} className={`${styles.panes} ${styles.trying}`}>
        <div className={styles.pane} hidden={open === 'result'}>
          {tabs.length > 1 && !isPhone && <PageTabs isInBody tabs={tabs} open={open} onOpen={setTab} />}
          <div className={styles.scrolling} hidden={open !== 'terms'}>
            <SysDocument
              ref={page}
              code="leaseCalculator"
              serviceName="rent"
              hideButtons
              isKeptByOwner
              initFormData={{ startDate: businessDate() }}
              onLoaded={(form) => setRecord(form.getFormData() as Quotation)}
              onFormChange={(before, changed) => setRecord({ ...before, ...changed })}
            />
          </div>
          {open === 'plan' && (
            <PlanPart
              plans={plans}
              record={record}
              owner={NOWHERE}
              onChange={(change) => page.current?.formChangeHandler(change(page.current.getFormData()))}
            />
          )}
        </div>
        <div className={styles.pane} hidden={isPhone && open !== 'result'}>
          {rents.length > 0 && (
            <Section title={trStr('收益', 'Yields')}>
              <ProjectIncomeTable info={profit} hasAccounting />
            </Section>
          )}
          <Section title={trStr('租金支付表', 'Rent schedule')} isFilling>
            <FigureTable
              label={trStr('租金支付表', 'Rent schedule')}
              columns={columns()}
              // Fees and deposit are due at the payout.
              rows={rentCells.filter((cell) => isRent(cell) || cell.term === ROW.loanDay)}
              totals={Object.fromEntries(
                SUMMED.map((field) => [
                  field,
                  sumOf(
                    rentCells.filter(({ term }) => term !== ROW.total),
                    field,
                  ) || undefined,
                ]),
              )}
              empty={trStr('填写条件，然后点击“计算”', 'Fill in the terms, then press “Calculate”')}
            />
          </Section>
        </div>
      </div>
    </Page>
  );
}

/**
 * The columns that get a total. The principal left is a balance after each row, so adding it up
 * would mean nothing. The row of totals in the reply is skipped when summing: rents of 100 and 100
 * with a total row of 200 give 200, not 400. A sum of 0 leaves the cell without a value.
 */
const SUMMED = [
  'handlingFee',
  'margin',
  'currentRent',
  'principal',
  'interest',
  'excludingTaxPrincipal',
  'excludingTaxInterest',
  'principalVAT',
  'interestVAT',
] as const;

/**
 * A function rather than a constant, so that the titles are asked of trStr at each render and not
 * once at import. Each group's text is held in one variable, which keeps it identical across its
 * columns.
 */
function columns(): FigureColumn<RentCell>[] {
  const withTax = trStr('当期含税租金', 'Rent with VAT');
  const withoutTax = trStr('不含税租金', 'Rent without VAT');
  const tax = trStr('增值税', 'VAT');
  return [
    { field: 'payDate', title: trStr('支付日', 'Due'), isText: true, isMain: true },
    { field: 'currentRent', title: trStr('当期租金', 'Rent'), isMain: true },
    { field: 'principal', title: trStr('本金', 'Principal'), group: withTax },
    { field: 'interest', title: trStr('利息', 'Interest'), group: withTax },
    { field: 'remainingPrincipal', title: trStr('剩余本金', 'Principal left'), isMain: true },
    { field: 'excludingTaxPrincipal', title: trStr('不含税本金', 'Net principal'), group: withoutTax },
    { field: 'excludingTaxInterest', title: trStr('不含税利息', 'Net interest'), group: withoutTax },
    { field: 'principalVAT', title: trStr('本金增值税', 'VAT on principal'), group: tax },
    { field: 'interestVAT', title: trStr('利息增值税', 'VAT on interest'), group: tax },
    { field: 'handlingFee', title: trStr('手续费', 'Handling fee') },
    { field: 'margin', title: trStr('保证金', 'Deposit') },
    { field: 'purchasePrice', title: trStr('留购价款', 'Purchase price') },
  ];
}
