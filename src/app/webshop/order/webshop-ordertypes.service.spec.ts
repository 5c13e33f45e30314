/*
 * Checks which order types are offered, and at which locations, when settings, menu and locations
 * are combined. The stores are replaced by fixed records, so the real service composes its list
 * from them.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import { ContentType, ServiceMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { LocationDataModel } from '../../store/models/location';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { WebshopOrdertypesService } from './webshop-ordertypes.service';

const { TakeAway, Delivery, OrderAhead, Retail, Ticket } = ServiceMode;

/**
 * Participates unless the fields say otherwise, since they are spread last.
 */
const location = (tes_cus_nr: number, fields: Partial<LocationDataModel>) =>
  Object.assign(new LocationDataModel(), { tes_cus_nr, participate: true, ...fields });

// Only locations 1 and 2 count: 3 is deleted, 4 does not participate and 5 is not in the menu.
// Retail and Ticket therefore have no location left.
it('offers what a location of the menu still sells, in the order of the settings', async () => {
  const records: Partial<Record<ContentType, unknown>> = {
    [ContentType.WebshopSettings]: {
      ordertypes: [Retail, Ticket, OrderAhead, Delivery, TakeAway].map((id) => ({ id })),
    },
    [ContentType.MenuSettings]: { locations: [1, 2, 3, 4] },
    [ContentType.Location]: [
      location(1, { service_pickup: true, service_delivery: true, service_orderahead: true }),
      location(2, { service_pickup: true }),
      location(3, { service_retail: true, deleted: true }),
      location(4, { service_ticket: true, participate: false }),
      location(5, { service_ticket: true }),
    ],
  };
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockImplementation(
    (type) => {
      // One reader serves both calls and ignores the key. The subject never emits, so the list
      // comes from the first composition.
      const read = async () => records[type];
      return { ObserveChanges: new Subject(), GetObject: read, GetAllObjects: read } as never;
    },
  );
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreLogService, useValue: {} },
      { provide: ObjObsInjectHelper, useValue: {} },
    ],
  });
  const offered = await firstValueFrom(
    TestBed.inject(WebshopOrdertypesService).supportedOrdertypes$,
  );
  // Delivery stands before TakeAway as in the settings, although more locations offer TakeAway.
  expect(offered.map(({ id, locationIDs }) => [id, locationIDs])).toEqual([
    [Delivery, [1]],
    [TakeAway, [1, 2]],
  ]);
});
