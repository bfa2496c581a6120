import { type ReactNode, type Ref, type RefCallback, useImperativeHandle, useState } from 'react';
import { demandTemplate } from '@/admin/templates';
import type { TemplateRecord } from '@/admin/templates/types';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Page, PagePane } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import type { FormValues } from '@/core/documents';
import type { RecordPlace } from '@/core/routing/location';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, RefData } from '@/engine/contract';
import type { SysDocumentProps } from '@/forms/document/types';
import { getRelationConfig, type RelationChild } from '@/forms/document/versions';
import { SysDocument } from '@/forms/SysDocument';
import type { SubDocumentListProps } from './contract';
import { SubDocumentList } from './SubDocumentList';

/** The record as its tabs see it. */
export interface RecordOfTabs {
  id: string;
  /** Its version. */
  commitId?: string;
  formData: FormValues;
}

export interface TabsHandle {
  open(code: string): void;
  /** Reads anew what these tabs show. */
  refresh(codes: readonly string[]): void;
}

type TabSettings =
  | (Partial<SubDocumentListProps & SysDocumentProps> & { ref?: RefCallback<object> })
  | ((record: RecordOfTabs) => ReactNode);

export interface RecordPageProps {
  /** Code of the relation template: it names the record's own form, and the tabs with what belongs to the record. */
  relation: string;
  /** Service of the record and of what belongs to it, "archive" when absent. */
  service?: string;
  /** None begins a new record, which gets its tabs with the first save. */
  id?: string;
  /** Where the screen's address names the record. */
  place?: RecordPlace;
  readonly?: boolean;
  /** It stands in a task, whose head says already what it is about. */
  isInTask?: boolean;
  /** Further settings of the record's form. */
  form?: Partial<SysDocumentProps>;
  /** Further settings of a tab by its code, or what it shows instead. */
  tabs?: Readonly<Record<string, TabSettings>> | ((child: RelationChild) => TabSettings);
  /** Stands above the tabs, such as the choice of the version that the page shows. */
  above?: ReactNode;
  /** May change copies of the templates that the page is drawn from, such as by the user's rights. */
  wrapTemplate?: (template: TemplateRecord) => TemplateRecord;
  /** What new documents in the tabs get, besides the link that the relation template names. */
  appendData?: (record: RecordOfTabs) => FormValues;
  /** What the rules of documents in the tabs know of the record. */
  refData?: (record: RecordOfTabs) => RefData;
  /** Told when somebody has changed what a tab shows. */
  onTabChange?: (code: string, record: RecordOfTabs) => unknown;
  /** Gets the functions for tabs, which are known by the code of what they show. */
  tabsRef?: Ref<TabsHandle>;
  /** Changes which tabs there are. One with an `id` shows that document, so a form may stand there several times. */
  arrange?: (children: RelationChild[], record: RecordOfTabs) => RelationChild[];
  ref?: Ref<FormPageHandle>;
}

const MAIN = 'main';

/**
 * A record with its tabs: its own form, and the lists and forms that belong to it. What is added in a tab gets the link to
 * the record that the relation template names.
 */
