import { isBarred, readsNoReport, writtenIn } from '@backend/business/credit/limitReports';
import { mayHandIn } from '@backend/business/credit/rules/customerDocuments';
import { rules as all, type CollectionRule, type Owned, type Rules } from '@backend/server/collectionRules';
import type { SignedIn, Store } from '@backend/server/contract';
import { isLinked, namesOthers } from '@backend/server/customers';
import { sameBut } from '@backend/store/sameValues';
import { processOfPaper } from '@backend/workflow/paperOwners';
import { mayChangeFile, mayWriteText } from '@backend/workflow/papers';
import { findProcess } from '@backend/workflow/records';
import { hasPart } from '@backend/workflow/sight';
import { idsIn } from '@/core/values';
import { PARTNERS_PICTURES } from '@/home/constants';

/** Files name the customer, or the document, application or process that they belong to. */
const customer = ['customerId', 'custId', { flowID: '*', flowId: '*', applyId: '*', uniqueId: '*' }];

/** Whether a file tells what the firm has written about a limit, and the user reads nothing of that. */
function tellsTooMuch({ createdUserId, content }: Owned, user: SignedIn, store: Store): boolean {
  const written = readsNoReport(store, user) && writtenIn(store, { content });
  return Boolean(written && isBarred({ store, user }, written, content.formData.uniqueId, createdUserId));
}

const ofFiles = {
  customer,
  isHidden: tellsTooMuch,
  write: 'everybody',
  keepsOthers: true,
} satisfies CollectionRule;

/** Text recognition reads files at any time. */
const RECOGNITION = ['OCRStatus', 'isOCR'];

/** Under such ids lie the earlier versions of files. */
const isEarlier = ({ id = '' }: Owned): boolean => id.includes('~');

/**
 * Business partners add no papers to a case in which they have no part, to what belongs to others, nor to what the firm keeps
 * for itself. Screens look for papers by any field, and some by what an id begins with: "project1-1", "contract1voucher1".
 */
function hasPartIn(file: Owned, user: SignedIn, store: Store): boolean {
  if (!user.isPartner) return true;
  const { applyId, name: _, ...links } = file.content.formData;
  // What an application asks of its customers has a rule of its own.
  const named = Object.values(isAsked(file) ? links : { ...links, applyId }).flatMap(beginnings);
  if (named.length > MOST) return false;
  return named.every((id) => {
    const process = findProcess(store, id);
    return process
      ? hasPart({ store, user }, process)
      : !namesOthers(store, user.id, { id }) && !isInternal(id, user, store);
  });
}

/** Uploads name a few things. Each is looked for everywhere, and while that goes on, all others wait. */
const MOST = 500;

const beginnings = (link: unknown): string[] =>
  idsIn(link).flatMap((id) => [...id.matchAll(/[-_]|voucher|$/g)].map(({ index }) => id.slice(0, index)));

const isInternal = (id: string, user: SignedIn, store: Store): boolean =>
  Object.entries(all).some(([collection, { read, isOf }]) => {
    if (read === 'everybody' || isLinked(collection)) return false;
    const document = store.find(collection, id);
    return document && !isOf?.(document, user, store);
  });

/** Files that the documents of a customer ask for. */
const isAsked = ({ content: { formData } }: Owned): boolean =>
  Boolean(formData.applyId && (formData.fileId || formData.mark === 'honestStatement'));

/** Whether the user may replace or remove an upload. */
export function mayReplace(sees: { store: Store; user: SignedIn }, file: Owned): boolean {
  const { formData } = file.content;
  // What all business partners see is put there by those who publish messages. It belongs to no case.
  if (formData.catalogId === PARTNERS_PICTURES) {
    return sees.user.may('message:edit') && (!processOfPaper(sees.store, file) || mayChangeFile(sees, file));
  }
  // What a customer was asked for stays once its step is done.
  return mayChangeFile(sees, file) && (!isAsked(file) || mayHandIn(sees.user, sees.store, formData));
}

export const rules: Rules = {
  fileManagement: { read: 'everybody', write: ['admin'] },
  file_type: { write: ['admin'] },
  webfs_file: {
    ...ofFiles,
    byHand: RECOGNITION,
    isShownToAll: ({ content }) => content.formData.catalogId === PARTNERS_PICTURES,
    takes(file, user, store) {
      if (isEarlier(file) || !hasPartIn(file, user, store)) return false;
      const before = file.id && store.find('webfs_file', file.id);
      if (before && sameBut(RECOGNITION, file.content.formData, before.content.formData)) return true;
      return [file, before].every((one) => !one || mayReplace({ store, user }, one));
    },
  },
  pageoffice_file: {
    ...ofFiles,
    byHand: [],
    // Whoever reads a step gets its documents, which are made only then. Elsewhere they are filled in anew for everybody.
    takes(file, user, store) {
      const before = file.id && store.find('pageoffice_file', file.id);
      const isOfStep = before && processOfPaper(store, before);
      // It would be filled with what its maker sees, and others would find it.
      if (tellsTooMuch({ content: file.content }, user, store)) return false;
      return hasPartIn(file, user, store) && (!isOfStep || mayWriteText({ store, user }, before));
    },
  },
};
