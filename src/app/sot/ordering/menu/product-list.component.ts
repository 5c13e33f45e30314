import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { SOTItemGroupViewModel } from '../../service/models/item-group-view-model';
import { SOTProductViewModel } from '../../service/models/product-view-model';
import { SOTMenuEntry } from '../../service/models/recipe-linking-view-model';
import { SOTService } from '../../service/sot.service';
import { depositKey } from '../widgets/display-settings';
import { canAddDirectlytoCart } from '../extras/extras-selection';
import { DishComponent } from '../widgets/dish.component';
import { SOTScrollerComponent } from '../widgets/sot-scroller.component';

/** Cards are built in blocks of so many, which fill rows of two as well as rows of three. */
const blockSize = 12;
/** A menu up to this length is built whole. Of a longer one, a block is built once it comes near. */
const shortMenu = 200;
/** A group counts as shown when it begins no lower than so many pixels below the list's top. */
const markLimit = 200;

interface Block {
  products: SOTMenuEntry[];
}

/** All item groups with their products, one below the other. */
@Component({
  selector: 'sot-product-list',
  imports: [DishComponent, SOTScrollerComponent],
  templateUrl: './product-list.component.html',
  styleUrl: './product-list.component.scss',
})
export class ProductListComponent {
  private readonly sot = inject(SOTService);
  private readonly scroller = viewChild.required(SOTScrollerComponent);
  private readonly sectionElements = viewChildren<ElementRef<HTMLElement>>('section');
  private readonly blockElements = viewChildren<ElementRef<HTMLElement>>('blockElement');

  readonly groups = input.required<SOTItemGroupViewModel[]>();
  readonly showsTags = input(false);
  readonly startPosition = input(0);
  readonly opened = output<[SOTMenuEntry, SOTItemGroupViewModel]>();
  readonly added = output<[SOTProductViewModel, SOTItemGroupViewModel]>();

  private readonly markedId = signal<number | undefined>(undefined);
  /** None while the whole list is in view. */
  readonly activeItemGroupId = this.markedId.asReadonly();

  protected readonly deposit_langkey = depositKey(this.sot);
  protected readonly sections = computed(() =>
    this.groups().map((group) => ({ group, blocks: blocksOf(group.products) })),
  );
  protected readonly isShort = computed(
    () => this.groups().reduce((sum, { products }) => sum + products.length, 0) <= shortMenu,
  );
  protected readonly built = signal<ReadonlySet<Block>>(new Set());

  /** Read after each change of size, not while scrolling. */
  private layout = {
    overflows: false,
    height: 0,
    sections: [] as { id: number; top: number }[],
    blocks: [] as { block: Block; top: number; bottom: number }[],
  };

  constructor() {
    afterRenderEffect(() => {
      // The first list begins where the guest left it, a filtered one at its top.
      this.sections();
      untracked(() => {
        this.scroller().area.scrollTop = this.layout.height ? 0 : this.startPosition();
        this.measure();
      });
    });
  }

  get scroll_position(): number {
    return this.scroller().area.scrollTop;
  }

  scrollToItemGroup({ id }: SOTItemGroupViewModel): void {
    const top = this.layout.sections.find((section) => section.id === id)?.top;
    this.scroller().area.scrollTo({ top, behavior: 'smooth' });
  }

  protected canAddDirectlytoCart(entry: SOTMenuEntry): boolean {
    return entry instanceof SOTProductViewModel && canAddDirectlytoCart(entry);
  }

  protected add(entry: SOTMenuEntry, group: SOTItemGroupViewModel): void {
    if (entry instanceof SOTProductViewModel) {
      this.added.emit([entry, group]);
    }
  }

  protected measure(): void {
    const { scrollHeight, clientHeight } = this.scroller().area;
    const sections = this.sections();
    const blocks = sections.flatMap(({ blocks }) => blocks);
    this.layout = {
      overflows: scrollHeight > clientHeight,
      height: clientHeight,
      sections: this.sectionElements().map(({ nativeElement }, index) => ({
        id: sections[index].group.id,
        top: nativeElement.offsetTop,
      })),
      blocks: this.blockElements().map(({ nativeElement: { offsetTop, offsetHeight } }, index) => ({
        block: blocks[index],
        top: offsetTop,
        bottom: offsetTop + offsetHeight,
      })),
    };
    this.follow();
  }

  protected follow(): void {
    const { overflows, height, sections, blocks } = this.layout;
    const position = this.scroll_position;
    this.markedId.set(
      overflows ? sections.filter(({ top }) => top <= position + markLimit).at(-1)?.id : undefined,
    );
    const due = blocks
      .filter(({ top, bottom }) => bottom > position - height && top < position + 2 * height)
      .map(({ block }) => block)
      .filter((block) => !this.built().has(block));
    if (due.length && !this.isShort()) {
      this.built.update((built) => new Set([...built, ...due]));
    }
  }
}

function blocksOf(products: SOTMenuEntry[]): Block[] {
  return Array.from({ length: Math.ceil(products.length / blockSize) }, (_, index) => ({
    products: products.slice(index * blockSize, (index + 1) * blockSize),
  }));
}
