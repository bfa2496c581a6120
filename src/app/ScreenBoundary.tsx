import { Button } from 'antd';
import { Component, type ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import styles from './screenBoundary.module.css';

interface Props {
  children: ReactNode;
  /** Draws the screen anew. */
  tryAgain: () => void;
}

interface State {
  hasFailed: boolean;
}

/** A screen that can't be loaded or drawn says so in its own place; the others go on. */
export class ScreenBoundary extends Component<Props, State> {
  override state: State = { hasFailed: false };

  static getDerivedStateFromError(): State {
    return { hasFailed: true };
  }

  override render() {
    if (!this.state.hasFailed) return this.props.children;
    return (
      <div className={styles.failed} role="alert">
        <h3>{trStr('页面无法显示', 'This page cannot be shown')}</h3>
        <p>
          {trStr(
            '请重试；如仍无法显示，请检查网络或联系管理员。',
            'Please try again. If that does not help, check your network or ask the administrator.',
          )}
        </p>
        <Button type="primary" onClick={this.props.tryAgain}>
          {trStr('重试', 'Try again')}
        </Button>
      </div>
    );
  }
}
