/** Fields of another template inside a field. */
import { Component } from 'react';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { InnerList } from '@/engine/contract';
import type { FieldProps } from './settings';

/** A stored version of the document as the inner fields know it: as if it held nothing but their values. */
export const asSeenInside = <D extends Partial<BusinessDocument>>(
  document: D | undefined,
  formData: FormValues = {},
): D | undefined => document && { ...document, content: { ...document.content, formData } };

interface InnerChecksProps extends Pick<FieldProps, 'path' | 'refData'> {
  /** The inner fields are still to come. */
  isLoading: boolean;
  /** They could not be read, so that nobody knows whether something is missing. */
  hasFailed: boolean;
  /** Gives the messages of the inner fields; none when all are right. */
  check: () => Promise<string[]>;
  /** How many of them show a message now. */
  countWrong: () => number;
}

/** Has the page check the inner fields with its own, wherever this is drawn among them. */
export class InnerChecks extends Component<InnerChecksProps> implements InnerList {
  readonly path = this.props.path;
  private readonly waiting: (() => void)[] = [];

  override componentDidMount(): void {
    this.props.refData._rootComponent?.innerLists.add(this);
  }

  override componentDidUpdate(): void {
    if (!this.props.isLoading) this.goOn();
  }

  override componentWillUnmount(): void {
    this.props.refData._rootComponent?.innerLists.delete(this);
    this.goOn();
  }

  private goOn(): void {
    for (const check of this.waiting.splice(0)) check();
  }

  /**
   * A page that is saved draws the tabs that nobody has opened, and checks them right away; what could not be read may
   * be on its way again.
   */
  async validateList(): Promise<string[]> {
    if (this.props.isLoading) await new Promise<void>((go) => this.waiting.push(go));
    const { hasFailed, check } = this.props;
    return hasFailed ? [trStr('读取失败', 'Could not be read')] : check();
  }

  countWrong(): number {
    return this.props.countWrong();
  }

  override render(): null {
    return null;
  }
}
