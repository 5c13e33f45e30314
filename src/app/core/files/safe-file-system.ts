import { Service } from '@angular/core';

/** The file operations, one at a time. */
@Service()
export class SafeFileSystem {}
