/** `webfs_file` holds the records of uploads, `pageoffice_file` those of documents that were made from templates. */
export const FILES = 'webfs_file';
export const MADE = 'pageoffice_file';
