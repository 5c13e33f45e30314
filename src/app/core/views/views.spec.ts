/*
 * Checks the helpers for paging, view type, forms and button labels on small inputs. The lists are
 * built directly and followed through loading, sorting and filtering, where each step works on
 * what the one before it left. The services come from the TestBed, the view type one with a
 * subject in place of the breakpoint observer.
 */
import { BreakpointObserver } from '@angular/cdk/layout';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { BehaviorSubject } from 'rxjs';
import { SortDirection } from '../enumerations';
import { labelLimit } from './button-label-fit.directive';
import { FormHelperService } from './form-helper.service';
import { PagedList, PagingHelper } from './paging';
import { ViewType, ViewTypeService } from './view-type.service';

const numbers = (count: number) => Array.from({ length: count }, (_, index) => index + 1);

describe('paged list', () => {
  it('hands out page after page', () => {
    const list = new PagedList(numbers(11));
    // Two pages of five are the default. The eleventh number is left for a third page, and the
    // empty page after that one is not counted.
    expect(list.initLoad()).toEqual(numbers(10));
    expect(list.CurrentPage).toBe(2);
    expect(list.nextPage()).toEqual([11]);
    expect(list.nextPage()).toEqual([]);
    expect(list.CurrentPage).toBe(3);
  });

  it('stops at the first page that is not full', () => {
    const list = new PagedList(numbers(3));
    expect(list.initLoad()).toEqual([1, 2, 3]);
    expect(list.CurrentPage).toBe(1);
  });

  it('sorts by several fields, then filters without losing that order', () => {
    const paging = new PagingHelper();
    const locations = [
      { id: 1, like: false, distance: 2 },
      { id: 2, like: true, distance: 9 },
      { id: 3, like: false, distance: 1 },
      { id: 4, like: true, distance: 3 },
    ];
    const ids = (items: typeof locations) => items.map(({ id }) => id);
    const list = new PagedList(locations, 5, [
      paging.createSortOption('like', SortDirection.DESC),
      paging.createSortOption('distance', SortDirection.ASC),
    ]);
    // The liked ones come first, at distances 3 and 9, then the others at 1 and 2. Without a
    // filter this reorders the given array itself.
    expect(ids(list.initLoad())).toEqual([4, 2, 3, 1]);
    list.setFilter([({ distance }) => distance < 9]);
    // Filtering starts from that reordered array, so 4, 2, 3, 1 loses only 2, whose distance is 9.
    expect(ids(list.initLoad())).toEqual([4, 3, 1]);
    list.setSorting([paging.createSortOption('id', SortDirection.ASC)]);
    expect(ids(list.initLoad())).toEqual([1, 3, 4]);
    // The filter made a new array, so sorting by id has left the given one as it was.
    expect(ids(list.getAllData())).toEqual([4, 2, 3, 1]);
  });
});

it('tells the view type at once and each later change', () => {
  const states = new BehaviorSubject({ matches: true });
  TestBed.configureTestingModule({
    providers: [{ provide: BreakpointObserver, useValue: { observe: () => states } }],
  });
  const viewTypes = TestBed.inject(ViewTypeService);
  const changes: ViewType[] = [];
  viewTypes.observeViewTypeChanges.subscribe((type) => changes.push(type));
  expect(viewTypes.viewType).toBe(ViewType.Small);
  states.next({ matches: false });
  expect(viewTypes.viewType).toBe(ViewType.Wide);
  // The first state arrived while the service was being constructed, before this subscription, so
  // only the later one is recorded.
  expect(changes).toEqual([ViewType.Wide]);
});

it('shows what is wrong in nested groups, the form itself staying untouched', () => {
  const form = new FormGroup({ address: new FormGroup({ city: new FormControl('') }) });
  const helper = TestBed.inject(FormHelperService);
  helper.showValidationMsg(form);
  expect(form.controls.address.touched).toBe(true);
  expect(form.controls.address.controls.city.touched).toBe(true);
  // In Angular a touched control marks its parents too unless told otherwise, so this fails once
  // the marks spread upwards.
  expect(form.touched).toBe(false);
  helper.setFormToUntouched(form);
  expect(form.controls.address.controls.city.touched).toBe(false);
});

it.each([
  ['narrow page', 400, 60, 5, 58.4],
  ['some room', 500, 60, 5, 78.4],
  ['wide page', 780, 60, 5, 108],
])('the label of a bottom button has its limit on a %s', (_, page, button, count, limit) => {
  // From 400 to 500 the limit grows by 20, a fifth of the added width. At that rate 780 would give
  // 134.4, but 108 is expected.
  expect(labelLimit(page, button, count)).toBeCloseTo(limit);
});
