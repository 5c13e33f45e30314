import { bootstrapApplication } from '@angular/platform-browser';
import './app/store/models';
import { AppComponent } from './app/shell/app.component';
import { productParts } from './app/shell/product-parts';

void bootstrapApplication(AppComponent, { providers: [...productParts.providers] });
