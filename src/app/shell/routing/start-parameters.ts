/** Takes parameters out of the page's address, so that a reload does not act on them again. */
export function forgetStartParameters(...names: string[]): void {
  const { pathname, search, hash } = location;
  // The others stay as they are spelled: some are read undecoded.
  const pairs = search.slice(1).split('&');
  const kept = pairs.filter((pair) => !names.includes(pair.split('=')[0]));
  if (kept.length < pairs.length) {
    history.replaceState(
      history.state,
      '',
      pathname + (kept.length ? '?' : '') + kept.join('&') + hash,
    );
  }
}
