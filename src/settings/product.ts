import { ProductType } from '../app/core/enumerations';

/** Every other product's build puts its own file in this one's place. */
export const producttype: ProductType = ProductType.app;
