/*
 * Shows one discount label on two tabs, its terms and its customers, inside the frame of a single
 * form document. The form handle is the source for what is stored: `stored` reads it whenever
 * saving, releasing or the customers' tab needs the label. Saving a released label also opens a
 * new version, and only a version that is not yet released can be released. After a release the
 * customers' form is built anew and a message goes out.
 */
import { useRef, useState } from 'react';
import { Page, PagePane } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { message } from '@/core/notices';
import { type RecordPlace, useRecordPlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { trSaveSuccess, trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { isUpload } from '@/files/service';
import { SysDocument } from '@/forms/SysDocument';
import { sendMessageLabel } from '@/home/messages/service';
import type { DiscountLabel } from '../records';
import { LabelCustomersForm } from './LabelCustomersForm';

export default function CreateDiscountLabel({ location }: ScreenProps) {
  const { id, readonlyPage } = location.query;
  const place = useRecordPlace(location, id);
  // A different key mounts `Label` afresh, so the open tab, the id and the count of releases do
  // not carry over to another record.
  return <Label key={place.key} id={id} place={place} readonlyPage={readonlyPage === 'true'} />;
}

interface Props {
  id?: string;
  place: RecordPlace;
  readonlyPage: boolean;
}

/** A discount label: its terms with their review, and the customers who hold it. */
function Label({ id, place, readonlyPage }: Props) {
  const [open, setOpen] = useState('1');
  // Undefined for a new label until its first save. Until then the second tab is disabled and the
  // customers' form is not built.
  const [discountLabelId, setDiscountLabelId] = useState(id);
  /** Each release may be meant for other customers. */
  const [releases, setReleases] = useState(0);
  const form = useRef<FormPageHandle>(null);
  // Reads the handle at the time of the call, so callers get the present state and not that of an
  // earlier render. Before the form is there, the result holds just `isReleased: false`.
  const stored = () => {
    const { auditFormData: label } = form.current?.state ?? {};
    return { ...(label?.content?.formData as DiscountLabel | undefined), isReleased: label?.status === 'RELEASE' };
  };

  const saveHandler = async (): Promise<boolean> => {
    // Asked before saving, because the save may change the state that tells whether the label was
    // released.
    const { isReleased } = stored();
    // A save that did not succeed ends here, so no new version is opened for it.
    if (!(await form.current?.saveHandler())) return false;
    if (!isReleased) return true;
    // What was released stays in force until the next release.
    if ((await form.current?.newVersion()) === false) return false;
    message.success(trSaveSuccess());
    return true;
  };
  // The checks build on one another: without a stored id there is nothing to release, a released
  // label first needs a save that opens a new version, and the uploaded review is looked up by the
  // stored id.
  const release1 = async () => {
    const page = form.current;
    if (!page?.state.id) {
      message.warning(trStr('请先保存折扣标签信息!', 'Please save the discount label first!'));
      return;
    }
    if (stored().isReleased) {
      message.warning(trStr('请先保存折扣信息!', 'Please save the discount first!'));
      return;
    }
    if (!(await isUpload({ uniqueId: page.state.id }))) {
      message.warning(trStr('请先上传标签审核文件!', 'Please upload the review of the label first!'));
      return;
    }
    // Only an explicit false stops here; a release that returns nothing counts as done.
    if ((await page.release()) === false) return;
    message.success(trStr('发布成功!', 'Released!'));
    // The count is the key of the customers' form. Raising it, say from 0 to 1, makes that form
    // load its customers again.
    setReleases((before) => before + 1);
    // Comes last, so the notice goes out only for a label that was released. `stored()` is read
    // again here to take the values after the release.
    await sendMessageLabel({ param: { ...noticeOf(stored()), other: { discountLabelId: page.state.id } } });
  };

  return (
    <SysDocument
      ref={form}
      code="DiscountLabelInfo"
      serviceName="rent"
      id={id}
      readonlyPage={readonlyPage}
      buttonOnClick={{ saveHandler, release1 }}
      onDataCreate={(state) => {
        // The first save makes the id known, which opens the customers' tab without loading the
        // page again.
        setDiscountLabelId(state.id);
        place.onStored(state.id);
      }}
      frame={({ head, form: terms }) => (
        <Page
          {...head}
          parts={
            <PageTabs
              open={open}
              onOpen={setOpen}
              tabs={[
                { key: '1', text: trStr('折扣信息', 'Discount') },
                { key: '2', text: trStr('适用客户清单', 'Customers'), isDisabled: !discountLabelId },
              ]}
            />
          }
        >
          <PagePane isOpen={open === '1'}>{terms}</PagePane>
          {discountLabelId && (
            <PagePane isOpen={open === '2'}>
              <LabelCustomersForm
                key={releases}
                discountLabelId={discountLabelId}
                readonlyPage={readonlyPage}
                label={stored}
              />
            </PagePane>
          )}
        </Page>
      )}
    />
  );
}

/**
 * The defaults keep the word "undefined" out of the message when a label has no code, name or
 * date.
 */
function noticeOf({
  discountLabelCode: code = '',
  discountLabelName: name = '',
  effectiveDate = '',
  dueDate = '',
}: DiscountLabel) {
  return {
    title: '折扣标签成功建立提醒',
    content: `您好，折扣标签编号<${code}>、名称<${name}>已成功建立，有效期从<${effectiveDate}>至<${dueDate}>。`,
    roleCode: 'BDHead',
    messageType: 'createDiscountLabel',
    enTitle: 'DiscountLabel successfully created reminder',
    enContent: `Hello,discountLabel No.<${code}>,name<${name}>,has been successfully established,and the validity period is from <${effectiveDate}>to<${dueDate}>.`,
  };
}
