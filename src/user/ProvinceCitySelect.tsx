/*
 * Lets the user choose a province and then a city, both kept together in the one `value` that the
 * parent holds. The choices come from the `accountSettings` model: provinces are read once on
 * mount, cities whenever the key of the chosen province changes. Both boxes are drawn by
 * `AreaBox`, which turns areas into options and a choice back into a key with its label.
 */
import { Select, Space, Spin } from 'antd';
import { useEffect } from 'react';
import type { Place } from '@/admin/access/types';
import { LookUpFailure } from '@/components/lookUp';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { Area } from './accountService';
import './models/accountSettings';

interface Props {
  value?: Place;
  onChange?: (value: Place) => void;
}

/**
 * An empty key stands for "not chosen"; `AreaBox` then passes undefined to the Select, so that the
 * placeholder shows.
 */
const NONE = { label: '', key: '' };

const readProvinces = () => dispatch({ type: 'accountSettings/fetchProvince' });
const readCities = (province: string) => dispatch({ type: 'accountSettings/fetchCity', payload: province });

/** A province and one of its cities. */
export function ProvinceCitySelect({ value, onChange }: Props) {
  const { province: provinces, city: cities } = useStore(({ accountSettings }) => accountSettings);
  const isBusy = useStore(({ loading }) => Boolean(loading.models.accountSettings));
  const { province = NONE, city = NONE } = value ?? {};
  useEffect(() => void readProvinces(), []);
  // Runs on mount too, so a place that is already saved gets its list of cities without the
  // province being touched. Choosing another province also sets the city to `NONE`, as the old
  // city would not belong to it.
  useEffect(() => {
    if (province.key) void readCities(province.key);
  }, [province.key]);
  return (
    <Spin spinning={isBusy} size="small">
      <Space.Compact block>
        <AreaBox
          label={trStr('省份', 'Province')}
          areas={provinces}
          retry={readProvinces}
          chosen={province}
          onChoose={(chosen) => onChange?.({ province: chosen, city: NONE })}
        />
        <AreaBox
          label={trStr('城市', 'City')}
          areas={province.key ? cities : []}
          retry={() => readCities(province.key)}
          chosen={city}
          onChoose={(chosen) => value && onChange?.({ province, city: chosen })}
        />
      </Space.Compact>
    </Spin>
  );
}

interface AreaBoxProps {
  label: string;
  /** Missing when they could not be read. */
  areas: readonly Area[] | undefined;
  /**
   * Called from the empty drop-down when `areas` is missing; an empty array counts as read, with
   * nothing to choose from.
   */
  retry: () => unknown;
  chosen: typeof NONE;
  onChoose: (chosen: typeof NONE) => void;
}

const AreaBox = ({ label, areas, retry, chosen, onChoose }: AreaBoxProps) => (
  <Select
    aria-label={label}
    placeholder={label}
    showSearch={{ optionFilterProp: 'label' }}
    labelInValue
    value={chosen.key ? { value: chosen.key, label: chosen.label } : undefined}
    onChange={({ value, label: name }) => onChoose({ key: value, label: String(name) })}
    options={areas?.map(({ id, name }) => ({ value: id, label: name }))}
    notFoundContent={
      areas ? (
        trStr('没有找到选项', 'There is nothing to choose from')
      ) : (
        <LookUpFailure hasFailed retry={() => void retry()} />
      )
    }
  />
);
