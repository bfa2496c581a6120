import { Card, Result } from 'antd';
import { Component } from 'react';
import PhoneNavBar from '@/components/PhoneNavBar';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { type OperationReply, outcomeOf } from './outcome';

/** Shows what became of an operation on a work item, and who has the task now. */
export default class WorkspaceMessage extends Component<ScreenProps> {
  private readonly leave = () => {
    sessionStorage.setItem('showWhichTabBar', 'true');
    navigate('/App/HomePage');
  };

  override render() {
    const { description, operationName } = this.props.location.params as {
      description?: OperationReply;
      operationName?: string;
    };
    const { status, title, lines } = outcomeOf(description, operationName);
    return (
      <div style={{ minHeight: '100vh', background: '#f5f5f5' }}>
        <PhoneNavBar title={trStr('操作结果', 'Result')} onBack={this.leave} />
        <Card style={{ maxWidth: 640, margin: '12px auto' }}>
          <Result status={status} title={title} subTitle={lines.map((line, index) => <div key={index}>{line}</div>)} />
        </Card>
      </div>
    );
  }
}
