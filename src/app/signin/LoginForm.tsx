/**
 * The parts that the sign-in forms are built of: a form with tabs, ready-made fields and the button. A submit checks the
 * fields of the open tab only.
 */
import { LockOutlined, MessageOutlined, MobileOutlined, UserOutlined } from '@ant-design/icons';
import { Button, type ButtonProps, Col, Form, type FormInstance, Input, type InputProps, Row, Tabs } from 'antd';
import {
  Children,
  Component,
  type ComponentType,
  createContext,
  createRef,
  isValidElement,
  type ReactElement,
  type ReactNode,
  type RefObject,
  useContext,
} from 'react';
import { trStr } from '@/core/utilsI18n';

export type FormValues = Record<string, string | undefined>;
type Rules = NonNullable<Parameters<typeof Form.Item>[0]['rules']>;

/**
 * Links the fields to their form through context: a field registers when it mounts and calls the
 * returned function when it unmounts.
 */
interface Registry {
  /** Takes the field into the checks of the tab that it stands in. */
  updateActive(name: string, tab: string): () => void;
}

/**
 * The default does nothing, so a field outside a `LoginForm` can still mount.
 */
const Fields = createContext<Registry>({ updateActive: () => () => undefined });
/** The tab that a field stands in; none for fields that every tab shares. */
const EVERY_TAB = '';
const OwnTab = createContext(EVERY_TAB);

interface LoginFormProps {
  className?: string;
  /** Reaches the form's values and messages. */
  formRef?: RefObject<FormInstance | null>;
  /**
   * Read once, when the form is created; a later change doesn't switch the tab.
   */
  defaultActiveKey?: string;
  initialValues?: FormValues;
  onTabChange?: (key: string) => void;
  /**
   * Called after failed checks too: `error` is null when the checked fields pass. `values` holds
   * the fields of all tabs, not just of the open one.
   */
  onSubmit?: (error: unknown, values: FormValues) => void;
  children?: ReactNode;
}

interface LoginFormState {
  type: string;
}

export class LoginForm extends Component<LoginFormProps, LoginFormState> {
  /**
   * These two work here because function declarations are hoisted; as constants further down they
   * would not be initialised yet when the class is defined.
   */
  static readonly Tab = LoginTab;
  static readonly Submit = LoginSubmit;
  static readonly UserName = (props: FieldProps) => <Field kind="UserName" {...props} />;
  static readonly Password = (props: FieldProps) => <Field kind="Password" {...props} />;
  static readonly Password2 = (props: FieldProps) => <Field kind="Password2" {...props} />;
  static readonly Mobile = (props: FieldProps) => <Field kind="Mobile" {...props} />;
  static readonly Captcha = (props: FieldProps) => <Field kind="Captcha" {...props} />;

  override state: LoginFormState = { type: this.props.defaultActiveKey ?? '' };
  form = this.props.formRef ?? createRef<FormInstance>();
  /**
   * Each mounted field's name with the key of its tab. Names have to differ between tabs: a second
   * field of the same name would overwrite the first one's entry, and either unmounting would
   * delete it.
   */
  active = new Map<string, string>();

  /**
   * Made once per form, so a new render doesn't hand the context's readers a new value.
   */
  registry: Registry = {
    updateActive: (name, tab) => {
      this.active.set(name, tab);
      return () => void this.active.delete(name);
    },
  };

  onSwitch = (type: string) => {
    this.setState({ type });
    this.props.onTabChange?.(type);
  };

  /** What the server said of a field's value doesn't hold for the next one. */
  clearErrors = (changed: FormValues) =>
    this.form.current?.setFields(Object.keys(changed).map((name) => ({ name, errors: [] })));

  handleSubmit = async () => {
    const { form } = this;
    // An opened tab stays mounted behind the others, so without this filter its empty fields would
    // block the submit. With `type` '2' and the entries a → '1', b → '2', c → '', only b and c are
    // checked.
    const isOpen = ([, tab]: [string, string]) => tab === EVERY_TAB || tab === this.state.type;
    const names = [...this.active].filter(isOpen).map(([name]) => name);
    // Turns a failed check into a value, so that both outcomes go on to the focus and to
    // `onSubmit`.
    const error = await form.current?.validateFields(names).then(
      () => null,
      (reason: { errorFields: { name: (string | number)[] }[] }) => reason,
    );
    const [wrong] = error?.errorFields ?? [];
    if (wrong) form.current?.focusField(wrong.name);
    this.props.onSubmit?.(error, form.current?.getFieldsValue(true) as FormValues);
  };

