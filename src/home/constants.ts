/** The address of the home page at a desk, and on a phone, where tasks and settings stand beside it. */
export const DESK_HOME = '/index';
export const PHONE_HOME = '/App/HomePage';

/** All of them are the home tab. */
export const HOME_PATHS: readonly string[] = ['/', DESK_HOME, PHONE_HOME];

/** The catalogue of the pictures that business partners see on their home page. */
export const PARTNERS_PICTURES = 'upLoadImageForDebtor';

/** All messages that the signed-in user has received. */
export const RECEIVED = '/Message/received';
