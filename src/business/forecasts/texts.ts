/** Lengths of texts in which Chinese characters take two places. */
export const chinese_global = /[\u4e00-\u9fa5]/g;

export const getChineseArray = (value: unknown): string[] => String(value || '').match(chinese_global) ?? [];

export const getChineseCount = (value: unknown): number => getChineseArray(value).length;

export const getByteLength = (value: unknown): number => String(value || '').length + getChineseCount(value);
