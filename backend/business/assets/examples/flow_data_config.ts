/*
 * Carries the day picked in the start form into the context that beginRecognition reads.
 */
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('assetsRecognitionProcess', {
    code: 'assetsRecognitionStart',
    serviceName: 'archive',
    contextMap: { recognitionDate: 'content.formData.recognitionDate' },
  }),
];
