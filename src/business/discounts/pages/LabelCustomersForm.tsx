/*
 * Shows who holds a discount label and lets the user give it or take it away. The outer component
 * loads the customers and the mapping; the inner one works on that snapshot until a save makes the
 * outer one load again. A save turns ticks and choices into a list of holders, checks it, asks the
 * user, stores and releases the list, and only then writes the mapping. Last come the lists of
 * other labels that the changes touch.
 */
import { useMemo, useRef, useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { businessDate } from '@/core/clock';
import { offer } from '@/core/expressions';
import { ask, message } from '@/core/notices';
import { signedInUser } from '@/core/user';
import { trSaveSuccess, trStr } from '@/core/utilsI18n';
import type { FormPageHandle, WidgetProps } from '@/engine/contract';
import { exportToXlsx } from '@/files/workbook';
import { SysDocument } from '@/forms/SysDocument';
import type { ListColumn } from '@/lists/contract';
import { allTicked, assigned, changesIn } from '../assigning';
import { type CustomersOfLabel, customersOfLabel } from '../customers';
import { upDataMappingTab, upDateCustomerLabelinfo, upDateInfo } from '../discountLabelFunctions';
import { nameIn, optionsFor } from '../distribution';
import type { CustomerList, DiscountLabel, LabelCustomer } from '../records';

interface Props {
  discountLabelId: string;
  readonlyPage: boolean;
  /** The label as it is stored now. */
  label: () => DiscountLabel & { isReleased: boolean };
}

/**
 * Swaps the first two columns: `[a, b, c]` becomes `[b, a, c]`. The filter removes the gap that a
 * list with a single column would leave.
 */
const wrapColumns = ([first, second, ...others]: ListColumn[]) =>
  [second, first, ...others].filter((column) => column !== undefined);

/** Which customers hold the label. */
export function LabelCustomersForm({ discountLabelId, ...props }: Props) {
  const [saves, setSaves] = useState(0);
  // `saves` is part of the key, so each completed save loads the customers and the mapping again.
  const known = useLookUp(`${discountLabelId} ${saves}`, () => customersOfLabel(discountLabelId));
  if (!known.value) return <Unanswered {...known} />;
  const { singleLabelCustList, multipleLabelCustList } = known.value;
  if (!singleLabelCustList.length && !multipleLabelCustList.length) {
    return (
      <Nothing>
        {props.label().isReleased
          ? trStr('没有适用此标签的客户', 'There are no customers for this label')
          : trStr('请将标签发布后,再进行分配!', 'Please assign the label after it is published!')}
      </Nothing>
    );
  }
  return (
    <Customers
      key={saves}
      {...props}
      discountLabelId={discountLabelId}
      known={known.value}
      onSaved={() => setSaves((before) => before + 1)}
    />
  );
}

interface CustomersProps extends Props {
  known: CustomersOfLabel;
  onSaved: () => void;
}

function Customers({ discountLabelId, readonlyPage, label, known, onSaved }: CustomersProps) {
  const { id, mapping, labels, singleLabelCustList, multipleLabelCustList, exportList } = known;
  const form = useRef<FormPageHandle>(null);
  const { id: assignorId, name: assignorName } = signedInUser().currentUser ?? {};
  const by = { discountLabelId, assignorId, assignorName, labelDistributionDate: businessDate() };
  // Used for a new document and laid over a stored one alike, so both open with the same lists.
  const initial = { ...by, singleLabelCustList, multipleLabelCustList, exportList };
  const selectAll = () => {
    const page = form.current;
    const { singleLabelCustList: customers = [] } = (page?.getFormData() ?? {}) as CustomerList;
    const { discountLabelName } = label();
    // The ticks are taken from the form as it stands, including those not yet saved, because
    // `allTicked` decides by them whether to tick or to clear.
    page?.formChangeHandler({ singleLabelCustList: allTicked(customers, { ...by, discountLabelName }) });
  };
  // `refData` is kept across renders while `selectAll` is made anew in each. Going through the ref
  // lets the kept function call the latest one.
  const ticking = useRef(selectAll);
  ticking.current = selectAll;
  const refData = useMemo(() => {
    const labelsOfCustomer = offer(({ props }: { props: WidgetProps }) =>
      optionsFor(labels, String(props.formData.custId)),
    );
    const [showS, showM] = [singleLabelCustList.length > 0, multipleLabelCustList.length > 0];
    const _page = { state: { discountLabelId, showS, showM }, selectAll: offer(() => ticking.current()) };
    return { labelsOfCustomer, wrapColumns, showS, showM, discountLabelId, _page };
  }, [discountLabelId, labels, singleLabelCustList, multipleLabelCustList]);

  const listsOf = (page: FormPageHandle): CustomerList => {
    const { multipleLabelCustList: several = [], ...lists } = page.getFormData() as CustomerList;
    // The form holds the id of the chosen label; its name is looked up here. Without a choice the
    // name is empty.
    const named = (one: LabelCustomer) => ({ ...one, discountLabelName: nameIn(labels, one.discountLabelId) });
    return { ...lists, multipleLabelCustList: several.map(named) };
  };
  const saveDiscountLabelCustomerInfo = async () => {
    const page = form.current;
    if (!page) return;
    // `mapping` is the state from when the page was loaded, by which earlier holders keep their
    // day. The resulting list can also hold customers who chose a different label than the one on
    // this page.
    const next = assigned(listsOf(page), by, mapping);
    const assignment = { discountLabelId, exportList: next.exportList };
    // Asked before the user confirms anything: a change that would touch the label of a running
    // drawdown ends here.
    if (!(await upDateInfo(assignment))) return;
    if (!label().isReleased) {
      message.warning(trStr('请将标签发布后,再进行分配!', 'Please assign the label after it is published!'));
      return;
    }
    const isSure = await ask({
      title: trStr(
        '确认后成功分配/解除标签，是否确认？',
        'Tags are successfully assigned after confirmation. Are you sure?',
      ),
      okText: trStr('确定', 'determine'),
      okButtonProps: { danger: true },
      cancelText: trStr('取消', 'cancel'),
    });
    if (!isSure) return;
    // Only differences from the loaded mapping. If A and B held the label and the list now names A
    // and C, the changes are B without a label and C with it.
    const changes = changesIn(mapping, assignment);
    // Whoever loses the label is noted, too.
    const removed = changes.filter((one) => !one.discountLabelId);
    // The removed customers go into the stored document only. `assignment` keeps the list without
    // them, since being absent from it is what takes the label away in the mapping.
    page.formChangeHandler({ ...next, exportList: [...next.exportList, ...removed] });
    if (!(await page.saveHandler()) || (await page.release()) === false) return;
    // Nobody holds a label by a list that could not be released.
    await upDataMappingTab({ ...assignment, before: mapping });
    // True for customers whose change can concern another label: they could choose among several,
    // or they held a different one when the page was loaded. For others the list released above is
    // enough.
    const isElsewhere = ({ custId }: LabelCustomer) =>
      next.multipleLabelCustList.some((one) => one.custId === custId) ||
      mapping.some((one) => one.custId === custId && one.discountLabelId !== discountLabelId);
    // One after the other, so that two customers moving to the same label do not have its list
    // updated at the same time.
    for (const customerLabelInfo of changes.filter(isElsewhere)) await upDateCustomerLabelinfo({ customerLabelInfo });
    message.success(trSaveSuccess());
    // Loading again gives the next save a fresh mapping to compare with; the old one would report
    // the same changes once more.
    onSaved();
  };
  const exportHolders = async () => {
    // The columns come from the form's own schema, but the rows are the holders as loaded. Ticks
    // that are not yet saved do not appear in the workbook.
    const schema = form.current?.getSchema()?.properties?.exportList;
    await exportToXlsx(`${label().discountLabelCode ?? ''}${trStr('客户资料清单', ' customers')}`, [
      'sheet1',
      ['innerList', undefined, { props: { value: exportList, schema } }],
    ]);
  };
  return (
    <SysDocument
      ref={form}
      code="DiscountLabelCustomerInfo"
      serviceName="rent"
      id={id}
      initFormData={initial}
      onDataInit={({ content }) => {
        // Stored lists give way to those just worked out, while fields that `initial` does not
        // name keep their stored values.
        Object.assign(content.formData, initial);
      }}
      refData={refData}
      readonlyPage={readonlyPage}
      buttonOnClick={{ saveDiscountLabelCustomerInfo, selectAll, exportToXlsx: exportHolders }}
    />
  );
}
