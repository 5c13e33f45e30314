import type { NewCustomer } from '../accounts.ts';
import type { ContentSeed } from './index.ts';

/** A customer who can sign in, with likes, ratings and orders. */
export interface DemoCustomer extends NewCustomer {
  content: ContentSeed[];
}

export function demoCustomers(): DemoCustomer[] {
  return [
    {
      mail: 'emma@brivola.example',
      password: 'lecker123',
      record: { fname: 'Emma', name: 'Lindner' },
      content: [],
    },
  ];
}
