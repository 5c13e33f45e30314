/*
 * Checks CourseChoice against a demo table whose hub records what it is sent: quick taps on one
 * line must show at once and be merged into as few calls as possible.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DemoTable, withDemoTable } from '../../../testing/demo-table';
import type { ChangeBasketRequest } from '../../server/table-records';
import { WebshopService } from '../../webshop/order/webshop.service';
import { GroupTable } from '../parts/group-table';
import { CourseChoice } from './course-choice';

let table: DemoTable;
withDemoTable((fresh) => (table = fresh));

it('shows each choice at once, and ends on the latest however slow the hub is', async () => {
  await table.sitDown();
  const id = table.shop.company.products[0]['id'] as number;
  await table.run(TestBed.inject(WebshopService).addItemToShippingCart(101, id));
  const [line] = table.hub.basket;
  // CourseChoice is provided by its pages and not by the root, so a child injector has to create
  // it here.
  const parent = TestBed.inject(Injector);
  const choice = Injector.create({ parent, providers: [CourseChoice, GroupTable] }).get(
    CourseChoice,
  );

  table.hub.script('ChangeBasket', undefined, 500);
  // All three run before any answer, so the second and third find a call in progress.
  const taps = [1, 2, 3].map((course) => choice.updateItem(line, course));
  expect(choice.withChoice(line).menu_course).toBe(3);
  await table.run(Promise.all(taps));

  // The first request came from adding the item, so it is skipped.
  const sent = table.hub.sent('ChangeBasket').slice(1) as ChangeBasketRequest[];
  expect(sent.map(({ items }) => items)).toEqual([
    [{ ...line, menu_course: 1 }],
    [{ ...line, menu_course: 3 }],
  ]);
});
