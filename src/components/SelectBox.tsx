import { DownOutlined } from '@ant-design/icons';
import { Input, type InputProps } from 'antd';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import styles from './selectBox.module.css';

interface Props
  extends Pick<
    InputProps,
    'id' | 'disabled' | 'placeholder' | 'prefix' | 'onFocus' | 'onBlur' | 'autoFocus' | 'aria-label'
  > {
  /** What is chosen; several values stand with "、" between them. */
  text: string;
  onOpen: () => void;
  /** Stands in front of the arrow. */
  suffix?: ReactNode;
}

export const SelectArrow = () => <DownOutlined className={styles.arrow} />;

/** Looks like the kit's select: for what is chosen in a dialog, from a tree or from a wheel. */
export const SelectBox = ({
  text,
  onOpen,
  suffix,
  placeholder = trStr('请选择', 'Please select'),
  ...input
}: Props) => (
  <Input
    {...input}
    readOnly
    role="combobox"
    aria-haspopup="dialog"
    aria-expanded={false}
    value={text}
    title={text}
    placeholder={placeholder}
    suffix={
      <>
        {suffix}
        <SelectArrow />
      </>
    }
    onClick={() => !input.disabled && onOpen()}
    onKeyDown={(event) => {
      if (event.key !== 'Enter' && event.key !== ' ' && event.key !== 'ArrowDown') return;
      // The key would go on to the button in the dialog that has the focus then, and close it.
      event.preventDefault();
      onOpen();
    }}
  />
);
