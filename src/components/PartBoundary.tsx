import { Button } from 'antd';
import { Component, type ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';

interface Props {
  children: ReactNode;
  /** Asks anew for what it is drawn from. */
  tryAgain?: () => void;
}

/**
 * A part of a screen that can't be drawn, since a template or an answer of the server has another shape than it should, says
 * so in its own place; what stands around it goes on.
 */
export class PartBoundary extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  private readonly again = () => {
    this.props.tryAgain?.();
    this.setState({ hasFailed: false });
  };

  override render(): ReactNode {
    if (!this.state.hasFailed) return this.props.children;
    return (
      <span style={{ color: 'var(--ant-color-error)' }} role="alert">
        {trStr('无法显示', 'This can’t be shown')}
        <Button type="link" size="small" onClick={this.again}>
          {trStr('重试', 'Try again')}
        </Button>
      </span>
    );
  }
}
