import type { Sound } from './sound';

export class SoundFactory {
  /** The player's code comes with the first sound. */
  async createSound(...settings: ConstructorParameters<typeof Sound>): Promise<Sound> {
    const { Sound } = await import('./sound');
    return new Sound(...settings);
  }
}
