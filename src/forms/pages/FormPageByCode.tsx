import { Spin } from 'antd';
import { Component, type ReactNode } from 'react';
import type { BusinessDocument } from '@/core/documents';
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
  /** A released document is closed until a new version of it is opened. */
  readonlyPage: boolean;
}

/** Any form by the code of its template, and any document by its id: "?code=customer&id=…". */
export default class FormPageByCode extends Component<FormPageByCodeProps, FormPageByCodeState> {
  override state: FormPageByCodeState = { code: '', id: null, loading: true, errorMsg: null, readonlyPage: false };

  override componentDidMount(): void {
    const { code, id = null } = this.props.location.query;
    if (code) this.setState({ code, id: this.opensStored ? id : null, loading: false });
    else this.setState({ errorMsg: trStr('请配置code', 'Please configure a code'), loading: false });
  }

  protected get opensStored(): boolean {
    return true;
  }

  private readonly updateReadonlyPage = (readonlyPage: boolean) => this.setState({ readonlyPage });

  private readonly onDataCreate = (_: object, action: string) => {
    if (action === 'release') message.success(trStr('发布成功!', 'Released!'));
  };

  private readonly onDataInit = ({ status }: BusinessDocument) => this.updateReadonlyPage(status === 'RELEASE');

  override render(): ReactNode {
    const { code, id, loading, errorMsg, readonlyPage } = this.state;
    if (loading) return <Spin />;
    if (errorMsg) return errorMsg;
    return (
      <SysDocument
        key={`${code}/${id}`}
        serviceName={this.props.serviceName ?? 'archive'}
        code={code}
        id={id ?? undefined}
        readonlyPage={readonlyPage}
        updateReadonlyPage={this.updateReadonlyPage}
        onDataInit={this.onDataInit}
        onDataCreate={this.onDataCreate}
      />
    );
  }
}
