/** Values that are pointed at. Their controls are heavy, and lists do without. */
import { Button, ColorPicker, Slider } from 'antd';
import { widget } from '@/engine/frame';
import { rangeSpec } from '../schema';
import { pleaseSelect, popupPlaceOf } from './parts/options';

export const ColorWidget = widget<string>({
  title: ['颜色', 'Colour'],
  // A missing value reaches the picker as null and the button as its prompt. Clearing stores
  // undefined, so that the field counts as having no value instead of holding some colour.
  draw: ({ value, disabled, change, input, props }) => (
    <ColorPicker
      value={value ?? null}
      disabled={disabled}
      allowClear
      getPopupContainer={popupPlaceOf(props)}
      onChange={(color) => change(color.cleared ? undefined : color.toHexString())}
    >
      <Button {...input} disabled={disabled} icon={<span className="form-color" style={{ background: value }} />}>
        {value || pleaseSelect()}
      </Button>
    </ColorPicker>
  ),
});

export const RangeWidget = widget<number>({
  title: ['滑块', 'Slider'],
  // The result of rangeSpec is spread first, so the value, state and handler of the control win
  // over entries of the same name. The number beside the slider stays blank until there is a
  // value.
  draw: ({ value, disabled, change, props }) => (
    <div className="field-range-wrapper">
      <Slider {...rangeSpec(props.schema)} value={value} disabled={disabled} onChange={change} />
      <span className="range-view">{value}</span>
    </div>
  ),
});
