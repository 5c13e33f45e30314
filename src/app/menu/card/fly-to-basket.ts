/** Milliseconds to wait for the basket icon, which appears only with the first product. */
const signAppearsAfter = 50;

/** Shows where a product went: from the tap on its button to the basket in the header. */
export function flyToBasket({ clientX: x, clientY: y }: Pick<MouseEvent, 'clientX' | 'clientY'>) {
  setTimeout(() => {
    const basket = document.getElementById('header-icon-basket')?.getBoundingClientRect();
    if (!basket || matchMedia('(prefers-reduced-motion: reduce)').matches) {
      return;
    }
    const particle = document.createElement('div');
    particle.className = 'addtobasket';
    document.body.append(particle);
    const { left, bottom } = basket;
    const nearly = { x: x + 0.9 * (left - x), y: y + 0.9 * (bottom - y) };
    const flight = particle.animate(
      [
        { translate: `calc(${x}px - 50%) calc(${y}px - 50%)`, opacity: 1 },
        { translate: `${nearly.x}px ${nearly.y}px`, opacity: 1, offset: 0.9 },
        { translate: `${left}px ${bottom}px`, opacity: 0 },
      ],
      { duration: 1000, easing: 'cubic-bezier(0, 0.9, 0.6, 1)' },
    );
    flight.onfinish = flight.oncancel = () => particle.remove();
  }, signAppearsAfter);
}
