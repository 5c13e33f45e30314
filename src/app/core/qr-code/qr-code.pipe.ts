import { inject, Pipe, PipeTransform } from '@angular/core';
import { DomSanitizer, SafeHtml } from '@angular/platform-browser';
import { QRCode } from './qr-code';

/** Shows a text as a QR code: `<div [innerHTML]="link() | qrCode"></div>`. */
@Pipe({ name: 'qrCode' })
export class QRCodePipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(content: string | null | undefined): SafeHtml {
    return content ? this.sanitizer.bypassSecurityTrustHtml(new QRCode(content).svg()) : '';
  }
}
