import type { BusinessDocument } from '@/core/documents';
import type { ScorecardTemplate } from './scorecard';

export const RATING_TEMPLATE = { collectionName: 'uni_rating_template', serviceName: 'archive' } as const;

/** The form of its information, which also marks its documents. */
export const INFORMATION = 'UniRatingTemplateMainInfo';

export interface RatingTemplateContent extends ScorecardTemplate {
  fileInfo?: { fileName?: string };
  /** Kept as they are. */
  cellsInfo?: object;
  datasourceInfo?: object;
}

export type RatingTemplate = Omit<BusinessDocument, 'content'> & { content: RatingTemplateContent };
