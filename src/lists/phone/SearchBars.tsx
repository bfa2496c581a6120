/** The search bar of a list on a phone: one field, picked from a wheel, and its value, typed or picked. */
import { DownOutlined } from '@ant-design/icons';
import { Picker, SearchBar } from 'antd-mobile';
import { useEffect, useRef, useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import type { QueryListController } from '../QueryListController';
import { optionsOf } from './fields';

interface Props {
  list: QueryListController;
}

/**
 * Being a function, this calls trStr anew at each render instead of once when the module loads.
 */
const wheel = () => ({
  confirmText: trStr('确定', 'OK'),
  cancelText: trStr('取消', 'Cancel'),
});

/**
 * The key on either bar remounts it when another field is picked, so a draft typed for one field
 * never carries over to the next.
 */
export default function SearchBars({ list }: Props) {
  const { pickerColumns = [[]], pickerVisible, searchValue } = list.state;
  // Stays undefined when searchValue matches no column; the button then has no label and neither
  // bar is rendered.
  const chosen = pickerColumns[0]?.find(({ value }) => value === searchValue);
  const close = () => void list.change({ pickerVisible: false });
  return (
    <div className="list-phone-search">
      <button type="button" className="list-phone-field" onClick={() => void list.change({ pickerVisible: true })}>
        <span>{chosen?.label}</span>
        <DownOutlined />
      </button>
      <Picker
        columns={pickerColumns}
        visible={pickerVisible}
        value={searchValue ? [searchValue] : []}
        onConfirm={([field]) => void list.change({ searchValue: String(field) })}
        onClose={close}
        {...wheel()}
      />
      {chosen?.widgetName === 'InputWidget' && <TextBar key={searchValue} list={list} />}
      {chosen?.widgetName === 'SelectParamWidget' && <SelectBar key={searchValue} list={list} />}
    </div>
  );
}

/**
 * Typing changes only the local text, and the list learns of it through handleSearchBarClick when
 * the user searches.
 */
function TextBar({ list }: Props) {
  const { values, searchValue = '' } = list.state;
  const searched = String(values[searchValue] ?? '');
  const [text, setText] = useState(searched);
  // Replaces the draft only when the list's own value changes: if that goes from "ab" to nothing,
  // the field empties, while unsent typing survives other renders.
  useEffect(() => setText(searched), [searched]);
  return (
    <SearchBar
      value={text}
      onChange={setText}
      placeholder={trStr('请输入查询条件...', 'Please enter content...')}
      onFocus={() => void list.change({ buttonDisplay: 'none' })}
      onBlur={() => void list.change({ buttonDisplay: 'flex' })}
      onSearch={list.handleSearchBarClick}
      onClear={list.clearSearchBar}
    />
  );
}

/**
 * The search field only displays the label of the picked value, and stays blank if no option
 * matches; choosing happens in the wheel, whose confirmation searches at once.
 */
export function SelectBar({ list }: Props) {
  const { values, searchValue = '' } = list.state;
  const [isOpen, setOpen] = useState(false);
  const bar = useRef<{ blur: () => void }>(null);
  const options = optionsOf(list, searchValue);
  const value = values[searchValue] as string | undefined;
  return (
    <>
      <SearchBar
        ref={bar as never}
        value={options.find((option) => option.value === value)?.label ?? ''}
        placeholder={trStr('请选择内容...', 'Please select content...')}
        onFocus={() => {
          // Giving up focus at once lets the next tap focus the field again; if it kept focus,
          // onFocus would not fire and the wheel could not be reopened.
          bar.current?.blur();
          setOpen(true);
        }}
        onClear={list.clearSearchBar}
      />
      <Picker
        columns={[options]}
        visible={isOpen}
        value={value ? [value] : []}
        onConfirm={([picked]) => void list.handleSearchBarClick(picked)}
        onClose={() => setOpen(false)}
        {...wheel()}
      />
    </>
  );
}
