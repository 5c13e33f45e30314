import type { Sound } from './sound';

/** No screen plays a sound yet. */
export class SoundFactory {
  /** Loads the player's code on first use. */
  async createSound(...settings: ConstructorParameters<typeof Sound>): Promise<Sound> {
    const { Sound } = await import('./sound');
    return new Sound(...settings);
  }
}
