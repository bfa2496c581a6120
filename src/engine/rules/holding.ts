/** Who holds a value that only one document may hold. */
import type { FormValues } from '@/core/documents';
import { isOwnDocument } from './ownDocument';
import type { PluginServices, ValidatorCall } from './pluginContract';

export interface Place {
  serviceName: string;
  collectionName: string;
}

/** The documents whose form data hold these values. Rejects when it could not ask, so that nothing passes by luck. */
export const holding = ({ strict }: PluginServices, { serviceName, collectionName }: Place, condition: FormValues) =>
  strict.getDocuments({ serviceName, collectionName, condition });

export const isHeldByAnother = async (
  call: ValidatorCall,
  services: PluginServices,
  place: Place,
  condition: FormValues,
) => (await holding(services, place, condition)).some((document) => !isOwnDocument(document, call));
