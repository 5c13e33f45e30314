/*
 * Checks the three ways in which text becomes markup here: values filled into placeholders, HTML
 * cleaned for a page, and SVG drawings cleaned and coloured. The tables compare exact strings, so
 * they also fix attribute order, quotes and spacing as the browser writes them out. Where a table
 * of cleaned markup gives undefined as the result, the input must come back unchanged.
 */
import { cleanDrawing, cleanMarkup, textOf } from './clean-markup';
import { emphasized, fill, fillPlain } from './fill';

describe('fill', () => {
  // Replacement is one pass with a function: a value holding {b} is not searched again, and $& has
  // no special meaning. Only undefined counts as missing, so 0 and an empty text are filled in. In
  // the last row the opening b tag itself looks like a placeholder and stays, as no value has that
  // name.
  it.each([
    ['braces and angle brackets', '{name} <mail>', { name: 'Ada', mail: 'a@b.de' }, 'Ada a@b.de'],
    ['the first occurrence only', '{name} {name}', { name: 'Ada' }, 'Ada {name}'],
    [
      'a name that is no markup',
      'Hi {name}',
      { name: 'Tom <3 & "Co"' },
      'Hi Tom &lt;3 &amp; &quot;Co&quot;',
    ],
    ['a name with replacement signs', 'Hi {name}!', { name: '$& $1' }, 'Hi $&amp; $1!'],
    ['a name that looks like a placeholder', '{a} {b}', { a: '{b}', b: 'B' }, '{b} B'],
    ['0 and an empty value', '{day}{min}', { day: '', min: 0 }, '0'],
    [
      'markup around the value',
      'Nr. {nr}',
      { nr: emphasized('<1>') },
      'Nr. <span class="emphasized">&lt;1&gt;</span>',
    ],
    ['what it has no value for', '<b>{x}</b>', {}, '<b>{x}</b>'],
  ])('handles %s', (_, text, values, expected) => {
    expect(fill(text, values)).toBe(expected);
  });

  // Plain text is not parsed as markup, so an escaped value would show its character references on
  // screen.
  it('leaves values as they are in plain text', () => {
    expect(fillPlain('von {creator}', { creator: 'Tom <3' })).toBe('von Tom <3');
  });
});

describe('markup from outside', () => {
  // The intent address fails because a colon after letters is accepted only for the listed
  // schemes, while #/menu passes as it starts with no letter.
  it.each([
    ['keeps ids and classes', '<a id="privacyLink-3" class="privacyLink">AGB</a>', undefined],
    ['drops scripts', 'a<script>alert(1)</script>b', 'ab'],
    ['drops handlers', '<p onclick="alert(1)">a</p>', '<p>a</p>'],
    ['drops script addresses', '<a href="javascript:alert(1)">a</a>', '<a>a</a>'],
    ['drops unknown schemes', '<a href="intent://x">a</a>', '<a>a</a>'],
    ['keeps mail and phone', '<a href="mailto:a@b.de">a</a><a href="tel:+49">b</a>', undefined],
    ['keeps links inside the app', '<a href="#/menu">a</a>', undefined],
    [
      'drops what restyles the page',
      '<style>*{color:red}</style><p style="position:fixed">a</p>',
      '<p>a</p>',
    ],
  ])('%s', (_, markup, expected) => {
    expect(cleanMarkup(markup)).toBe(expected ?? markup);
  });

  it('opens outside links without an opener', () => {
    const host = document.createElement('div');
    // The hook runs after the attributes are filtered, so it has the last word over the target
    // given here.
    host.innerHTML = cleanMarkup('<a href="https://example.com/" target="_self">a</a>');
    expect(host.querySelector('a')).toMatchObject({ target: '_blank', rel: 'noopener' });
  });
});

// A space goes in before each paragraph tag, opening or closing, and before the line break.
// Between the two paragraphs that makes two spaces, which collapse into one; those at the ends are
// trimmed.
it('markup can be read as one line of text', () => {
  expect(textOf('<p>Mit <b>Käse</b></p><p>Salz &amp; Öl<br>scharf</p>')).toBe(
    'Mit Käse Salz & Öl scharf',
  );
});

describe('drawings from outside', () => {
  // A forbidden address or a backslash costs the whole attribute, while a style without them loses
  // just the declarations that are not paint: position goes, fill:red stays.
  it.each([
    [
      'shapes and presentation',
      '<path d="M0 0h9" fill="#0a0" style="stroke:rgb(1,2,3)"></path>',
      undefined,
    ],
    ['local references', '<circle fill="url(#a)" r="2"></circle><use href="#b"></use>', undefined],
    ['no scripts and handlers', '<script>alert(1)</script><g onload="alert(1)"></g>', '<g></g>'],
    ['no foreign content', '<foreignObject><p>a</p></foreignObject>', ''],
    ['no style sheets', '<style>@import "//x.de/a.css";</style>', ''],
    ['no outside links', '<use href="//x.de/a.svg#b"></use>', '<use></use>'],
    ['no outside pictures', '<image xlink:href="https://x.de/a.png"></image>', '<image></image>'],
    ['no outside paint', '<path fill="url(https://x.de/a.svg#b)"></path>', '<path></path>'],
    [
      'no outside address in styles',
      '<path style="fill:url( \'//x.de/a\')"></path>',
      '<path></path>',
    ],
    [
      'only paint',
      '<g class="sheet" style="position:fixed;fill:red"></g>',
      '<g style="fill:red"></g>',
    ],
    ['no disguised address', '<path style="fill:\\75rl(//x.de/a)"></path>', '<path></path>'],
  ])('keep %s', (_, content, expected) => {
    expect(cleanDrawing(`<svg viewBox="0 0 9 9">${content}</svg>`)).toBe(
      `<svg viewBox="0 0 9 9">${expected ?? content}</svg>`,
    );
  });

  it('take a colour, but nothing else that hides in it', () => {
    // The space after the colon comes from setting the colour through the style object, which
    // rewrites the attribute.
    expect(cleanDrawing('<?xml version="1.0"?><svg></svg>', 'red')).toContain('fill: red');
    // The browser refuses this text as a colour, so the drawing keeps its own paint.
    expect(cleanDrawing('<svg></svg>', 'red" onload="alert(1)')).not.toContain('onload');
    expect(cleanDrawing('<svg></svg>', 'url(//x.de/a.svg#b)')).toBe('<svg></svg>');
  });

  it('are empty without a drawing', () => {
    // Without an svg element there is no root to return, even though the paragraph would be
    // harmless HTML.
    expect(cleanDrawing('<p>a</p>')).toBe('');
  });
});
