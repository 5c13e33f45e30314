/*
 * Encodes a text once, in the constructor, and draws the finished grid as often as asked. `svg`
 * builds the squares and wraps them as the container says; `svg_in_spinner` puts that drawing into
 * an animated frame. Loading the module also replaces the byte conversion on the shared `qrcode`
 * object, which affects other users of the library too.
 */
import qrcode from 'qrcode-generator';

type Generator = typeof qrcode;
type Mode = Parameters<ReturnType<Generator>['addData']>[1];

export interface QRCodeOptions {
  content: string;
  /** 0: the smallest version that holds the content. */
  typeNumber?: Parameters<Generator>[0];
  /** Error-correction level. */
  ecl?: Parameters<Generator>[1];
  mode?: 'Auto' | Mode;
}

export interface QRCodeDrawing {
  /** "svg", "g", or anything else for the squares alone. */
  container?: string;
  /** Edge of one square. */
  dot_size?: number;
  spinner?: { color?: string; width?: number; duration?: number; line?: string };
}

// Scanners expect letters beyond ASCII as UTF-8.
qrcode.stringToBytes = (text) => Array.from(new TextEncoder().encode(text));

/** A QR code, drawn as SVG without ground and margin. */
export class QRCode {
  private readonly modules: ReturnType<Generator>;

  constructor(options: QRCodeOptions | string) {
    const {
      content,
      typeNumber = 0,
      ecl = 'M',
      mode = 'Auto',
    } = typeof options === 'string' ? { content: options } : options;
    if (typeof content !== 'string') {
      throw new Error("Expected 'content' as string!");
    }
    if (!content) {
      throw new Error("Expected 'content' to be non-empty!");
    }
    this.modules = qrcode(typeNumber, ecl);
    this.modules.addData(content, mode === 'Auto' ? smallestMode(content) : mode);
    // Fixes version and grid, so it has to follow `addData`; module count and dark squares can be
    // read only afterwards.
    this.modules.make();
  }

  svg({ container = 'svg', dot_size: size = 4 }: QRCodeDrawing = {}): string {
    const count = this.modules.getModuleCount();
    const width = count * size;
    let squares = '';
    for (let row = 0; row < count; row++) {
      for (let column = 0; column < count; column++) {
        if (this.modules.isDark(row, column)) {
          // With size 4, the module in row 2, column 3 lies at x = 12, y = 8.
          squares += `<rect x="${column * size}" y="${row * size}" width="${size}" height="${size}"/>`;
        }
      }
    }
    switch (container) {
      case 'svg':
        return `<svg xmlns="http://www.w3.org/2000/svg" version="1.1" viewBox="0 0 ${width} ${width}" shape-rendering="crispEdges">${squares}</svg>`;
      case 'g':
        return `<g width="${width}" height="${width}">${squares}</g>`;
      default:
        return squares;
    }
  }

  /** The code inside a frame whose line runs around it. */
  svg_in_spinner(drawing: QRCodeDrawing = {}): string {
    // The frame is 4 × 100 = 400 long, and dash plus gap, 142 + 258, fill it exactly. Moving the
    // offset to -400 therefore ends where it began, and the loop has no jump. The line is drawn
    // twice as wide because its outer half falls outside the view box.
    const {
      color = 'rgba(0%,42%,100%,0.563)',
      width = 4,
      duration = 2.1,
      line = '142 258;142 258;142 258',
    } = drawing.spinner ?? {};
    // `keyTimes` names three moments, so `values` needs three entries, also in a `line` passed by
    // the caller.
    const animate = (attribute: string, values: string) =>
      `<animate attributeName="${attribute}" values="${values}" keyTimes="0;0.5;1" dur="${duration}s" begin="0s" repeatCount="indefinite" calcMode="linear"/>`;
    return (
      '<div class="qrcode-spinner">' +
      '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" preserveAspectRatio="xMidYMid">' +
      `<rect x="0" y="0" width="100" height="100" fill="none" stroke="${color}" stroke-width="${2 * width}" stroke-linecap="square">` +
      animate('stroke-dasharray', line) +
      animate('stroke-dashoffset', '0;-200;-400') +
      `</rect></svg><div class="qrcode-svg">${this.svg(drawing)}</div></div>`
    );
  }
}

/**
 * Digits are tested first because they match the second pattern too. '143' takes 10 bits as
 * Numeric, 17 as Alphanumeric and 24 as Byte. Lower-case letters or a '=' lead to Byte.
 */
function smallestMode(content: string): Mode {
  if (/^\d+$/.test(content)) {
    return 'Numeric';
  }
  return /^[0-9A-Z $%*+\-./:]+$/.test(content) ? 'Alphanumeric' : 'Byte';
}
