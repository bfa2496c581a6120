import { widget } from '../frame';

export const RatingWidget = widget<unknown>({ draw: () => null, asText: () => null });
