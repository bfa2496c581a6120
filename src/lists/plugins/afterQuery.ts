/** What list templates can do to the rows of a query before they are shown. */
import { cloneDeep, isNil, sortBy } from 'lodash-es';
import type { BusinessDocument } from '@/core/documents';
import { computeSettings } from '@/core/expressions';
import { writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';

/** What a template says about the copies that fill an empty list. */
interface Copying {
  /** Finds the documents to copy. */
  params: { condition?: object; collectionName: string; serviceName?: string };
  /** The field that is set in every copy. */
  insertData: { key: string; value: unknown };
  schema: { uniqueCode: string; content: { collectionName: string } };
  serviceName: string;
}

export const afterQuery: Rules['afterQuery'] = {
  /** Orders the rows by one field or several; rows without a value come last. */
  sortResponse({ response, afterQuery: { params } }) {
    if (!Array.isArray(response)) return response;
    return sortBy(response, [params].flat() as string[]);
  },

  logQueryResult({ component, response, afterQuery: entry }) {
    console.log('列表组件', component);
    console.log('查询到的数据', response);
    console.log('模板中afterQuery配置', entry);
    return response;
  },

  /** Fills a list that has never had rows with copies of other documents; a search without hits creates nothing. */
  async copyDocumentsWhenEmpty({ component, response, afterQuery: entry }, { strict }) {
    if (!Array.isArray(response) || response.length || !component.isFirstUnfilteredQuery) return response;
    const { params, insertData, schema, serviceName } = entry as unknown as Copying;
    const originals = await strict.getDocuments<BusinessDocument>(computeSettings(cloneDeep(params), component));
    if (!originals.length) return response;
    const { key, value } = computeSettings(cloneDeep(insertData), component);
    // Copies for a parent that isn't stored yet would belong to nobody.
    if (isNil(value)) return response;
    // Half of the copies would pass for a list that has had its rows.
    await writeInSteps(
      originals.map(({ content }, at) => ({
        name: trStr(`第${at + 1}条`, `row ${at + 1}`),
        write: (how) =>
          strict.createDocument(
            { schema, serviceName, content: { formData: { ...content.formData, [key]: value } } },
            how,
          ),
      })),
    );
    void component.onQuery();
    return response;
  },
};

export const settings: RuleSettings = {
  afterQuery: {
    sortResponse: { params: { kind: 'texts', label: ['排序字段', 'Ordered by'] } },
    copyDocumentsWhenEmpty: {
      'params.serviceName': { kind: 'service', label: ['来源模块', 'Service of the originals'] },
      'params.collectionName': { kind: 'collection', label: ['来源集合', 'Collection of the originals'] },
      'params.condition': { kind: 'json', label: ['来源条件', 'Which are copied'], isComputed: true },
      'insertData.key': { kind: 'text', label: ['写入的字段', 'Field set in each copy'] },
      'insertData.value': { kind: 'text', label: ['写入的值', 'Its value'], isComputed: true },
      'schema.uniqueCode': { kind: 'form', label: ['目标模板', 'Template of the copies'] },
      'schema.content.collectionName': { kind: 'collection', label: ['目标集合', 'Collection of the copies'] },
      serviceName: { kind: 'service', label: ['目标模块', 'Service of the copies'] },
    },
  },
};

export const titles: RuleTitles = {
  afterQuery: {
    sortResponse: ['排序', 'Order of the rows'],
    logQueryResult: ['记录查询结果', 'Notes the answer'],
    copyDocumentsWhenEmpty: ['空列表时复制单据', 'Copies documents into an empty list'],
  },
};
