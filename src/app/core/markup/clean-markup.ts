import DOMPurify from 'dompurify';

const text = DOMPurify(window);

text.addHook('afterSanitizeAttributes', (element) => {
  if (element instanceof HTMLAnchorElement && isOutside(element)) {
    element.target = '_blank';
    element.rel = 'noopener';
  }
});

// The app's routes stand behind "#/". Any other anchor means a place in the text, not a screen.
document.addEventListener('click', (event) => {
  const link = (event.target as Element).closest?.('a[href^="#"]:not([href^="#/"])');
  if (!link) {
    return;
  }
  event.preventDefault();
  const name = link.getAttribute('href')!.slice(1);
  const places = [...document.querySelectorAll<HTMLElement>('[id], a[name]')];
  const place = places.findLast(
    (place) => name && (place.id || place.getAttribute('name')) === name,
  );
  if (place) {
    // Clear of the headers that stay in view.
    place.style.scrollMarginTop = '25vh';
    place.scrollIntoView();
  }
});

function isOutside(link: HTMLAnchorElement): boolean {
  return link.protocol.startsWith('http') && link.origin !== location.origin;
}

/**
 * Markup from outside, safe to put into a page: ids and classes stay, scripts, handlers and
 * dangerous addresses go, and so does whatever would restyle the page around it.
 */
export function cleanMarkup(markup: string): string {
  return text.sanitize(markup, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form'],
    FORBID_ATTR: ['style'],
    ALLOWED_URI_REGEXP: /^(?:(?:https?|mailto|tel):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  });
}

/** The plain text of markup, on one line. */
export function textOf(markup: string): string {
  const template = document.createElement('template');
  template.innerHTML = cleanMarkup(markup).replace(/<(br|\/?(p|div|li|h\d|t[dhr]))\b/g, ' $&');
  return template.content.textContent.replace(/\s+/g, ' ').trim();
}

const drawing = DOMPurify(window);

/** The style properties that a drawing may set. Others could move it out of its place. */
const paint = /^\s*(fill|stroke|stop-|flood-|color\b|opacity|clip-rule|paint-order|font|display)/i;

/** Addresses hide in presentation attributes too; a backslash could spell them in disguise. */
const outsideReference = /\\|url\((?!\s*["']?#)|image-set\(|src\(/i;

drawing.addHook('uponSanitizeAttribute', (_, attribute) => {
  const { attrName: name, attrValue: value } = attribute;
  attribute.keepAttr &&= /^(xlink:)?href$/.test(name)
    ? value.startsWith('#')
    : !outsideReference.test(value);
  // Classes could move a drawing as styles can, so only that of our own line drawings is kept.
  attribute.keepAttr &&= name !== 'class' || value === 'drawn';
  if (name === 'style') {
    const declarations = value.split(';').filter((declaration) => paint.test(declaration));
    attribute.attrValue = declarations.join(';');
    attribute.keepAttr &&= declarations.length > 0;
  }
});

function isColour(value: string | null): boolean {
  const { style } = document.createElement('span');
  style.color = value ?? '';
  return !!style.color && !/var\(|url\(|\\/i.test(value!);
}

/** Like `cleanMarkup`, for an SVG drawing. A colour replaces the drawing's fill and stroke. */
export function cleanDrawing(svg: string, color = ''): string {
  const fragment = drawing.sanitize(svg, {
    USE_PROFILES: { svg: true, svgFilters: true },
    ADD_TAGS: ['use'],
    FORBID_TAGS: ['style', 'a'],
    FORBID_ATTR: ['overflow'],
    RETURN_DOM_FRAGMENT: true,
  });
  const root = fragment?.querySelector('svg');
  if (!root) {
    return '';
  }
  root.removeAttribute('transform');
  if (isColour(color)) {
    root.style.fill = root.style.stroke = color;
  }
  return root.outerHTML;
}

/** A cleaned drawing as a CSS image, which is cheaper where the drawing appears many times. */
export function drawingImage(svg: string, color = ''): string {
  const template = document.createElement('template');
  template.innerHTML = cleanDrawing(svg, color);
  const drawing = template.content.firstElementChild;
  const file = drawing && encodeURIComponent(new XMLSerializer().serializeToString(drawing));
  return file ? `url("data:image/svg+xml,${file}")` : '';
}
