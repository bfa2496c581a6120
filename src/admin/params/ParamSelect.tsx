import { Select, type SelectProps } from 'antd';
import { Component } from 'react';
import { connectStore, type DispatchProp } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { ParamsState } from './models/params';
import './models/params';

interface Props extends SelectProps, DispatchProp {
  params: ParamsState;
  /** The parameter type whose valid items are offered. */
  paramCode: string;
}

class ParamSelectView extends Component<Props> {
  override componentDidMount() {
    this.load();
  }

  override componentDidUpdate(before: Props) {
    if (before.paramCode !== this.props.paramCode) this.load();
  }

  load() {
    const { dispatch, paramCode } = this.props;
    void dispatch({ type: 'params/getParamItems', paramCode: [paramCode] });
  }

  override render() {
    const { params, paramCode, dispatch: _, ...select } = this.props;
    const offered = params[paramCode]?.filter(({ state }) => state === '有效' || state === '1') ?? [];
    return (
      <Select
        placeholder={trStr('--请选择--', '--Please select--')}
        allowClear
        suffix={null}
        popupMatchSelectWidth={false}
        style={{ width: '100%' }}
        options={offered.map(({ name, title }) => ({ value: name, label: title }))}
        {...select}
      />
    );
  }
}

export const ParamSelect = connectStore(({ params }) => ({ params }))(ParamSelectView);
