import { Alert, Spin } from 'antd';
import { Component, type ReactNode } from 'react';
import { message } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '../SysDocument';

interface FormPageByCodeProps extends ScreenProps {
  serviceName?: string;
}

interface FormPageByCodeState {
  code: string;
  id: string | null;
  loading: boolean;
  errorMsg: string | null;
}

/** Any form by the code of its template, and any document by its id: "?code=customer&id=…". */
export default class FormPageByCode extends Component<FormPageByCodeProps, FormPageByCodeState> {
  override state: FormPageByCodeState = { code: '', id: null, loading: true, errorMsg: null };

  override componentDidMount(): void {
    const { code, id = null } = this.props.location.query;
    if (code) this.setState({ code, id: this.opensStored ? id : null, loading: false });
    else this.setState({ errorMsg: trStr('请配置code', 'Please configure a code'), loading: false });
  }

  protected get opensStored(): boolean {
    return true;
  }

  private readonly onDataCreate = (_: object, action: string) => {
    if (action === 'release') message.success(trStr('发布成功!', 'Released!'));
  };

  override render(): ReactNode {
    const { code, id, loading, errorMsg } = this.state;
    if (loading) return <Spin />;
    if (errorMsg) return <Alert type="warning" showIcon className="form-failure" title={errorMsg} />;
    return (
      <SysDocument
        serviceName={this.props.serviceName ?? 'archive'}
        code={code}
        id={id ?? undefined}
        onDataCreate={this.onDataCreate}
        hasHead
      />
    );
  }
}
