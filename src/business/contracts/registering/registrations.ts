/*
 * Finds the signed-in user's registrations among the stored documents and reduces each to an id, a
 * kind and a name for display.
 */
import { keptBy } from '@/admin/templates';
import { strict, whereForm } from '@/core/documents';
import { signedInUser } from '@/core/user';

interface Fields {
  /** "0" a company, "1" a person. */
  userKind?: string;
  enterpriseName?: string;
  personName?: string;
}

export interface Registration {
  id: string;
  isCompany: boolean;
  name: string;
}

/** Under which names the signed-in user signs electronically. */
export async function ownRegistrations(): Promise<Registration[]> {
  const searchFactors = whereForm({ userId: signedInUser().currentUser?.id });
  const place = { collectionName: 'electronic_sign_register', serviceName: 'archive' };
  // `searchFactors` comes last, so the restriction to this user stands whatever `keptBy` answers.
  const payLoad = { ...(await keptBy('ElectronicSignRegister', place)), searchFactors };
  const found = await strict.getDocumentsByCondition<{ id: string; content: { formData: Fields } }>({ payLoad });
  return found.map(({ id, content: { formData } }) => {
    // Only "0" makes a company; a missing kind counts as a person.
    const isCompany = formData.userKind === '0';
    // The name comes from the field of that kind alone: with "1" and no `personName` it is empty,
    // even if `enterpriseName` is filled.
    return { id, isCompany, name: (isCompany ? formData.enterpriseName : formData.personName) ?? '' };
  });
}
