import { Button, Result } from 'antd';
import { Component, type ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';

interface State {
  hasFailed: boolean;
}

/** A screen that can't be loaded or drawn says so in its own place; the others go on. */
export class ScreenBoundary extends Component<{ children: ReactNode }, State> {
  override state: State = { hasFailed: false };

  static getDerivedStateFromError(): State {
    return { hasFailed: true };
  }

  private readonly tryAgain = () => this.setState({ hasFailed: false });

  override render() {
    if (!this.state.hasFailed) return this.props.children;
    return (
      <Result
        status="warning"
        title={trStr('页面无法显示', 'This page cannot be shown')}
        subTitle={trStr('请检查网络后重试。', 'Please check your network and try again.')}
        extra={
          <Button type="primary" onClick={this.tryAgain}>
            {trStr('重试', 'Try again')}
          </Button>
        }
      />
    );
  }
}
