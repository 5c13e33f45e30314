/*
 * Checks codeIn for both kinds of scan: a row holds the text, the outcome for a table and the
 * outcome for a group. The first row also shows the decoding, 'A%2F1+b' becoming 'A/1 b'.
 */
import { codeIn, notReadable, wrongGroupCode, wrongTableCode } from './scanned-text';

it.each([
  ['https://shop.example/?type=QRcodescanner&QRcode=A%2F1+b', 'A/1 b', wrongGroupCode],
  ['https://shop.example/?type=QRcodescanner', '', wrongGroupCode],
  ['type=QRcodescanner&QRcode=AB12C', notReadable, notReadable],
  ['https://shop.example/group/G7x', wrongTableCode, 'G7x'],
  ['https://shop.example/group/', wrongTableCode, notReadable],
  ['/group/G7?type=QRcodescanner&QRcode=AB', 'AB', 'G7?type=QRcodescanner&QRcode=AB'],
  ['Guten Appetit', notReadable, notReadable],
])('%s, scanned for a table and for a group', (text, forTable, forGroup) => {
  expect([codeIn(text, false), codeIn(text, true)]).toEqual([forTable, forGroup]);
});
