import { SearchOutlined } from '@ant-design/icons';
import { Button, ConfigProvider, Modal } from 'antd';
import { mapValues, omit, partition } from 'lodash-es';
import { useCallback, useMemo } from 'react';
import { fieldsInOrder, widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { later } from '@/components/later';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { isShowField } from '@/engine/shown';
import { SysDocument } from '@/forms/SysDocument';
import type { QueryListController } from '../QueryListController';
import { isReset, isSearching } from './ListButtons';

const UserDefineQuery = later(() => import('../flexible/UserDefineQuery'));
const SearchBars = later(() => import('../phone/SearchBars'));

interface Props {
  list: QueryListController;
}

/** What the user searches by: above the rows on a desk, in a bar and a dialog on a phone. */
export function Search({ list }: Props) {
  const { appHasTopButton, isInFlow, queryFormModalVisible, pickerColumns } = list.state;
  const isPhone = usePhone();
  const place = useCallback((element: HTMLElement) => searchOnEnter(element, list), [list]);
  const isFlexible = list.isUseUserDefineQuery;
  const fields = (
    <search ref={place} className={`list-search ${isFlexible ? 'user-define-query' : 'list-boxes'}`}>
      {isFlexible ? (
        <FlexibleSearch list={list} />
      ) : (
        // At a desk the frame stands around the label too.
        <ConfigProvider variant={isPhone ? undefined : 'borderless'}>
          <SearchForm list={list} />
        </ConfigProvider>
      )}
    </search>
  );
  if (!isPhone) return fields;
  return (
    <>
      <div className="list-phone-head">
        {pickerColumns && <SearchBars list={list} />}
        {appHasTopButton && !isInFlow && (
          <Button
            type="text"
            className="querylist-query-button"
            icon={<SearchOutlined />}
            aria-label={trStr('搜索', 'Search')}
            onClick={() => void list.change({ queryFormModalVisible: true })}
          />
        )}
      </div>
      <Modal
        open={queryFormModalVisible}
        title={trStr('搜索', 'Search')}
        footer={null}
        forceRender
        onCancel={() => void list.change({ queryFormModalVisible: false })}
      >
        {fields}
      </Modal>
    </>
  );
}

/** The form page of the list template itself. Its buttons call the list's operations, or the screen's, by name. */
function SearchForm({ list }: Props) {
  const { props, state } = list;
  const isPhone = usePhone();
  const { schema } = state;
  // Without buttons the page would take this for the form of a row and offer to save it.
  const shown = useMemo(
    () => ({ buttons: [], ...(isPhone ? schema : arranged(schema, list)) }),
    [schema, isPhone, list],
  );
  // What a screen may want otherwise for this form than for the buttons of the list.
  const { onAdd, onRemove, onExportPdf, doImportExcel, ...operations } = list.operations;
  return (
    <SysDocument
      wrapButtons={props.wrapFormButtons}
      {...props.formProps}
      offered={{
        ...omit(props, OF_THE_ROWS),
        ...{ onAdd, onRemove, onExportPdf, doImportExcel },
        ...props.formProps?.offered,
        ...operations,
        selectedRowKeys: state.selectedRowKeys,
      }}
      onFormChange={list.onFormChange}
      key={state.queryFormKey}
      code={props.queryCode}
      getSchema={() => shown}
      isFoldedAtFirst={!isPhone}
      refData={{ _rootQueryListComponent: list }}
      initFormData={list.queryFormData}
      ref={(page: FormPageHandle | null) => {
        list.queryFormRef = page ?? undefined;
      }}
    />
  );
}

/** Nine fields stand on two lines, whose last place the buttons take. */
const PLACES = 9;

/** At a desk: what stands beyond two lines is folded away, and the button that searches comes last. */
function arranged(schema: DocumentSchema = {}, { props, state }: QueryListController): DocumentSchema {
  const { buttons = [], properties = {}, uiSchema } = schema;
  const [resets, others] = partition(buttons, isReset);
  const [searches, rest] = partition(others, isSearching);
  let places = 0;
  const folded = fieldsInOrder(schema).flatMap(([name, field]) => {
    if (!isShowField({ ...props, schema: field, refData: state.refData }, { props, state })) return [];
    places += widgetNameOf(field)?.includes('Range') ? 2 : 1;
    return places > PLACES ? [name] : [];
  });
  return {
    ...schema,
    properties: mapValues(properties, (field, name) => (folded.includes(name) ? foldable(field) : field)),
    uiSchema: { ...uiSchema, isShowCollapseButton: uiSchema?.isShowCollapseButton || folded.length > 0 },
    buttons: [
      // The others stand beside the name of the list.
      ...(props.wrapFormButtons ? rest : []),
      ...resets.map((button) => ({ ...button, type: 'text' })),
      ...searches.map((button) => ({ ...button, type: 'default' })),
    ],
  };
}

const foldable = ({ uiSchema, ...field }: FieldSchema): FieldSchema => {
  const { uiConfig, ...uiWidget } = uiSchema?.uiWidget ?? {};
  return {
    ...field,
    uiSchema: { ...uiSchema, uiWidget: { ...uiWidget, uiConfig: { ...uiConfig, canCollapsed: true } } },
  };
};

/** Properties that mean the rows and their forms; the search form would take them for itself. */
const OF_THE_ROWS = [
  'id',
  'readonlyPage',
  'condition',
  'getSchema',
  'onCreate',
  'buttonOnClick',
  'wrapButtons',
  'formProps',
  'onChange',
  'onDataCreate',
  'initListData',
  'appendData',
  'rootFormData',
] as const;

function searchOnEnter(place: HTMLElement, list: QueryListController) {
  const onKey = (event: KeyboardEvent) => {
    // While a Chinese word is being composed, Enter only ends the word.
    if (event.key !== 'Enter' || event.isComposing || !(event.target instanceof HTMLInputElement)) return;
    if (event.target.role === 'combobox') return;
    event.preventDefault();
    // A typed date is taken over by the same key.
    setTimeout(() => void list.onSearch());
  };
  place.addEventListener('keydown', onKey);
  return () => place.removeEventListener('keydown', onKey);
}

function FlexibleSearch({ list }: Props) {
  return (
    <UserDefineQuery
      list={list}
      ref={(panel) => {
        list.userDefineQueryRef = panel ?? undefined;
      }}
    />
  );
}
