/*
 * Lets a guest found a group at the scanned table and then leads on to the guide, or warns. The
 * service is asked for proposed names at the start; the guest selects one or types one, and each
 * choice clears the other. Submitting sends that name with the nickname and turns a refusal into a
 * sheet. The service is provided here, so it ends with the screen and then gives back the names it
 * had reserved.
 */
import { Component, computed, DestroyRef, inject, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { TileComponent } from '../../core/widgets/tile.component';
import type { WarningData } from '../../dialogs/generic/warning-dialog.component';
import { injectNicknameControl, prefillNickname, validityOf } from '../../inhouse/join/nickname';
import { NicknameFieldComponent } from '../../inhouse/join/nickname-field.component';
import { TableCodeScreen } from '../../inhouse/join/table-code';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { GroupPageComponent } from '../parts/group-page.component';
import { GroupSheets, userNameInUse } from '../parts/group-sheets';
import {
  CreateGroupResult,
  GroupOrderCreateGroupService,
} from './group-order-create-group.service';

/**
 * With `Okay` excluded, the record below must have an entry for each other result, so a new member
 * of the enum does not compile until it has its warning.
 */
type Refusal = Exclude<CreateGroupResult, CreateGroupResult.Okay>;

/** Each with the screen that its button leads to. */
const warnings: Record<Refusal, [WarningData, string?]> = {
  [CreateGroupResult.TableFull]: [
    {
      title: 'phGroupOrder_GroupMaxCount_Dialog_Title',
      content: 'phGroupOrder_GroupMaxCount_Dialog_SubText',
      btnLabel: 'phGlobal_Continue',
    },
    '/menuservice',
  ],
  [CreateGroupResult.WrongGroupName]: [
    { ...userNameInUse, title: 'phGroupOrder_CreateGroup_GroupName_Failed_Title' },
  ],
  [CreateGroupResult.WrongUserName]: [userNameInUse],
  [CreateGroupResult.Fail]: [
    {
      title: 'phGroupOrder_CreateGroup_Failed_Title',
      content: 'phGroupOrder_CreateGroup_Failed_SubText',
      btnLabel: 'phGlobal_Continue',
    },
    '/',
  ],
};

/** Founds a group at the table, under a proposed name or a typed one. */
@Component({
  selector: 'groupOrderCreateGroup',
  imports: [GroupPageComponent, LangKeyDirective, NicknameFieldComponent, TileComponent],
  providers: [GroupOrderCreateGroupService, OverlaySpinnerService],
  templateUrl: './group-order-create-group.component.html',
  styleUrl: './group-order-create-group.component.scss',
})
export class GroupOrderCreateGroupComponent extends TableCodeScreen implements OnInit {
  private readonly screen = inject(DestroyRef);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly sheets = inject(GroupSheets);
  protected readonly language = inject(CoreLanguageService);
  protected readonly service = inject(GroupOrderCreateGroupService);

  protected readonly groupNameInputFormControl = injectNicknameControl();
  protected readonly userNameInputFormControl = injectNicknameControl();
  /** "" while none is selected. */
  protected readonly proposal = signal('');
  private readonly isGroupNameValid = validityOf(this.groupNameInputFormControl);
  private readonly isUserNameValid = validityOf(this.userNameInputFormControl);
  /**
   * A selected proposal makes up for the empty name field. The nickname has to be valid in either
   * case.
   */
  protected readonly canContinue = computed(
    () => (!!this.proposal() || this.isGroupNameValid()) && this.isUserNameValid(),
  );
  private isCreating = false;

  protected readonly navigateBack = () => this.handOver('/orderModeSelector', { replaceUrl: true });

  constructor() {
    super();
    void prefillNickname(this.userNameInputFormControl);
    this.groupNameInputFormControl.valueChanges.pipe(takeUntilDestroyed()).subscribe((name) => {
      // `forgetTypedName` resets the field, which emits here too. Without this check, selecting a
      // proposal would clear it again at once.
      if (name) {
        this.proposal.set('');
      }
    });
  }

  override ngOnInit(): void {
    super.ngOnInit();
    if (this.tableQrCode()) {
      // The form works without proposals; a failure is reported when the guest submits.
      this.service.initial(this.tableQrCode()).catch(() => undefined);
    }
  }

  protected SelectToggleGroupName(name: string): void {
    // Set before the field is reset, because `forgetTypedName` acts only while a proposal is
    // selected. An empty `name` therefore clears the selection and leaves typed text alone.
    this.proposal.set(name);
    this.forgetTypedName();
  }

  /** While a proposal is selected, an empty field is no mistake. */
  protected forgetTypedName(): void {
    if (this.proposal()) {
      this.groupNameInputFormControl.reset();
    }
  }

  protected async CreateGroupAndNavigate(): Promise<void> {
    // The flag keeps a second tap from founding another group while the first request runs. It is
    // lowered only after a refusal, as success leaves the screen.
    if (this.isCreating || !this.canContinue()) {
      return;
    }
    this.isCreating = true;
    // With the proposal `Blue` selected, `Blue` is sent; with "" the typed name is.
    const groupName = this.proposal() || this.groupNameInputFormControl.value;
    const result = await this.overlay
      .during(this.service.createGroup(groupName, this.userNameInputFormControl.value))
      // The table service has logged why.
      .catch(() => CreateGroupResult.Fail);
    // A guest who left during the request must be neither taken to the guide nor shown a warning.
    if (this.screen.destroyed) {
      return;
    }
    if (result === CreateGroupResult.Okay) {
      await this.router.navigateByUrl('/groupOrderGuide', { replaceUrl: true });
    } else {
      // Lowered before the sheet is awaited, so the form can be sent again as soon as the guest is
      // back at it.
      this.isCreating = false;
      // The pair becomes the arguments: `TableFull` passes its texts and `/menuservice`,
      // `WrongUserName` its texts alone.
      await this.sheets.warn(...warnings[result]);
    }
  }

  protected joinGroup(): void {
    // Set before leaving, so that the flag is in place when the scanner opens.
    this.routerHelper.setRouteTargetDataByKey('isGroupOrder', true);
    this.handOver('/qrcodescanner');
  }
}
