/** Reference data that a form or a list has at hand while it is open. */
import { getParsedTemplateByCode } from '@/admin/templates';
import dayjs from '@/core/dayjs';
import type { BusinessDocument } from '@/core/documents';
import { findData } from '@/core/expressions';
import type { RuleSettings, Rules } from '@/engine/rules/pluginContract';
import { getSchemaValue } from '@/engine/schemaValue';
import type { Settings } from '@/engine/settings';

interface DocumentParams {
  serviceName?: string;
  collectionName: string;
  /** Path of the id in the properties of the screen. */
  id: string;
}

const idFor = (params: unknown, context: object) => {
  const { serviceName = 'archive', collectionName, id } = params as DocumentParams;
  return { serviceName, collectionName, id: findData(context, id) as string | undefined };
};

export const refData: Rules['refData'] = {
  /** The record's fields with the form's values over them. */
  async getDocumentByUniqueId({ params, context }, { strict }) {
    const { id, ...place } = idFor(params, context);
    if (!id) {
      console.error('未找到id', context, (params as DocumentParams).id);
      return {};
    }
    const document = await strict.getDocumentByUniqueId({ ...place, id });
    return { ...document, ...document?.content?.formData };
  },

  /** The form's values, with the whole record as `document`. */
  async getDocumentById({ params, context }, { strict }) {
    const { id, ...place } = idFor(params, context);
    const document = id
      ? ((await strict.getDocumentById({ ...place, id })) as BusinessDocument | undefined)
      : undefined;
    return document?.content?.formData ? { ...document.content.formData, document } : {};
  },

  getSchemaByCode({ params, context }) {
    const setting = (name: string) => getSchemaValue<string>(context, params as object, name);
    return getParsedTemplateByCode(setting('code') ?? '', setting('serviceName'));
  },

  /** From the first day of this month to the last of the next. */
  getDate(_, { now }) {
    const month = dayjs(now()).startOf('month');
    const format = 'YYYY-MM-DD';
    return { firstDay: month.format(format), lastDay: month.add(1, 'month').endOf('month').format(format) };
  },
};

const record: Settings = {
  'params.serviceName': { kind: 'service', label: ['模块名称', 'Service'], default: 'archive' },
  'params.collectionName': { kind: 'collection', label: ['集合名称', 'Collection'] },
  'params.id': { kind: 'text', label: ['编号的位置', 'Path of the id'] },
};

export const settings: RuleSettings = {
  refData: {
    getDocumentByUniqueId: record,
    getDocumentById: record,
    getSchemaByCode: {
      'params.code': { kind: 'form', label: ['模板名称', 'Template'], isComputed: true },
      'params.serviceName': { kind: 'service', label: ['模块名称', 'Service'], isComputed: true },
    },
  },
};
