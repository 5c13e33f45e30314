/*
 * Shows the confirmation for a new group and offers two ways on. The invite button goes straight
 * to the share page, while the continue button first opens a sheet that puts the same choice once
 * more, so a guest can still turn to inviting friends before seeing the menu. The group name comes
 * through the provided service, which reads it from the in-house order each time the template is
 * checked, so this component holds no state of its own.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import {
  AnnounceData,
  AnnounceDialogComponent,
  DialogButton,
} from '../../dialogs/generic/announce-dialog.component';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { ResultFrameComponent } from '../../webshop/result/result-frame.component';
import { SentenceComponent } from '../parts/sentence.component';
import { GroupOrderGuideService } from './group-order-guide.service';

/**
 * The buttons are told apart by place: the first label must stay the one for ordering and the
 * second the one for inviting, because askBeforeOrdering branches on FirstButton and SecondButton
 * and never sees the labels.
 */
const inviteQuestion: AnnounceData = {
  title: 'phGroupOrder_InviteFriends_Dialog_Title',
  content: 'phGroupOrder_InviteFriends_Dialog_SubText',
  firstBtnLabel: 'phGroupOrder_InviteFriends_Dialog_OrderBtn',
  secondBtnLabel: 'phGroupOrder_InviteFriends_Dialog_InviteBtn',
  isSecondSafe: true,
};

/** Confirms the new group, and leads on to inviting friends or to the menu. */
@Component({
  selector: 'groupOrderGuide',
  imports: [LangKeyDirective, ResultFrameComponent, SentenceComponent],
  providers: [GroupOrderGuideService],
  template: `
    <qd-resultframe heading="phGroupOrder_GroupCreated_Header" mark="check">
      <p>
        <qd-sentence
          key="phGroupOrder_GroupCreated_Info"
          [names]="{ groupName: service.groupName }"
        />
      </p>
      <p class="soft" langkey="phGroupOrder_GroupCreated_State_Info"></p>
      <p class="soft" langkey="phGroupOrder_GroupCreated_Invite_Friends_Info"></p>
      <div class="actions">
        <button
          type="button"
          class="qd-button"
          langkey="phGroupOrder_GroupCreated_Invite_Btn"
          (click)="invite()"
        ></button>
        <button
          type="button"
          class="qd-button second"
          langkey="phGroupOrder_Continue_Btn"
          (click)="askBeforeOrdering()"
        ></button>
      </div>
    </qd-resultframe>
  `,
  styles: `
    .soft {
      color: var(--app-ink-soft);
    }
    .actions {
      display: grid;
      gap: var(--space-2);
      width: 100%;
      margin-top: var(--space-2);
      animation: step-arrives var(--motion-settle);
    }
  `,
})
export class GroupOrderGuideComponent {
  private readonly router = inject(Router);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  protected readonly service = inject(GroupOrderGuideService);

  protected invite(): void {
    void this.router.navigateByUrl('/groupOrderShare');
  }

  protected async askBeforeOrdering(): Promise<void> {
    const options = { panelClass: SheetHeight.medium, data: inviteQuestion };
    const answer = await this.bottomSheet.ask(AnnounceDialogComponent, options);
    // An answer that is neither button matches no branch, so the guest stays on this page.
    if (answer === DialogButton.FirstButton) {
      await this.router.navigateByUrl('/menugroup');
    } else if (answer === DialogButton.SecondButton) {
      this.invite();
    }
  }
}
