/*
 * Fetches the parameter IconManual when mounted and offers it as a dialog behind a small button.
 * The fetched groups don't come back through the callback, which only ends the loading; they
 * arrive as a prop from the store. Rendering then tells apart loading, a failed read, an empty
 * parameter and a usable list, in that order.
 */
import { ReadOutlined, WarningOutlined } from '@ant-design/icons';
import { Modal, Spin, Tooltip } from 'antd';
import { Component } from 'react';
import { connectStore, type DispatchProp, type StateOf } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import ImageIconDisplay from '../ImageIconDisplay';
import styles from './iconLegend.module.css';

type Groups = StateOf<'params'>[string];

interface Props extends DispatchProp {
  groups?: Groups;
}

interface State {
  isLoading: boolean;
  isOpen: boolean;
}

/** Explains the icons that the screens use. */
class IconLegend extends Component<Props, State> {
  /**
   * Loading starts as true because the first render comes before componentDidMount; with false,
   * the failure icon would show first.
   */
  override state: State = { isLoading: true, isOpen: false };

  override componentDidMount() {
    this.load();
  }

  /**
   * Runs on mounting and again when the failure icon is clicked. As an arrow function it keeps its
   * `this` when passed as a click handler. The spinner stays until the action calls the callback.
   */
  private readonly load = () => {
    this.setState({ isLoading: true });
    const callback = () => this.setState({ isLoading: false });
    void this.props.dispatch({ type: 'params/getParamItems', paramCode: ['IconManual'], callback });
  };

  /**
   * Returns a handler instead of acting at once, so calling it while rendering changes no state.
   */
  private readonly setOpen = (isOpen: boolean) => () => this.setState({ isOpen });

  override render() {
    const { groups } = this.props;
    if (this.state.isLoading) return <Spin size="small" />;
    // No groups at all counts as a failed read, so a click tries again. An empty list was read but
    // holds nothing, so the next case gives no click handler.
    if (!groups)
      return (
        <Failed reason={trStr('读取失败，点击重试', 'it could not be read; click to try again')} onClick={this.load} />
      );
    if (!groups.length)
      return <Failed reason={trStr('参数IconManual未配置', 'the parameter IconManual is not configured')} />;
    const title = trStr('图标-说明', 'icon-explain');
    return (
      <>
        <button type="button" className={styles.trigger} aria-label={title} onClick={this.setOpen(true)}>
          <ReadOutlined style={{ fontSize: 20 }} />
        </button>
        <Modal
          open={this.state.isOpen}
          title={<div className={styles.title}>{title}</div>}
          footer={null}
          onOk={this.setOpen(false)}
          onCancel={this.setOpen(false)}
        >
          {groups.map((group) => (
            <section key={group.id}>
              <p>{group.title}:</p>
              <div className={styles.icons}>
                {group.children?.map((icon) => (
                  <span key={icon.id}>
                    <IconOf name={icon.name} enName={icon.enName} /> {icon.title}
                  </span>
                ))}
              </div>
            </section>
          ))}
        </Modal>
      </>
    );
  }
}

/** The field that holds English names elsewhere names a class of the icon font here. */
const IconOf = ({ name, enName }: Pick<Groups[number], 'name' | 'enName'>) =>
  enName?.startsWith('icon-') ? (
    <ImageIconDisplay type={enName} style={{ fontSize: 22 }} />
  ) : (
    <ImageIconDisplay type={name} style={{ fontSize: 20 }} />
  );

const Failed = ({ reason, onClick }: { reason: string; onClick?: () => void }) => (
  <Tooltip
    title={
      <>
        {trStr('图标-说明功能加载失败', 'The icon legend could not be loaded')}
        <br />
        {trStr('原因：', 'Reason: ')}
        {reason}
      </>
    }
  >
    <WarningOutlined style={{ fontSize: 20, color: '#ffe58f' }} onClick={onClick} />
  </Tooltip>
);

/**
 * A store without `params` gives undefined groups, which end in the failed-read case once loading
 * is over.
 */
export default connectStore(({ params }) => ({ groups: params?.IconManual_tree }))(IconLegend);
