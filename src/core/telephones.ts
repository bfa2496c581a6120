/** The forms of telephone numbers: an area code, perhaps a "-", and the number; or that of a mobile. */
export const LANDLINE = /^0(\d{3,4}-?\d{7,8}|\d{2,3}-?\d{8,9})$/;
export const MOBILE = /^((13|14|15|17|18|19)\d)+\d{8}$/;
