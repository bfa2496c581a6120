/** Choices that screens keep in the store: the items of a parameter type, the catalogues of files. */
import { Select, TreeSelect } from 'antd';
import { useEffect } from 'react';
import { clearable } from '@/components/clearable';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import '@/admin/params/models/params';
import '@/files/models/uploadfiles';
import type { CatalogueNode } from '@/admin/params/paramUtil';
import { inLang } from '../../editor/schemaEditorUtils';
import type { Control } from './contract';

/**
 * Offers the items of the parameter type that stands in the neighbouring paramCode. They are read
 * from the store and requested when the box gets the focus, not when it is drawn; without a
 * paramCode nothing is requested.
 */
export const ParamItemBox: Control = ({ id, value, change, neighbours: { paramCode } }) => {
  // Until the items are there the list is empty, and Select shows the stored name in place of its
  // title.
  const items = useStore(({ params }) => (paramCode ? params[paramCode] : undefined)) ?? [];
  return (
    <Select
      id={id}
      value={value as string}
      options={items.map(({ name, title }) => ({ value: name, label: title }))}
      onFocus={() => paramCode && void dispatch({ type: 'params/getParamItems', paramCode: [paramCode] })}
      onChange={change}
      {...clearable}
    />
  );
};

interface Branch {
  value: string;
  title: string;
  children: Branch[];
}

/**
 * Walks the tree depth first. A node without a name to show is titled by its id, and a leaf needs
 * an empty children array, since map is called on it in any case.
 */
const branchOf = ({ id, content, children }: CatalogueNode): Branch => ({
  value: id,
  title: trStr(content?.formData.showName) ?? id,
  children: children.map(branchOf),
});

export const FileCatalogBox: Control = ({ id, value, change }) => {
  // The second root holds the files of processes.
  const [root] = useStore(({ uploadfiles }) => uploadfiles.newTree);
  // Loads the catalogue once the box is mounted; until then root may be undefined and the tree
  // empty. The void matters: an effect may return only a cleanup function, not the result of
  // dispatch.
  useEffect(() => void dispatch({ type: 'uploadfiles/selectAll' }), []);
  return (
    <TreeSelect
      id={id}
      value={value as string}
      treeData={root?.children.map(branchOf)}
      placeholder={inLang('请选择上传文件类型', 'Please select')}
      showSearch={{ treeNodeFilterProp: 'title' }}
      listHeight={400}
      popupMatchSelectWidth={false}
      onChange={change}
      {...clearable}
    />
  );
};
