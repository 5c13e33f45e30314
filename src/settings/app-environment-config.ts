import { common } from './common';
import { company } from './company';
import { producttype } from './product';

/** The build settings. A later layer replaces whole entries of the earlier ones. */
export const AppEnvironmentConfig = { ...common, producttype, ...company };
