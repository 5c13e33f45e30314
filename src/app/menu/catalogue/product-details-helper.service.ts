import { inject, Service } from '@angular/core';
import { logFailure } from '../../core/log/log-failure';
import { CoreUtils } from '../../core/utilities/core-utils';
import {
  AllProductDetailsSyncListResponse,
  ProductDataModel,
  ProductDetailsDataModel,
  ProductDetailsSyncRequest,
  ProductDetailsSyncSingleResponse,
} from '../../store/models/product';
import type { ModelManager } from '../../store/model-manager';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { SingelDataModelService, UnsavedRecord } from '../../store/singel-data-model-service';

const directory = 'product';
const allDetailsKey = 'sotAllProductDetailsCall';

/** When the details of all of a location's products were last asked for, and of which ranges. */
interface AllDetailsCalls {
  locations: Record<
    number,
    { sortiments: string[]; last_sync_at_ymd: number; last_sync_at_hms: number }
  >;
}

/** The way to a product's details, which are kept one by one. */
@Service()
export class ProductDetailsHelperService {
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly loading = new Map<number, Promise<ProductDetailsDataModel | null | undefined>>();

  /**
   * Asks the backend when the product has changed since. Whoever asks meanwhile shares the record,
   * so it is not to be changed. A kiosk, which fetches all details by itself, skips that check; it
   * gets null when the backend has no details, and nothing when the request failed.
   */
  GetProductDetails(product: ProductDataModel): Promise<ProductDetailsDataModel>;
  GetProductDetails(
    product: ProductDataModel,
    skipFreshnessCheck: true,
  ): Promise<ProductDetailsDataModel | null | undefined>;
  GetProductDetails(
    product: ProductDataModel,
    skipFreshnessCheck = false,
  ): Promise<ProductDetailsDataModel | null | undefined> {
    const { id } = product;
    let details = this.loading.get(id);
    if (!details) {
      details = logFailure(
        this.helper.coreLogService,
        'ProductDetailsHelperService.GetProductDetails',
        'SingelDataModelService.GetDataModel',
        this.load(product, skipFreshnessCheck),
      ).finally(() => this.loading.delete(id));
      this.loading.set(id, details);
    }
    return details;
  }

  /** For the kiosk: fetches what changed since the last time, and says whether anything did. */
  async GetAllProductDetails(location: number, ranges: readonly string[]): Promise<boolean> {
    const tag = 'ProductDetailsHelperService.GetAllProductDetails';
    const { coreCOMService, coreLogService, quendoServer } = this.helper;
    const { valueStorage } = coreCOMService.environment;
    const readCalls = async () =>
      (await valueStorage.get<AllDetailsCalls>(0, allDetailsKey)) ?? { locations: {} };

    const sortiments = [...new Set(ranges)].sort();
    const last = (await readCalls()).locations[location];
    const isSame = String(last?.sortiments) === String(sortiments);
    const reply = await quendoServer.Api.RequestData(
      tag,
      AllProductDetailsSyncListResponse,
      'menu/GetAllNewProductDetails3',
      {
        tes_cus_nr: location,
        sortiments,
        changes_since_ymd: isSame ? last.last_sync_at_ymd : CoreUtils.MinYMD,
        changes_since_hms: isSame ? last.last_sync_at_hms : CoreUtils.MinHMS,
      },
    );
    reply.checkAnswered();
    await logFailure(
      coreLogService,
      tag,
      'SingelDataModelService.SetNewDataModels',
      SingelDataModelService.SetNewDataModels(
        ProductDetailsDataModel,
        directory,
        reply.product_details_as_single,
        this.helper,
      ),
    );
    const calls = await readCalls();
    calls.locations[location] = {
      sortiments,
      last_sync_at_ymd: reply.request_at_ymd,
      last_sync_at_hms: reply.request_at_hms,
    };
    await valueStorage.set(0, allDetailsKey, calls);
    return !!reply.models?.length;
  }

  /** For a kiosk whose details were deleted: the next download of any location is a whole one. */
  ForgetAllProductDetailsCalls(): Promise<void> {
    return this.helper.coreCOMService.environment.valueStorage.remove(0, allDetailsKey);
  }

  private async load(
    { id, change_at }: ProductDataModel,
    skipFreshnessCheck: boolean,
  ): Promise<ProductDetailsDataModel | null | undefined> {
    const isOutdated = (stored: ModelManager<ProductDetailsDataModel>) =>
      stored.get(id)!.change_at < change_at && stored.LastSyncAt < change_at;
    const loaded = SingelDataModelService.GetDataModel(
      ProductDetailsDataModel,
      directory,
      id,
      this.helper,
      true,
      {
        RequestData: new ProductDetailsSyncRequest(id),
        FunctionName: 'menu/GetNewProductDetails3',
        SyncSingleDataModelConstructor: ProductDetailsSyncSingleResponse,
      },
      skipFreshnessCheck ? false : isOutdated,
      false,
    ).catch((error) => {
      // A guest with a full device can still order.
      if (error instanceof UnsavedRecord) {
        return error.record as ProductDetailsDataModel | undefined;
      }
      throw error;
    });
    if (skipFreshnessCheck) {
      return loaded.then(
        (details) => details ?? null,
        () => undefined,
      );
    }
    const details = await loaded;
    if (!details) {
      throw new Error('no product details');
    }
    return details;
  }
}
