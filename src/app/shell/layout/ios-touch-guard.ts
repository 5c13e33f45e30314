/**
 * Keeps drags on the page layer from moving the whole web view of iOS: a drag either scrolls the
 * layer or does nothing.
 */
export function guardTouches(layer: HTMLElement, layerScrolls: () => boolean): void {
  let allowUp = false;
  let allowDown = false;
  let slideBeginX = 0;
  let slideBeginY = 0;

  layer.addEventListener(
    'touchstart',
    ({ targetTouches: [touch] }) => {
      allowUp = layer.scrollTop > 0;
      allowDown = layer.scrollTop < layer.scrollHeight - layer.clientHeight;
      slideBeginX = touch.pageX;
      slideBeginY = touch.pageY;
    },
    { passive: true },
  );
  layer.addEventListener('touchmove', (event) => {
    const [touch] = event.targetTouches;
    const across = Math.abs(touch.pageX - slideBeginX);
    const down = touch.pageY - slideBeginY;
    slideBeginX = touch.pageX;
    slideBeginY = touch.pageY;
    if ((down > 0 && allowUp) || (down < 0 && allowDown)) {
      event.stopPropagation();
    } else if (layerScrolls() && across <= Math.abs(down)) {
      // Sideways drags stay with the strips of tabs and pictures.
      event.preventDefault();
    }
  });
}