  override render(): ReactNode {
    const children = Children.toArray(this.props.children);
    // Only direct children count as tabs: one wrapped in a fragment or another component lands
    // below the tabs with the rest.
    const isTab = (child: ReactNode): child is ReactElement<LoginTabProps> =>
      isValidElement(child) && child.type === LoginTab;
    const tabs = children.filter(isTab);
    return (
      <Fields value={this.registry}>
        <Form
          ref={this.form}
          className={this.props.className}
          layout="vertical"
          requiredMark={false}
          initialValues={this.props.initialValues}
          onValuesChange={this.clearErrors}
          onSubmitCapture={(event) => {
            event.preventDefault();
            // Stopped in the capture phase, the event doesn't reach the submit handler of antd's
            // form, which would check the hidden tabs' fields as well.
            event.stopPropagation();
            void this.handleSubmit();
          }}
        >
          {tabs.length > 0 && (
            <Tabs
              animated={false}
              activeKey={this.state.type}
              onChange={this.onSwitch}
              items={tabs.map((tab) => ({ key: tab.props.tabKey, label: tab.props.tab, children: tab }))}
            />
          )}
          {children.filter((child) => !isTab(child))}
        </Form>
      </Fields>
    );
  }
}

interface LoginTabProps {
  tabKey: string;
  tab: ReactNode;
  children?: ReactNode;
}

/**
 * Gives the fields inside it the key they register under. The label isn't used here, since
 * `LoginForm` reads it from the element's props.
 */
function LoginTab({ tabKey, children }: LoginTabProps) {
  return <OwnTab value={tabKey}>{children}</OwnTab>;
}

/**
 * The fixed props follow the spread, so a caller can't override them; `htmlType` is what makes a
 * click submit the form.
 */
function LoginSubmit({ className, ...rest }: ButtonProps) {
  return (
    <Form.Item>
      <Button
        {...rest}
        size="large"
        type="primary"
        htmlType="submit"
        block
        className={['submit', className].filter(Boolean).join(' ')}
      />
    </Form.Item>
  );
}

type FieldKey = 'UserName' | 'Password' | 'Password2' | 'Mobile' | 'Captcha';

/**
 * `props` and `rules` are functions so that their texts are chosen when a field renders, not once
 * when the module loads.
 */
interface FieldKind {
  input: ComponentType<InputProps>;
  props: () => InputProps;
  rules: () => Rules;
}

const password: FieldKind = {
  input: Input.Password,
  props: () => ({ prefix: <LockOutlined />, autoComplete: 'current-password' }),
  rules: () => [{ required: true, message: trStr('请输入密码!', 'Please enter the Password!') }],
};

const KINDS: Record<FieldKey, FieldKind> = {
  UserName: {
    input: Input,
    props: () => ({ prefix: <UserOutlined />, placeholder: 'admin', autoComplete: 'username', autoCapitalize: 'none' }),
    rules: () => [{ required: true, message: trStr('请输入账户名!', 'Please enter the UserName!') }],
  },
  Password: password,
  Password2: password,
  Mobile: {
    input: Input,
    props: () => ({ prefix: <MobileOutlined />, placeholder: 'mobile number', inputMode: 'tel' }),
    // An empty field gets the first message only, as the pattern skips empty values. `12345678901`
    // passes; ten digits, or a space between them, fail.
    rules: () => [
      { required: true, message: 'Please enter mobile number!' },
      { pattern: /^1\d{10}$/, message: 'Wrong mobile number format!' },
    ],
  },
  Captcha: {
    input: Input,
    props: () => ({
      prefix: <MessageOutlined />,
      placeholder: 'captcha',
      maxLength: 4,
      autoComplete: 'one-time-code',
      inputMode: 'numeric',
    }),
    rules: () => [{ required: true, message: trStr('请输入验证码!', 'Please enter the code!') }],
  },
};

