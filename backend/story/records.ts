/** How the documents of the example world are written. */

/** A day counted from the one on which the data are loaded: `day(-410)`, `day(-410, '+3m')`. */
export const day = (days: number, more = ''): string => `{today${days ? `${days > 0 ? '+' : ''}${days}d` : ''}${more}}`;

/** The year of that day, or one before it: `year(-1)`. */
export const year = (years: number): string => `{year${years || ''}}`;

interface Origin {
  /** The sign-in name of who wrote it. */
  by?: string;
  /** Days before or after today. */
  on?: number;
  schemaUniqueCode?: string;
  /** What stands beside the form's values. */
  content?: Record<string, unknown>;
}

/** A document as somebody left it: with its fields under `content.formData`. */
export const written = (
  id: string,
  formData: Record<string, unknown>,
  { by, on = 0, content, ...more }: Origin = {},
) => ({
  id,
  ...more,
  ...(by && { createdUserId: userId(by) }),
  createdTime: `${day(on)} 09:30:00`,
  content: { formData, ...content },
});

/** The same, released: other areas read released documents only. */
export const released = (id: string, formData: Record<string, unknown>, origin?: Origin) => ({
  ...written(id, formData, origin),
  status: 'RELEASE',
});

export const userId = (username: string): string => `user-${username}`;

/** The ids of several documents of one kind: "contact1001", "contact1001b", "contact1001c". */
export const idOf = (kind: string, owner: string, at = 0): string =>
  `${kind}${owner.replace(/^\D+/, '')}${at ? String.fromCharCode(97 + at) : ''}`;
