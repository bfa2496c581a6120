import {
  DeleteOutlined,
  DownloadOutlined,
  EditOutlined,
  EyeOutlined,
  FileAddOutlined,
  HistoryOutlined,
  PrinterOutlined,
  SaveOutlined,
  UploadOutlined,
} from '@ant-design/icons';
import { Button, type ButtonProps } from 'antd';
import { Component, type ReactNode } from 'react';
import { handleShow } from '@/admin/access/checks';
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { trStr } from '@/core/utilsI18n';
import { HoverTooltip } from './HoverTooltip';

interface ActionButtonProps extends Omit<ButtonProps, 'onClick' | 'title'> {
  /** Names the action, in a tooltip. */
  title?: string;
  /** An icon, or the name of one of the kit's. */
  icon?: ReactNode;
  /** What it answers is waited for; until then the button is busy and ignores further presses. */
  onClick?: (...args: never[]) => unknown;
  /** The key of the permission without which there is no button. */
  perm?: string;
  /** Class of a glyph of the app's icon font, in place of `icon`. */
  quorlenIcon?: string;
}

/** The small button for an action on a row or a list. */
export class ActionButton extends Component<ActionButtonProps, { loading: boolean }> {
  static readonly Download = preset(['下载', 'Download'], <DownloadOutlined />);
  static readonly Upload = preset(['上传', 'Upload'], <UploadOutlined />);
  static readonly Delete = preset(['删除', 'Delete'], <DeleteOutlined />);
  static readonly Edit = preset(['编辑', 'Edit'], <EditOutlined />);
  static readonly View = preset(['查看', 'View'], <EyeOutlined />);
  static readonly Version = preset(['历史版本', 'Versions'], <HistoryOutlined />);
  static readonly AddInList = preset(['新增', 'Add'], <FileAddOutlined />);
  static readonly Save = preset(['保存', 'Save'], <SaveOutlined />);
  static readonly Printer = preset(['打印', 'Print'], <PrinterOutlined />);

  override state = { loading: false };
  /** Set at once: a second press can come before the first one is drawn. */
  private isRunning = false;

  private readonly press = async (...args: unknown[]): Promise<void> => {
    const { onClick } = this.props;
    if (!onClick || this.isRunning) return;
    this.isRunning = true;
    this.setState({ loading: true });
    try {
      await (onClick as (...args: unknown[]) => unknown)(...args);
    } finally {
      this.isRunning = false;
      this.setState({ loading: false });
    }
  };

  override render() {
    const { title, icon, perm, quorlenIcon, onClick: _, ...kit } = this.props;
    const { loading } = this.state;
    if (perm && !handleShow(perm)) return null;
    const glyph = quorlenIcon && !loading ? <i className={quorlenIcon} /> : undefined;
    const button = (
      <Button
        type="link"
        size="small"
        icon={quorlenIcon ? undefined : typeof icon === 'string' ? <ImageIconDisplay type={icon} /> : icon}
        aria-label={title}
        loading={loading}
        onClick={this.press}
        {...kit}
      >
        {glyph ?? kit.children}
      </Button>
    );
    return title ? <HoverTooltip title={title}>{button}</HoverTooltip> : button;
  }
}

/** The presets for common actions; whatever a screen gives wins. */
function preset([chinese, english]: [string, string], icon: ReactNode) {
  return (props: ActionButtonProps) => <ActionButton title={trStr(chinese, english)} icon={icon} {...props} />;
}
