const references: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

export function escapeMarkup(text: string): string {
  return text.replace(/[&<>"']/g, (character) => references[character]);
}

/** A value that `fill` puts in as it stands. */
export class Markup {
  constructor(readonly markup: string) {}
}

/** The usual way to set a value off from the words around it. */
export function emphasized(value: string | number): Markup {
  return new Markup(`<span class="emphasized">${escapeMarkup(String(value))}</span>`);
}

/**
 * Puts values in place of "{name}" or "<name>", for a text that is shown as markup. Each name is
 * replaced once, and what a value holds is never taken for another placeholder.
 */
export function fill(text: string, values: Record<string, string | number | Markup>): string {
  return replacePlaceholders(text, values, (value) =>
    value instanceof Markup ? value.markup : escapeMarkup(String(value)),
  );
}

/** Like `fill`, for a text that is shown as plain text. */
export function fillPlain(text: string, values: Record<string, string | number>): string {
  return replacePlaceholders(text, values, String);
}

function replacePlaceholders<T>(
  text: string,
  values: Record<string, T>,
  show: (value: T) => string,
): string {
  const open = new Map(Object.entries(values));
  return text.replace(/\{(\w+)\}|<(\w+)>/g, (placeholder, braced, bracketed) => {
    const name: string = braced ?? bracketed;
    const value = open.get(name);
    return value !== undefined && open.delete(name) ? show(value) : placeholder;
  });
}
