/*
 * Draws a text input controlled by the field's value. A disabled one drops its placeholder, and a
 * missing or zero maxLength sets no limit.
 */
import { Input } from 'antd';
import { widget } from '../frame';

/** Most text fields. */
export const InputWidget = widget<string>({
  draw: ({ value, disabled, change, config, placeholder, input }) => (
    <Input
      {...input}
      value={value}
      disabled={disabled}
      placeholder={disabled ? undefined : placeholder}
      maxLength={Number(config.maxLength) || undefined}
      onChange={(event) => change(event.target.value)}
    />
  ),
});
