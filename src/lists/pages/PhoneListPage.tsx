import { Component, type ReactNode } from 'react';
import PhoneNavBar from '@/components/PhoneNavBar';
import { navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { SysDocument } from '@/forms/SysDocument';
import { QueryList, type QueryListScreen } from '../QueryList';

/** A list as a phone screen of its own; a tapped row opens over the whole screen. */
export default function PhoneListPage(props: ScreenProps) {
  const { queryCode, code } = props.location.query;
  return <PhoneList key={`${queryCode},${code}`} {...props} />;
}

/** An open row has a step of its own in the history, so that the phone's back key leads to the list. */
class PhoneList extends Component<ScreenProps, { opened?: string }> {
  override state = { opened: this.props.location.query.id };
  private list: QueryListScreen | null = null;

  override componentDidUpdate({ location }: ScreenProps): void {
    const { id } = this.props.location.query;
    if (id !== location.query.id) void (id ? this.setState({ opened: id }) : this.close());
  }

  private open(id: string | undefined, isReadonly = false): void {
    const { pathname, query } = this.props.location;
    navigate(pathname, { ...query, id, ...(isReadonly && { readonlyPage: true }) });
  }

  private async close(): Promise<void> {
    this.setState({ opened: undefined });
    await this.list?.onQuery({ pageFlag: true });
  }

  override render(): ReactNode {
    const { queryCode, code, title = '', serviceName = 'archive', readonlyPage } = this.props.location.query;
    const { opened } = this.state;
    if (!queryCode) return <p className="list-waiting">{trStr('请配置queryCode', 'Please configure queryCode')}</p>;
    return (
      <>
        <PhoneNavBar title={title} />
        {opened && (
          <SysDocument
            key={opened}
            code={code}
            serviceName={serviceName}
            id={opened}
            readonlyPage={readonlyPage}
            hasHead
          />
        )}
        {/* The list keeps its search and its page while a row is open. */}
        <div hidden={Boolean(opened)} className="list-phone-page">
          <QueryList
            queryCode={queryCode}
            code={code}
            serviceName={serviceName}
            readonlyPage={readonlyPage}
            ref={(list: QueryListScreen | null) => {
              this.list = list;
            }}
            onClickTableItem={
              code ? (row) => this.open(row.uniqueId ?? row.id, !this.list?.isOpenedToChange(row)) : undefined
            }
          />
        </div>
      </>
    );
  }
}
