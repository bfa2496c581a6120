import { Component, type ReactNode } from 'react';
import PhoneNavBar from '@/components/PhoneNavBar';
import { askToDiscard } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/forms/contract';
import { SysDocument } from '@/forms/SysDocument';
import type { ListRow, QueryListHandle } from '../contract';
import { QueryList } from '../QueryList';

interface State {
  /** The row whose form takes the place of the list. */
  opened?: ListRow;
}

/** A list as a phone screen of its own; a tapped row opens over the whole screen. */
export default function PhoneListPage(props: ScreenProps) {
  const { queryCode, code } = props.location.query;
  return <PhoneList key={`${queryCode},${code}`} {...props} />;
}

class PhoneList extends Component<ScreenProps, State> {
  override state: State = {};
  private list: QueryListHandle | null = null;
  private form: FormPageHandle | null = null;

  private readonly close = async (): Promise<void> => {
    if (this.form?.isUnsaved && !(await askToDiscard())) return;
    this.setState({ opened: undefined });
    await this.list?.onQuery({ pageFlag: true });
  };

  override render(): ReactNode {
    const { queryCode, code, title = '', serviceName = 'archive', readonlyPage } = this.props.location.query;
    const { opened } = this.state;
    if (!queryCode) return <p className="list-waiting">{trStr('请配置queryCode', 'Please configure queryCode')}</p>;
    return (
      <>
        <PhoneNavBar title={title} onBack={opened && this.close} />
        {opened && (
          <SysDocument
            code={code}
            serviceName={serviceName}
            id={opened.uniqueId ?? opened.id}
            readonlyPage={readonlyPage}
            ref={(form: FormPageHandle | null) => {
              this.form = form;
            }}
          />
        )}
        {/* The list keeps its search and its page while a row is open. */}
        <div hidden={Boolean(opened)} className="list-phone-page">
          <QueryList
            queryCode={queryCode}
            code={code}
            serviceName={serviceName}
            readonlyPage={readonlyPage}
            ref={(list) => {
              this.list = list;
            }}
            onClickTableItem={code ? (row) => this.setState({ opened: row }) : undefined}
          />
        </div>
      </>
    );
  }
}
