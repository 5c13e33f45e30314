/*
 * Draws codes, turns the SVG back into pixels and lets a separate decoder read them, so a mistake
 * in mode, bytes or position shows up as a different text.
 */
import jsQR from 'jsqr';
import { QRCode, QRCodeOptions } from './qr-code';

/** Reads the drawing as a scanner would, with a light margin around it. */
function scan(svg: string): string | undefined {
  // The margin is 16 pixels on each side: 21 modules give 84 + 32 = 116.
  const width = Number(/viewBox="0 0 (\d+) /.exec(svg)![1]) + 32;
  const pixels = new Uint8ClampedArray(width * width * 4).fill(255);
  for (const [, x, y, w, h] of svg.matchAll(
    /<rect x="(\d+)" y="(\d+)" width="(\d+)" height="(\d+)"/g,
  )) {
    for (let row = 0; row < Number(h); row++) {
      const start = ((Number(y) + 16 + row) * width + Number(x) + 16) * 4;
      pixels.fill(0, start, start + Number(w) * 4);
    }
  }
  return jsQR(pixels, width, width)?.data;
}

// The link has 41 characters but 44 bytes in UTF-8. At level M, 29 modules hold 42 bytes, so it
// needs 33.
it.each([
  ['0000012345678', 21],
  ['TSAR=143', 21],
  ['https://brivola.de/g/Überraschung-für-Zoë', 33],
])('draws %s so that it can be scanned', (content, modules) => {
  const drawing = new QRCode(content).svg();
  expect(drawing).toContain(`viewBox="0 0 ${modules * 4} ${modules * 4}"`);
  expect(scan(drawing)).toBe(content);
});

it('draws the same squares in other containers', () => {
  const code = new QRCode('143');
  const squares = code.svg({ container: 'none' });
  expect(squares).toMatch(/^(<rect x="\d+" y="\d+" width="4" height="4"\/>)+$/);
  expect(code.svg({ container: 'g' })).toBe(`<g width="84" height="84">${squares}</g>`);
  expect(code.svg_in_spinner()).toContain(`<div class="qrcode-svg">${code.svg()}</div>`);
});

// The empty string passes the type check and fails the second one.
it.each([
  ['', "Expected 'content' to be non-empty!"],
  [{ content: 143 }, "Expected 'content' as string!"],
])('refuses %o', (options, message) => {
  expect(() => new QRCode(options as unknown as QRCodeOptions)).toThrow(message);
});
