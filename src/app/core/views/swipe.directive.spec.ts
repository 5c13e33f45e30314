/*
 * Plays swipes on a paragraph nested in a box, where both listen for swipes, and checks which of
 * them reports what. Each row sends a press, an ending and a lift to the paragraph, from where the
 * events bubble to the box.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SwipeDirective } from './swipe.directive';

@Component({
  imports: [SwipeDirective],
  template: `
    <div (swipeLeft)="swipes.push('outer left')" (swipeRight)="swipes.push('outer right')">
      <p (swipeLeft)="swipes.push('inner left')"></p>
    </div>
  `,
})
class Pages {
  readonly swipes: string[] = [];
}

const finger = { pointerType: 'touch', isPrimary: true };

// The way must reach 60 pixels and twice the height: 100 sideways with 60 downwards would need
// 120, so that row reports nothing.
it.each([
  ['to the left', finger, 200, 100, 110, 'pointerup', ['inner left']],
  ['to the right', finger, 100, 200, 110, 'pointerup', ['outer right']],
  ['too short', finger, 100, 150, 100, 'pointerup', []],
  ['rather downwards', finger, 100, 200, 160, 'pointerup', []],
  ['of a second finger', { ...finger, isPrimary: false }, 200, 100, 100, 'pointerup', []],
  ['of a mouse', { ...finger, pointerType: 'mouse' }, 200, 100, 100, 'pointerup', []],
  ['that scrolls something', finger, 200, 100, 100, 'pointercancel', []],
])('a swipe %s', (_, pointer, from, to, down, end, expected) => {
  const fixture = TestBed.createComponent(Pages);
  fixture.detectChanges();
  const element = (fixture.nativeElement as HTMLElement).querySelector('p')!;
  const send = (type: string, clientX: number, clientY: number) =>
    element.dispatchEvent(new PointerEvent(type, { bubbles: true, clientX, clientY, ...pointer }));
  send('pointerdown', from, 100);
  send(end, to, down);
  // After a cancel this lift must find no start; after a first lift it must not report the swipe
  // again.
  send('pointerup', to, down);
  expect(fixture.componentInstance.swipes).toEqual(expected);
});
