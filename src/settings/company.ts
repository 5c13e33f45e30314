// A build for another company takes the files of that company's folder in place of these.
export { AppIdentity, company } from '../../companies/demo/settings';
export { TextOverrideTable } from '../../companies/demo/texts';
