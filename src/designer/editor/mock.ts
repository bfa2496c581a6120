/** What a field holds in examples is stored as a record with the text, or as the empty text for none. */
import type { SchemaNode } from '../contract';

export const mockOf = ({ mock }: SchemaNode): string => (mock as { mock?: string } | undefined)?.mock ?? '';

export const mockValue = (mock: string): { mock: string } | '' => (mock ? { mock } : '');
