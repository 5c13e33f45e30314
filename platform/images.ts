/*
 * Answers picture requests, either with a finished kiosk file or with a drawing made on demand.
 * For a drawing, the query is checked, an SVG is composed as text, and sharp turns it into WebP of
 * the wanted width. Dish pictures are put together from single motifs, which are prepared once and
 * embedded as data addresses. Two caches last as long as the process: rendered images by type,
 * file and width, and prepared motifs by name. Finished files are read anew for each request and
 * may be sent in part.
 */
import { readFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import sharp from 'sharp';
import { check, Refusal } from './check.ts';
import { kioskMedia } from './data/kiosk.ts';
import { pictures } from './data/pictures.ts';
import type { Exchange, Handler } from './exchange.ts';
import { drawMap } from './maps.ts';
import { grounds, motifs } from './motifs.ts';

type Size = [width: number, height: number];
/**
 * The point is the centre of the motif, in pixels of the picture, and the side excludes the margin
 * for blur and shadow.
 */
type Place = [motif: string, x: number, y: number, side: number];

const landscape: Size = [784, 441];
/** Picture sizes, by the part of the file name that follows the id. */
const photoSizes: Record<string, Size> = {
  photo_101: [588, 784],
  photo_102: landscape,
};

const matching = (expected: string, form: RegExp) =>
  check<string>(expected, (value) => form.test(String(value)));
/**
 * The width needs one digit other than 0, so "0.00" fails while "0.5" passes.
 */
const forms = {
  type: matching('a content type', /^\d+$/),
  file: matching('like 102_photo_102', /^\d+_(photo|map|logo|media)_10[12]$/),
  width: matching('a width', /^(?=.*[1-9])\d+(\.\d+)?$/),
  v: matching('like 20240110_93000', /^[12]\d{7}_(0|[1-9]\d{0,5})$/),
};

/** On the home screen words and buttons lie over the lower edge of the pictures. */
const homeTypes = [11, 12, 13];

/**
 * Holds promises rather than buffers, so a request that comes while an image is still rendering
 * waits for the same work.
 */
const images = new Map<string, Promise<Buffer>>();

/** Answers `?type=17&file=102_photo_102&width=784&v=20240110_93000`. */
export const sendImage: Handler = async (exchange) => {
  const { response } = exchange;
  const query = exchange.url.searchParams;
  const type = forms.type(query.get('type'), 'type');
  const file = forms.file(query.get('file'), 'file');
  // Rounded up to whole pixels, so even 0.3 becomes 1 and never 0.
  const width = Math.ceil(Number(forms.width(query.get('width'), 'width')));
  // Checked for its form only; it has no influence on the picture or the cache key.
  forms.v(query.get('v'), 'v');

  // Parsing stops at the underscore, so "102_photo_102" looks up 102.
  const finished = kioskMedia[Number(type)]?.[parseInt(file)];
  if (finished) {
    return sendFinished(exchange, finished);
  }

  const key = `${type}/${file}/${width}`;
  let image = images.get(key);
  if (!image) {
    // "102_photo_102" becomes the id "102" and the kind "photo_102".
    const [id, ...kind] = file.split('_');
    // Drawing is awaited before anything is stored, so a refusal for an unknown picture leaves no
    // entry behind.
    image = render(await draw(Number(type), Number(id), kind.join('_')), width);
    images.set(key, image);
  }
  response
    .writeHead(200, { 'Content-Type': 'image/webp', 'Cache-Control': 'public, max-age=86400' })
    .end(await image);
};

/** Browsers ask for films in ranges, and can only play one in a loop when they get them. */
async function sendFinished({ request, response }: Exchange, name: string): Promise<void> {
  const content = await readFile(new URL(`data/kiosk-media/${name}`, import.meta.url));
  // Only a single range with a start matches. Other forms, such as "bytes=-500", get the whole
  // file with status 200.
  const range = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '');
  const first = Number(range?.[1] ?? 0);
  // Inclusive, hence the + 1 in the length and the slice. For 1000 bytes, "bytes=0-" has no end
  // and gives 999, and an end of 5000 is cut to 999 as well.
  const last = Math.min(Number(range?.[2] || Infinity), content.length - 1);
  if (first > last) {
    throw new Refusal(416, 'The file is not that long');
  }
  response
    .writeHead(range ? 206 : 200, {
      'Content-Type': name.endsWith('.webm') ? 'video/webm' : 'image/webp',
      'Content-Length': last - first + 1,
      'Cache-Control': 'public, max-age=86400',
      'Accept-Ranges': 'bytes',
      ...(range && { 'Content-Range': `bytes ${first}-${last}/${content.length}` }),
    })
    .end(content.subarray(first, last + 1));
}

