/*
 * Sets the product type that AppEnvironmentConfig carries in web shop builds.
 */
import { ProductType } from '../app/core/enumerations';

export const producttype: ProductType = ProductType.webshop;
