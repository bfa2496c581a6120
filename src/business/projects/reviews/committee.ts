/**
 * Chinese and English text that asks for members of the committee.
 */
export const NOBODY = ['请选择评审会委员', 'Please choose the committee'] as const;
