/*
 * Turns the stored records of the three home lists into view models. The three public getters
 * share one path: load() filters the store's records, map() builds an item from each, and the
 * result is sorted by sort_nr. Where a record asks for the label or picture of the content it
 * links to, map() fetches that through linkedContent() and falls back to the record's own. Nothing
 * is cached here, so callers listen to the change streams and call the getters again.
 */
import { inject, Injectable } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { photoPath } from '../../core/pictures/image-path';
import { NavigationService } from '../../shell/routing/navigation.service';
import type { DataModelBase } from '../../store/data-model-base';
import type { ArticleDataModel } from '../../store/models/bases';
import {
  HomeContentDataModel,
  HomeContentViewModel,
  HomePriorityTileViewModel,
  HomeSliderViewModel,
  HomeTileViewModel,
} from '../../store/models/home';
import { ObjectObserver } from '../../store/object-observer';
import { UserHelperService } from '../../store/user/user-helper.service';
import { injectStore, injectStores } from '../../store/inject-store';

/** What slides and tiles take over from the content they lead to. */
type LinkedContent = Pick<
  ArticleDataModel,
  'label_de' | 'label_en' | 'last_image_update_at_ymd' | 'last_image_update_at_hms'
> &
  DataModelBase;

/** The slides and tiles of the home screen, as far as this guest and this product may see them. */
@Injectable()
export class HomeService {
  private readonly log = inject(CoreLogService);
  private readonly userHelperService = inject(UserHelperService);
  private readonly navigationService = inject(NavigationService);
  private readonly stores = injectStores();
  private readonly sliders = injectStore(ContentType.Home_Slider);
  private readonly priorityTiles = injectStore(ContentType.Home_PrioTile);
  private readonly tiles = injectStore(ContentType.Home_Tile);

  /**
   * Field initializers run from top to bottom, so these three must stay below the stores they read
   * from.
   */
  readonly HomeSliderObserveChanges = this.sliders.ObserveChanges;
  readonly HomePriorityObserveChanges = this.priorityTiles.ObserveChanges;
  readonly HomeTileObserveChanges = this.tiles.ObserveChanges;

  GetHomeSliderViewModel(): Promise<HomeSliderViewModel[]> {
    return this.load(this.sliders, HomeSliderViewModel);
  }

  GetHomePriorityTileViewModel(): Promise<HomePriorityTileViewModel[]> {
    return this.load(this.priorityTiles, HomePriorityTileViewModel);
  }

  GetHomeTileViewModel(): Promise<HomeTileViewModel[]> {
    return this.load(this.tiles, HomeTileViewModel);
  }

  /** A record that cannot be shown is skipped. */
  private async load<T extends HomeContentViewModel, Model extends HomeContentDataModel>(
    store: ObjectObserver<Model>,
    model: new () => T,
  ): Promise<T[]> {
    // Read once per load, so that all records of a list are judged by the same user state.
    const { IsTestUser } = this.userHelperService;
    const tag = `HomeService.load ${store.StorageName}`;
    const records = await logFailure(
      this.log,
      tag,
      'GetObjectsByFilter',
      store.GetObjectsByFilter(
        (record) =>
          record.release &&
          (record.public || IsTestUser) &&
          // Filtered before the linked content is read, which may mean fetching a whole store.
          this.navigationService.isContenttypeSupported(record.content_type),
      ),
    );
    // Each record catches its own failure and becomes undefined; without that, a single rejection
    // would make Promise.all drop the whole list. As map() is async, errors thrown while reading a
    // record arrive here as rejections too.
    const items = await Promise.all(
      records.map((record) =>
        this.map(record, store.ContentType, new model()).catch((error) => {
          this.log.error(tag, 'map', record, error);
          return undefined;
        }),
      ),
    );
    // filter() returns a new array, so sorting in place does not disturb any other. Lower numbers
    // come first.
    return items.filter((item) => item !== undefined).sort((a, b) => a.sort_nr - b.sort_nr);
  }

  private async map<T extends HomeContentViewModel>(
    record: HomeContentDataModel,
    type: ContentType,
    item: T,
  ): Promise<T> {
    const { sort_nr, use_label, content_type, content_id, content_extra } = record;
    // The content's label counts only if a label is to be shown at all.
    const usesLabel = use_label && record.use_content_label;
    // Items from the Home_Tile store keep their own picture, whatever the record says.
    const usesImage = type !== ContentType.Home_Tile && record.use_content_image;
    // Label and picture share a single read, and a record that needs neither causes none.
    const content = usesLabel || usesImage ? await this.linkedContent(record) : undefined;
    // Falls back to the record both when the content's label is not wanted and when the content
    // could not be had. Content loaded for its picture alone therefore leaves the label untouched.
    const { label_de, label_en } = (usesLabel && content) || record;
    // Fills the instance passed in, so the result keeps its view model class. Slide 7 that takes
    // its picture from event 3 gets a path built from the event's type, id and update stamps;
    // otherwise the path comes from the slide's own.
    return Object.assign(item, {
      sort_nr,
      use_label,
      label_de: use_label ? label_de : '',
      label_en: use_label ? label_en : '',
      contentType: content_type,
      contentId: content_id,
      content_extra,
      imagePhoto:
        usesImage && content
          ? photoPath(content_type as ContentType, content_id, content)
          : photoPath(type, record.id, record),
    });
  }

  /**
   * The content that the record links to. Without one, the item shows its own label and picture.
   */
  private async linkedContent(record: HomeContentDataModel): Promise<LinkedContent | undefined> {
    const { content_type, content_id } = record;
    const tag = 'HomeService.linkedContent';
    // A negative type names no store, so the lookup is skipped and the misfit is logged.
    if (content_type < 0) {
      this.log.error(tag, 'Use_Content but wrong ContentType', record);
      return undefined;
    }
    try {
      // May yield undefined when the store has no object with this id, which map() treats like
      // unlinked content.
      const content = await this.stores(content_type as ContentType).GetObject(content_id);
      return content as LinkedContent | undefined;
    } catch (error) {
      // Caught here rather than in load(), where the failure would remove the whole item instead
      // of only its borrowed label or picture.
      this.log.error(tag, 'GetObject', error);
      return undefined;
    }
  }
}
