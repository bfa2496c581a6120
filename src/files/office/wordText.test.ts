// @vitest-environment jsdom
import PizZip from 'pizzip';
import { expect, test } from 'vitest';
import { WordText } from './wordText';

/**
 * `WordText` looks elements up by this namespace, so without it the test would find no paragraphs.
 */
const SPACE = 'xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"';

// The first paragraph has three runs, but the picture's holds no text, so the two pieces match the
// two text runs one to one and the bold stays. Reading the written bytes again shows that the line
// break and the `&` survive the way through XML.
test('a changed paragraph keeps the looks of its runs, and everything around it', () => {
  const archive = new PizZip();
  const run = (text: string, looks = '') => `<w:r>${looks}<w:t>${text}</w:t></w:r>`;
  const bold = '<w:rPr><w:b/></w:rPr>';
  const picture = '<w:r><w:drawing/></w:r>';
  archive.file(
    'word/document.xml',
    `<w:document ${SPACE}><w:body><w:p>${run('金额：', bold)}${picture}${run('100')}</w:p><w:p>${run('不变')}</w:p></w:body></w:document>`,
  );
  const word = new WordText(archive.generate({ type: 'arraybuffer' }));
  expect(word.texts).toEqual(['金额：100', '不变']);
  word.change(0, ['金额：', '200 元\n含税 & 费']);
  const saved = new WordText(word.toBytes().buffer);
  expect(saved.texts).toEqual(['金额：200 元\n含税 & 费', '不变']);
  const xml = new PizZip(word.toBytes()).file('word/document.xml')?.asText();
  expect(xml).toContain('<w:b/>');
  expect(xml).toContain('<w:drawing/>');
});
