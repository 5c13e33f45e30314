/** The text of the QR code that a camera shows at this moment, if it shows one. */
export type FrameReader = (video: HTMLVideoElement) => Promise<string | undefined>;

interface Detector {
  getSupportedFormats(): Promise<string[]>;
  new (options: { formats: string[] }): {
    detect(source: HTMLVideoElement): Promise<{ rawValue: string }[]>;
  };
}

/** Pixels along an edge: enough for a code at arm's length, and little work for an old phone. */
const sampleSize = 640;

async function browsersOwnReader(): Promise<FrameReader | undefined> {
  const { BarcodeDetector } = window as { BarcodeDetector?: Detector };
  const formats = await BarcodeDetector?.getSupportedFormats().catch(() => undefined);
  if (!BarcodeDetector || !formats?.includes('qr_code')) {
    return undefined;
  }
  const detector = new BarcodeDetector({ formats: ['qr_code'] });
  return async (video) => (await detector.detect(video))[0]?.rawValue;
}

/** Reads the square in the middle of the picture, which is what the guest sees. */
async function loadedReader(): Promise<FrameReader> {
  const { default: decode } = await import('jsqr');
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = sampleSize;
  const sample = canvas.getContext('2d', { willReadFrequently: true })!;
  return async (video) => {
    const edge = Math.min(video.videoWidth, video.videoHeight);
    const size = Math.min(edge, sampleSize);
    const [left, top] = [(video.videoWidth - edge) / 2, (video.videoHeight - edge) / 2];
    sample.drawImage(video, left, top, edge, edge, 0, 0, size, size);
    return decode(sample.getImageData(0, 0, size, size).data, size, size)?.data;
  };
}

/** A browser may offer a reader that cannot work on its device; ours then takes over. */
export async function frameReader(): Promise<FrameReader> {
  const own = await browsersOwnReader();
  let read = own ?? (await loadedReader());
  return (video) =>
    read(video).catch(async (error) => {
      if (read !== own) {
        throw error;
      }
      read = await loadedReader();
      return undefined;
    });
}
