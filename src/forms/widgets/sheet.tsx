import { widget } from '../frame';

export const SheetDataWidget = widget<unknown>({ draw: () => null, asText: () => null });