/**
 * Widths beyond the drawing's own don't enlarge it: a request for 2000 from a drawing of 784
 * yields 784.
 */
function render(drawing: string, width: number): Promise<Buffer> {
  return sharp(Buffer.from(drawing))
    .resize({ width, withoutEnlargement: true })
    .webp({ effort: 2 })
    .toBuffer();
}

async function draw(type: number, id: number, kind: string): Promise<string> {
  // Without an entry here there is no map or logo either, and the request ends in the 404.
  const words = pictures[type]?.[id];
  if (words && kind === 'map_102') {
    return drawMap(id, ...landscape);
  }
  if (words && kind === 'logo_101') {
    return drawLogo();
  }
  if (words && photoSizes[kind]) {
    return arrange(words, photoSizes[kind], id % 2 === 1, homeTypes.includes(type));
  }
  throw new Refusal(404, 'There is no such picture');
}

async function drawLogo(): Promise<string> {
  // The logo is nested as an inner svg, centred by its offsets: 70 + 760 + 70 = 900 and 60 + 200 +
  // 60 = 320. Its root tag must not have these attributes already, since XML forbids duplicates.
  const file = new URL('data/logo.svg', import.meta.url);
  const logo = await readFile(file, 'utf8');
  return `<svg xmlns="http://www.w3.org/2000/svg" width="900" height="320">
    ${logo.replace('<svg', '<svg x="70" y="60" width="760" height="200"')}
  </svg>`;
}

