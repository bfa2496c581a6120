import { useEffect, useState } from 'react';
import { showDraft } from '@/admin/templates';
import { TemplatePreview } from '@/admin/templates/preview/TemplatePreview';
import type { TemplateRecord } from '@/admin/templates/types';
import { Section } from '@/components/Section';
import { init as loadDictionary } from '@/core/dictionary';
import { type Language, setLanguageHere } from '@/core/language';
import { isReading } from '@/core/request';
import type { ScreenProps } from '@/core/routing/routes';
import { isEnglish, trStr } from '@/core/utilsI18n';
import { BizChartsSchemaParser } from '@/lists/charts/BizChartsSchemaParser';
import { QueryList } from '@/lists/QueryList';

/** Draws the template that the frame around this window holds, with the engines that all screens are drawn by. */
export default function TemplatePreviewPage({ location: { query } }: ScreenProps) {
  const [template, setTemplate] = useState<TemplateRecord>();
  useEffect(() => {
    const given = window.frameElement?.getAttribute('data-template');
    if (!given) return;
    const draft = JSON.parse(given) as TemplateRecord;
    storeNothing();
    setLanguageHere(query.language as Language);
    showDraft(draft);
    void (isEnglish() ? loadDictionary() : Promise.resolve()).then(() => setTemplate(draft));
  }, [query.language]);
  if (!template) return null;
  if (query.kind === 'form') return <TemplatePreview schema={template} />;
  const { serviceName, schema, title } = template.content;
  if (schema.bizchartSchema) {
    return (
      <Section title={trStr(title)}>
        <BizChartsSchemaParser schema={schema.bizchartSchema} rootSchema={schema} schemaCode={template.uniqueCode} />
      </Section>
    );
  }
  return (
    <QueryList
      queryCode={template.uniqueCode}
      serviceName={serviceName}
      // The server knows the stored query only.
      getCommand={() => schema.listSchema?.command ?? []}
      noAddButton
      noRemoveButton
    />
  );
}

/** From now on this window only reads, whatever its buttons and rules try. */
function storeNothing(): void {
  const { fetch } = window;
  window.fetch = async (input, how) => {
    const { pathname } = new URL(input instanceof Request ? input.url : input, window.location.href);
    if (mayAsk(pathname, how?.method)) return fetch(input, how);
    const message = trStr('预览中不保存数据', 'A preview stores nothing');
    return Response.json({ code: 50001, message }, { status: 422 });
  };
}

/** Each look at a counter takes a number from it. */
const COUNTS = /\/serialNumber$|\/invaildSerialNumber$/i;

const mayAsk = (path: string, method?: string): boolean =>
  path.startsWith('/user/') || (isReading(path, method) && !COUNTS.test(path));