interface FieldProps extends Omit<InputProps, 'name'> {
  name: string;
  label?: ReactNode;
  /**
   * Replaces the kind's own rules instead of adding to them, so `required` has to be repeated
   * where it is still wanted.
   */
  rules?: Rules;
  loading?: boolean;
  /** Sends the code. `false` starts no count-down, a promise starts it when it resolves, anything else at once. */
  onGetCaptcha?: () => unknown;
  /** Seconds until another code can be asked for. */
  countDown?: number;
  getCaptchaButtonText?: ReactNode;
  getCaptchaSecondText?: ReactNode;
}

/**
 * A class can read only one context through `contextType`, so this function reads both and passes
 * them on as props.
 */
function Field(props: FieldProps & { kind: FieldKey }) {
  return <LoginItem {...props} tab={useContext(OwnTab)} registry={useContext(Fields)} />;
}

interface LoginItemProps extends FieldProps {
  kind: FieldKey;
  tab: string;
  registry: Registry;
}

class LoginItem extends Component<LoginItemProps, { count: number }> {
  override state = { count: 0 };
  timer: ReturnType<typeof setInterval> | undefined;
  leave: (() => void) | undefined;

  /**
   * Name and tab are registered as they are now; a field whose name changes later needs a new
   * `key` to register again.
   */
  override componentDidMount() {
    this.leave = this.props.registry.updateActive(this.props.name, this.props.tab);
  }

  override componentWillUnmount() {
    this.leave?.();
    clearInterval(this.timer);
  }

  /**
   * `await` treats plain values and promises alike, so a promise that resolves to `false` starts
   * no count-down either.
   */
  onGetCaptcha = async () => {
    try {
      if ((await this.props.onGetCaptcha?.()) !== false) this.runCountDown();
    } catch {
      // No code was sent, and the caller has said why: the button stays ready.
    }
  };

  /**
   * Clears the earlier timer first, so two never count at once. With `countDown` 3 the button
   * shows 3, 2 and 1; the third tick brings 0, which enables the button and stops the timer.
   */
  runCountDown() {
    clearInterval(this.timer);
    this.setState({ count: this.props.countDown ?? 59 });
    this.timer = setInterval(() => {
      // The end is tested in the callback, because `this.state` holds the new count only once the
      // update is applied.
      this.setState(
        ({ count }) => ({ count: count - 1 }),
        () => this.state.count <= 0 && clearInterval(this.timer),
      );
    }, 1000);
  }

  /**
   * The props picked out by name are kept from the input. `rest` follows the kind's own props, so
   * a caller's `placeholder` or `maxLength` wins. `defaultValue` goes to the form item as
   * `initialValue`, since the form controls the input's value.
   */
  override render(): ReactNode {
    const {
      kind,
      tab: _tab,
      registry: _registry,
      name,
      label,
      rules = KINDS[kind].rules(),
      defaultValue,
      loading,
      onGetCaptcha: _onGetCaptcha,
      countDown: _countDown,
      getCaptchaButtonText = trStr('获取验证码', 'Get code'),
      getCaptchaSecondText = trStr('秒', 'seconds'),
      ...rest
    } = this.props;
    const { count } = this.state;
    const Control = KINDS[kind].input;
    const control = (
      <Form.Item name={name} rules={rules} initialValue={defaultValue} noStyle={kind === 'Captcha'} label={label}>
        <Control size="large" {...KINDS[kind].props()} {...rest} />
      </Form.Item>
    );
    if (kind !== 'Captcha') return control;
    // This outer item has no `name` and holds no value: it shows the label and the messages of the
    // `noStyle` item inside, across the whole row.
    return (
      <Form.Item label={label} htmlFor={name}>
        <Row gutter={8}>
          <Col span={16}>{control}</Col>
          <Col span={8}>
            <Button size="large" block disabled={count > 0} loading={loading} onClick={this.onGetCaptcha}>
              {count > 0 ? (
                <>
                  {count} {getCaptchaSecondText}
                </>
              ) : (
                getCaptchaButtonText
              )}
            </Button>
          </Col>
        </Row>
      </Form.Item>
    );
  }
}