/** A table in soft light from the upper left: the dish stands in front, the rest lies blurred. */
async function arrange(
  words: string,
  size: Size,
  mirrored: boolean,
  raised: boolean,
): Promise<string> {
  const [width, height] = size;
  // The words are a ground, the dishes joined by "+", and then up to three trimmings, one for each
  // point in edges.
  const [ground, dishes, ...trimmings] = words.split(' ');
  const edges = [
    [0.12, 0.66],
    [0.89, 0.32],
    [0.93, 0.84],
  ];
  // The order of the parts is the order of painting, and Promise.all keeps it: trimmings first,
  // dishes over them.
  const parts = await Promise.all([
    ...trimmings.map(async (motif, index) => {
      const [x, y] = edges[index];
      // Mirroring turns 0.12 into 0.88, which at a width of 784 moves the centre from about 94 to
      // 690.
      const left = width * (mirrored ? 1 - x : x);
      return place(await blurred(motif), left, height * y, Math.min(width, height) * 0.5);
    }),
    ...places(dishes.split('+'), size, raised).map(async ([motif, x, y, side]) =>
      place(await standing(motif), x, y, side),
    ),
  ]);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <radialGradient id="light" cx=".22" cy="0" r="1.1">
      <stop stop-color="#fff" stop-opacity=".65"/>
      <stop offset=".7" stop-color="#fff" stop-opacity="0"/>
    </radialGradient>
    <linearGradient id="table" x2="0" y2="1">
      <stop offset=".56" stop-color="#784600" stop-opacity="0"/>
      <stop offset=".6" stop-color="#784600" stop-opacity=".1"/>
      <stop offset="1" stop-color="#784600" stop-opacity=".03"/>
    </linearGradient>
    <rect width="100%" height="100%" fill="${grounds[ground as keyof typeof grounds]}"/>
    <rect width="100%" height="100%" fill="url(#light)"/>
    <rect width="100%" height="100%" fill="url(#table)"/>
    ${parts.join('')}
  </svg>`;
}

/** The main dish comes last, so that it stands in front of its sides. */
function places([main, ...sides]: string[], [width, height]: Size, raised: boolean): Place[] {
  const x = width / 2;
  const y = height * (raised ? 0.45 : 0.51);
  // In an upright picture the sides go to two opposite corners, so there may be at most two.
  if (width < height) {
    const corners = [
      [0.74, 0.17],
      [0.26, 0.85],
    ];
    return [
      ...sides.map((motif, index): Place => {
        const [left, top] = corners[index];
        return [motif, width * left, height * top, width * 0.44];
      }),
      [main, x, y, width * 0.8],
    ];
  }
  // At a height of 441, a dish alone measures about 415, and a raised one with sides 441 * 0.84 *
  // 0.66, about 244.
  const side = height * (sides.length ? 0.84 : 0.94) * (raised ? 0.66 : 1);
  // A single side stands to the right, so the group moves left to look centred. Two sides balance
  // each other.
  const shift = sides.length === 1 ? side * 0.24 : 0;
  return [
    ...sides.map((motif, index): Place => {
      const distance = side * (index ? -0.7 : 0.7);
      return [motif, x - shift + distance, y + side * 0.17, side * 0.66];
    }),
    [main, x - shift, y, side],
  ];
}

const motifSize = 256;
/** Room for blur and shadow around a motif. */
const margin = 32;

function place(picture: string, x: number, y: number, side: number): string {
  // Scales the margin along with the motif: a side of 400 gives 400 * 1.25 = 500, of which the
  // motif itself covers 400.
  const whole = side * (1 + (2 * margin) / motifSize);
  const corner = `x="${x - whole / 2}" y="${y - whole / 2}"`;
  return `<image ${corner} width="${whole}" height="${whole}" href="${picture}"/>`;
}

const blurred = remembered(async (motif) => {
  const paler = sharp(await load(motif)).linear([1, 1, 1, 0.8], [0, 0, 0, 0]);
  return paler.blur(6).png().toBuffer();
});

const standing = remembered(async (motif) => {
  const picture = await load(motif);
  // Multiplying the colours by 0 and adding a fixed brown leaves only the silhouette, at 30 % of
  // its opacity. It is blurred, moved down 9 pixels and finished in its own buffer before the
  // untouched picture goes on top.
  const shadow = await sharp(picture)
    .linear([0, 0, 0, 0.3], [92, 52, 0, 0])
    .blur(7)
    .affine([1, 0, 0, 1], { ody: 9, background: '#0000' })
    .toBuffer();
  return sharp(shadow)
    .composite([{ input: picture }])
    .png()
    .toBuffer();
});

function load(motif: string): Promise<Buffer> {
  const name = motifs[motif as keyof typeof motifs];
  const file = import.meta.resolve(`@lobehub/fluent-emoji-3d/assets/${name}.webp`);
  // The transparent border keeps blur and shadow from being cut off at the motif's edge; place
  // allows for the same margin.
  return sharp(fileURLToPath(file))
    .extend({ top: margin, bottom: margin, left: margin, right: margin, background: '#0000' })
    .png()
    .toBuffer();
}

function remembered(make: (motif: string) => Promise<Buffer>) {
  const made = new Map<string, Promise<string>>();
  return (motif: string): Promise<string> => {
    // The promise is stored before the work is done, so pictures drawn at the same time share one
    // preparation of a motif.
    let address = made.get(motif);
    if (!address) {
      address = make(motif).then((png) => `data:image/png;base64,${png.toString('base64')}`);
      made.set(motif, address);
    }
    return address;
  };
}
