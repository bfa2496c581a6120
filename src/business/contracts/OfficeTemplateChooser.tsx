/*
 * Offers two required fields, a document picked from a tree of folders and a template picked from
 * a list. The tree comes from the parameter items as the look-up's value, whereas the templates
 * are put in the store by a dispatched read and taken from there. Both reads belong to one
 * look-up, so the fields appear only when both have succeeded.
 */
import { Cascader, Select } from 'antd';
import { demandItems } from '@/admin/params';
import { Field, Fields } from '@/components/Fields';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { dispatch, useStore } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import '@/files/models/pageoffice-JSON';

/**
 * Which office document is to be filled, and from which template. The kit's `Form` around it gets `doc`, the ids of a folder
 * and perhaps of a document in it, and `pageofficeJSON`, the template's id.
 */
export function OfficeTemplateChooser() {
  const { value: folders, ...lookUp } = useLookUp('pageOffice', async () => {
    const data = { content: { category: 'pageofficeJSON' } };
    const [items, isRead] = await Promise.all([
      demandItems('pageOffice'),
      dispatch({ type: 'pageoffice-JSON/apiAll', data }),
    ]);
    // A falsy answer is turned into a failure of the look-up; otherwise the fields would appear as
    // if the templates had been read.
    if (!isRead) throw new Error(trStr('模板读取失败', 'The templates could not be read'));
    // Items under parent "0" become folders and their direct children the documents; anything
    // deeper is left out. A folder's value is its `id`, a document's its `shortName`, so `doc` may
    // be ['12', 'notice'], or just ['12'] since `changeOnSelect` accepts a folder alone.
    return items
      .filter(({ parentId }) => parentId === '0')
      .map((folder) => ({
        value: folder.id,
        label: folder.title,
        children: items
          .filter(({ parentId }) => parentId === folder.id)
          .map(({ shortName, title }) => ({ value: shortName, label: title })),
      }));
  });
  // This hook has to stay above the early return, as React needs the same hooks in each render.
  const templates = useStore((state) => state['pageoffice-JSON'].showList);
  if (!folders) return <Unanswered {...lookUp} rows={2} />;
  return (
    <Fields>
      <Field
        name="doc"
        label={trStr('文档路径', 'Document')}
        rules={[{ required: true, message: trStr('请选择文档路径', 'Please choose the document') }]}
      >
        <Cascader
          options={folders}
          changeOnSelect
          displayRender={(labels) => labels.at(-1)}
          placeholder={trStr('请选择', 'Please choose')}
        />
      </Field>
      <Field
        name="pageofficeJSON"
        label={trStr('模板选择', 'Template')}
        rules={[{ required: true, message: trStr('请选择模板', 'Please choose a template') }]}
      >
        <Select
          options={templates.map(({ id, content }) => ({ value: id, label: englishIfKnown(content.title ?? '') }))}
          placeholder={trStr('--请选择--', '--Please choose--')}
          showSearch
          optionFilterProp="label"
        />
      </Field>
    </Fields>
  );
}
