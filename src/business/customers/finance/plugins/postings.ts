/** Each payee of a payment has a pair of posting lines; the second bears the payee's number as a vendor. */
import type { BusinessDocument, FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { orTold } from '@/engine/rules/answers';
import { changeDocument } from '@/engine/rules/changeDocument';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { PluginServices, ProcessorCall, Rules } from '@/engine/rules/pluginContract';

interface Instruction {
  payeeId?: string;
  payee?: string;
}

interface PostingLine {
  id: number;
  payeeCode?: string;
  PK?: unknown;
  accountNO?: unknown;
  /** "true" on the first line of a pair. */
  isShow: 'true' | 'false';
}

const PAUSE = 2000;

export const linkCalc: Rules['linkCalc'] = {
  /** After payees came or went. */
  postInstructionProcessor: (call, services) => rebuild(call, services, 'postInstructionProcessor', false),

  /** Another payee has other papers, and maybe another number as a vendor. */
  payeeChangeProcessor(call, services) {
    const [first] = listIn<Instruction>(call.parentFormData, 'bankInstructionsList');
    if (first && call.formData.payee !== first.payee) {
      const said = trStr('请上传账户变更相关资料', 'Please upload the papers about the change of the account');
      services.message.warning({ key: 'payeeChangeProcessor', content: `${said}!` });
    }
    return rebuild(call, services, 'payeeChangeProcessor', true);
  },
};

const listIn = <T>(data: FormValues | undefined, name: string): T[] => (data?.[name] ?? []) as T[];

/** Waits until the user pauses. Nothing changes when a number can't be asked for. */
const rebuild = (call: ProcessorCall, services: PluginServices, name: string, isRenewed: boolean) =>
  changeDocument(call, name, PAUSE, async (data) => {
    const postings = await orTold(postingsFor(data, call.refData ?? {}, isRenewed, services), services);
    return postings && { postInstructionList: postings };
  });

/** Pairs stay in the order of the payees; those of others go. `isRenewed` asks for the numbers of all payees again. */
async function postingsFor(
  data: FormValues,
  { PK1, accountNO1, PK2 }: FormValues,
  isRenewed: boolean,
  services: PluginServices,
): Promise<PostingLine[]> {
  const before = listIn<PostingLine>(data, 'postInstructionList');
  const postings: PostingLine[] = [];
  let next = 0;
  for (const { payeeId: payeeCode } of listIn<Instruction>(data, 'bankInstructionsList')) {
    const [first, second] = before.slice(next, next + 2);
    const isKept = first !== undefined && first.payeeCode === payeeCode;
    const accountNO = isKept && !isRenewed ? second?.accountNO : await vendorNumber(payeeCode, services);
    if (isKept) {
      postings.push(first, ...(second ? [{ ...second, accountNO }] : []));
      next += 2;
    } else {
      const id = postings.length + 1;
      postings.push({ id, payeeCode, PK: PK1, accountNO: accountNO1, isShow: 'true' });
      postings.push({ id: id + 1, payeeCode, PK: PK2, accountNO, isShow: 'false' });
    }
  }
  return postings;
}

const FINANCE = { serviceName: 'customer', collectionName: 'customer_finance_Info' };

/** Empty for a payee of whom the finance system knows nothing. */
async function vendorNumber(payeeId: unknown, { strict }: Pick<PluginServices, 'strict'>): Promise<string> {
  if (!payeeId) return '';
  const found = await strict.getDocumentBySqlCode<BusinessDocument<{ AP1VendorNo?: string }>>(
    storedQuery(FINANCE, 'bankInstructionChangeUpdatePostInstruction', { payeeId }),
  );
  return found?.content?.formData.AP1VendorNo ?? '';
}