export function RecordPage(props: RecordPageProps): ReactNode {
  const { relation, service = 'archive', id, place, readonly, form, arrange, above, ref, tabsRef } = props;
  const { value: config, ...lookUp } = useLookUp(relation, () => relationOf(relation));
  const [open, setOpen] = useState(MAIN);
  /** Tabs stay as the user left them, and ask for nothing before they are opened. */
  const [opened, setOpened] = useState<readonly string[]>([]);
  const openTab = (key: string) => {
    setOpen(key);
    setOpened((before) => (before.includes(key) ? before : [...before, key]));
  };
  const [readings, setReadings] = useState<Readonly<Record<string, number>>>({});
  useImperativeHandle(tabsRef, () => ({
    open: (code) => openTab(keyOf({ code, name: '' })),
    refresh: (codes) =>
      setReadings((before) => ({
        ...before,
        ...Object.fromEntries(codes.map((code) => [code, (before[code] ?? 0) + 1])),
      })),
  }));
  if (!config) return <Unanswered {...lookUp} />;

  const { code, title } = config.mainSchema;
  return (
    <SysDocument
      // Another record is another page, and so is another version of it.
      key={`${place?.key ?? id} ${form?.commitId}`}
      ref={ref}
      code={code}
      serviceName={service}
      id={id}
      readonlyPage={readonly}
      relationConfigCode={relation}
      wrapSchema={props.wrapTemplate}
      {...form}
      onDataCreate={(stored, ...how) => {
        place?.onStored(stored.id);
        return form?.onDataCreate?.(stored, ...how);
      }}
      frame={({ page, head, form }) => {
        const { id, schema, auditFormData, currentFormData: formData } = page.state;
        const record = { id, commitId: auditFormData?.commitId, formData };
        const children = id && schema ? (arrange?.(config.children, record) ?? config.children) : [];
        const tabs = children.map((child) => ({ key: keyOf(child), text: child.name }));
        const shown = tabs.some(({ key }) => key === open) ? open : MAIN;
        return (
          <Page
            {...(props.isInTask ? { name: undefined } : head)}
            parts={
              <>
                {above}
                {tabs.length > 0 && (
                  <PageTabs
                    tabs={[{ key: MAIN, text: trStr(title) || trStr('基本信息', 'Basic information') }, ...tabs]}
                    open={shown}
                    onOpen={openTab}
                  />
                )}
              </>
            }
          >
            <PagePane isOpen={shown === MAIN}>{form}</PagePane>
            {children
              .filter((child) => opened.includes(keyOf(child)))
              .map((child) => (
                <PagePane key={`${id} ${keyOf(child)} ${readings[child.code]}`} isOpen={shown === keyOf(child)}>
                  <Belonging {...props} service={service} child={child} record={record} />
                </PagePane>
              ))}
          </Page>
        );
      }}
    />
  );
}

const keyOf = ({ code, id = '' }: RelationChild): string => `${code} ${id}`;

const relationOf = async (code: string) => getRelationConfig(await demandTemplate(code));

interface BelongingProps
  extends Pick<RecordPageProps, 'tabs' | 'readonly' | 'appendData' | 'refData' | 'onTabChange' | 'wrapTemplate'> {
  service: string;
  child: RelationChild;
  record: RecordOfTabs;
}

/** A template that names columns shows all documents that belong to the record, any other the only one. */
function Belonging({ child, record, service: ofRecord, readonly, tabs = {}, ...props }: BelongingProps): ReactNode {
  const { code, serviceName: service = ofRecord } = child;
  const settings = typeof tabs === 'function' ? tabs(child) : tabs[code];
  const isOwn = typeof settings === 'function';
  const { value: isList, ...lookUp } = useLookUp(isOwn ? undefined : code, () => isListOf(child, ofRecord));
  if (isOwn) return settings(record);
  if (isList === undefined) return <Unanswered {...lookUp} />;
  const refData = props.refData?.(record);
  const { wrapTemplate: wrapSchema } = props;
  const asked = { code, serviceName: service, readonlyPage: readonly };
  const common = { ...asked, rootFormData: record.formData, refData, wrapSchema };
  if (child.id) return <SysDocument {...common} id={child.id} {...settings} />;
  const link = linkOf(child, record);
  const tied = {
    ...common,
    condition: link,
    ...settings,
    appendData: { ...link, ...props.appendData?.(record), ...settings?.appendData },
  };
  if (!isList) return <SysDocument {...tied} />;
  return (
    <Section>
      <SubDocumentList onChange={() => props.onTabChange?.(code, record)} wrapFormSchema={wrapSchema} {...tied} />
    </Section>
  );
}

/** Whether a tab lists documents; otherwise it shows the form of one. */
export async function isListOf({ code, serviceName }: RelationChild, ofRecord: string): Promise<boolean> {
  const { content } = await demandTemplate(code, serviceName ?? ofRecord);
  return Boolean(content.schema.listSchema?.displayColumns);
}

/** The field may be named with its path in the document. */
function linkOf({ code, relatedFieldName }: RelationChild, { id }: RecordOfTabs): FormValues {
  // Without it the tab would show what belongs to others.
  if (!relatedFieldName) throw new Error(`the relation template names no "relatedFieldName" for "${code}"`);
  return { [relatedFieldName.replace(/^content\.formData\./, '')]: id };
}
