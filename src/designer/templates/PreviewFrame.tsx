import { Segmented } from 'antd';
import { useState } from 'react';
import type { TemplateRecord } from '@/admin/templates/types';
import { usePhone } from '@/core/device';
import { currentLanguage, LANGUAGES, type Language } from '@/core/language';
import { trStr } from '@/core/utilsI18n';
import styles from './templates.module.css';

/** What a template can be drawn as. */
type PreviewKind = 'form' | 'list' | 'chart';

/**
 * Shows what users will see of a template that needn't be stored. It is drawn in a window of its own, which has the width
 * of a desk or a phone, either language, and may store nothing: see `TemplatePreviewPage`.
 */
export function PreviewFrame({ template }: { template: TemplateRecord }) {
  const { listSchema, bizchartSchema } = template.content.schema;
  const hasList = !bizchartSchema && Boolean(listSchema?.displayColumns);
  const [kind, setKind] = useState<PreviewKind>(hasList ? 'list' : 'form');
  const [language, setLanguage] = useState<Language>(currentLanguage);
  const [device, setDevice] = useState<'desk' | 'phone'>('desk');
  const isPhone = usePhone();
  const text = JSON.stringify(template);
  const query = new URLSearchParams({ kind: bizchartSchema ? 'chart' : kind, language });
  return (
    <div className={styles.preview}>
      <div className={styles.previewBar}>
        {hasList && (
          <Segmented<PreviewKind>
            value={kind}
            onChange={setKind}
            options={[
              { value: 'list', label: trStr('列表', 'List') },
              { value: 'form', label: trStr('表单', 'Form') },
            ]}
          />
        )}
        <Segmented<Language>
          value={language}
          onChange={setLanguage}
          options={Object.entries(LANGUAGES).map(([value, label]) => ({ value: value as Language, label }))}
        />
        {!isPhone && (
          <Segmented
            value={device}
            onChange={setDevice}
            options={[
              { value: 'desk', label: trStr('电脑', 'Desk') },
              { value: 'phone', label: trStr('手机', 'Phone') },
            ]}
          />
        )}
      </div>
      <iframe
        // Another template or language is another page.
        key={`${query} ${text}`}
        title={trStr('预览', 'Preview')}
        className={device === 'phone' ? styles.phone : styles.desk}
        // A page that holds itself isn't loaded by browsers: the query makes it another one.
        src={`${location.pathname}?preview#/system/TemplatePreview?${query}`}
        data-template={text}
      />
    </div>
  );
}
