import { Component, type ReactNode } from 'react';
import { NotShown } from '@/components/NotShown';

interface Props {
  children: ReactNode;
  /** Draws the screen anew. */
  tryAgain: () => void;
}

interface State {
  hasFailed: boolean;
}

/** A screen that can't be drawn says so in its own place; the others go on. */
export class ScreenBoundary extends Component<Props, State> {
  override state: State = { hasFailed: false };

  static getDerivedStateFromError(): State {
    return { hasFailed: true };
  }

  override render() {
    return this.state.hasFailed ? <NotShown tryAgain={this.props.tryAgain} /> : this.props.children;
  }
}
