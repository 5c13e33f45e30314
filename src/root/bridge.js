// Stands beside the page in place of a phone's device bridge. Browsers have no device services, but
// the app starts with "deviceready" and follows the connection as on a phone.
(() => {
  window.deviceBridge ??= {};

  const listen = document.addEventListener;
  const ready = new Event('deviceready');
  document.addEventListener = function (type, listener, options) {
    listen.call(document, type, listener, options);
    if (type === ready.type) {
      listener.call(document, ready);
    }
  };
  document.dispatchEvent(ready);

  for (const type of ['online', 'offline']) {
    window.addEventListener(type, () => document.dispatchEvent(new Event(type)));
  }
})();
