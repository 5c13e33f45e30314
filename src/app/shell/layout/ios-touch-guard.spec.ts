/*
 * Sends made-up touch events to a layer of fixed size and checks which drags are cancelled. A drag
 * the layer can follow, or one that runs mainly sideways, must keep its default.
 */
import { guardTouches } from './ios-touch-guard';

const top = 0;
const middle = 100;
/**
 * The end of the way: 800 of content less 500 of visible height.
 */
const bottom = 300;

it.each([
  ['down at the very top', top, 0, 10, true],
  ['up at the very top', top, 0, -10, false],
  ['down in the middle', middle, 0, 10, false],
  ['up at the end', bottom, 0, -10, true],
  ['without way', middle, 0, 0, true],
  ['sideways, along a strip of tabs', top, 10, 2, false],
])('a drag %s', (_, scrollTop, across, down, isStopped) => {
  const layer = document.createElement('div');
  // A detached element has no layout, so its heights have to be set by hand.
  Object.defineProperties(layer, {
    scrollHeight: { value: 800 },
    clientHeight: { value: 500 },
  });
  layer.scrollTop = scrollTop;
  guardTouches(layer, () => true);
  const touch = (type: string, pageX: number, pageY: number) => {
    const event = Object.assign(new Event(type, { bubbles: true, cancelable: true }), {
      targetTouches: [{ pageX, pageY }],
    });
    layer.dispatchEvent(event);
    return event;
  };
  // The start records the scroll position and the finger's place, against which the move is
  // measured.
  touch('touchstart', 50, 50);
  expect(touch('touchmove', 50 + across, 50 + down).defaultPrevented).toBe(isStopped);
});

it('leaves a page alone that scrolls as a whole', () => {
  const layer = document.createElement('div');
  guardTouches(layer, () => false);
  const move = Object.assign(new Event('touchmove', { cancelable: true }), {
    targetTouches: [{ pageX: 0, pageY: 20 }],
  });
  layer.dispatchEvent(move);
  expect(move.defaultPrevented).toBe(false);
});
