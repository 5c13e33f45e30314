import DOMPurify from 'dompurify';

const text = DOMPurify(window);

text.addHook('afterSanitizeAttributes', (element) => {
  if (element instanceof HTMLAnchorElement && isOutside(element)) {
    element.target = '_blank';
    element.rel = 'noopener';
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

const drawing = DOMPurify(window);

/** Addresses hide in presentation attributes too; a backslash could spell them in disguise. */
const outsideReference = /\\|url\((?!\s*["']?#)|image-set\(|src\(/i;

drawing.addHook('uponSanitizeAttribute', (_, attribute) => {
  const { attrName: name, attrValue: value } = attribute;
  attribute.keepAttr &&= /^(xlink:)?href$/.test(name)
    ? value.startsWith('#')
    : !outsideReference.test(value);
});

/** The same for an SVG drawing. A colour replaces the fill and stroke of the whole drawing. */
export function cleanDrawing(svg: string, color = ''): string {
  const fragment = drawing.sanitize(svg, {
    USE_PROFILES: { svg: true, svgFilters: true },
    ADD_TAGS: ['use'],
    FORBID_TAGS: ['style', 'a'],
    RETURN_DOM_FRAGMENT: true,
  });
  const root = fragment?.querySelector('svg');
  if (!root) {
    return '';
  }
  if (color) {
    root.style.fill = root.style.stroke = color;
  }
  return root.outerHTML;
}

/** The same as an image for a style, which costs next to nothing where a drawing appears often. */
export function drawingImage(svg: string, color = ''): string {
  const template = document.createElement('template');
  template.innerHTML = cleanDrawing(svg, color);
  const drawing = template.content.firstElementChild;
  const file = drawing && encodeURIComponent(new XMLSerializer().serializeToString(drawing));
  return file ? `url("data:image/svg+xml,${file}")` : '';
}
