/*
 * Offers the valid items of one parameter type in a dropdown. Mounting or a new paramCode triggers
 * load, which has the params store fetch the items; render then takes them from the store, not
 * from the answer. The answer only decides whether an empty dropdown offers a retry. The remaining
 * props are spread last onto the Select, so a caller can replace the defaults set here, options
 * included.
 */
import { Select, type SelectProps } from 'antd';
import { Component } from 'react';
import { clearable } from '@/components/clearable';
import { ReadFailure } from '@/components/ReadFailure';
import { connectStore, type DispatchProp } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { ParamsState } from './models/params';
import './models/params';
import { paramUtil, UNREAD } from './paramUtil';

interface Props extends SelectProps, DispatchProp {
  params: ParamsState;
  /** The parameter type whose valid items are offered. */
  paramCode: string;
}

class ParamSelectView extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  override componentDidMount() {
    void this.load();
  }

  override componentDidUpdate(before: Props) {
    if (before.paramCode !== this.props.paramCode) void this.load();
  }

  load = async () => {
    const { dispatch, paramCode } = this.props;
    const items = await dispatch({ type: 'params/getParamItems', paramCode: [paramCode] });
    // An answer for a type that is no longer shown must not set the failure flag of the current
    // one.
    if (paramCode === this.props.paramCode) this.setState({ hasFailed: items === UNREAD });
  };

  override render() {
    const { params, paramCode, dispatch: _, ...select } = this.props;
    // Two spellings of the valid state are accepted. Until the type is loaded it has no entry,
    // which gives an empty list.
    const offered = params[paramCode]?.filter(({ state }) => state === '有效' || state === '1') ?? [];
    return (
      <Select
        placeholder={trStr('--请选择--', '--Please select--')}
        {...clearable}
        suffix={null}
        popupMatchSelectWidth={false}
        style={{ width: '100%' }}
        notFoundContent={this.state.hasFailed ? <ReadFailure retry={this.load} /> : undefined}
        options={offered.map(({ name, title }) => ({ value: name, label: title }))}
        // A code that is no longer offered, but was chosen once, keeps its label.
        labelRender={({ label, value }) => label ?? paramUtil.display(params[paramCode], value)}
        {...select}
      />
    );
  }
}

export const ParamSelect = connectStore(({ params }) => ({ params }))(ParamSelectView);
