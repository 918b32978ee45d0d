/*
 * Shows one boss group as a button of the list. SetBossGroup fills in what depends on the group
 * alone and subscribes to the start conditions, on whose changes Refresh redoes the lock, the
 * badge and the price.
 */
#include "features/guild/dungeon/dungeon_guild_boss_group_button_view.h"

#include "app/text/number_text.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "features/guild/dungeon/dungeon_guild_reset_dialog.h"
#include "ui/alerts/alert_dialog.h"

namespace guild {

void DungeonGuildBossGroupButtonView::Created() {
  // Reads the group at the time of the click, so one subscription serves whichever group is set
  // later.
  subscriptions << lockView->LockObservable().Subscribe(
      [this](auto) { common::ShowLockCondition(group->GetName(), group->Lock()->GetConditionText()); });
}

void DungeonGuildBossGroupButtonView::SetBossGroup(const BossGroupPtr& value) {
  using Status = DungeonGuildBossGroupStatus;
  group = value;
  const auto& stage = group->ViewDungeonStage();
  difficultyText->SetText(stage->ViewName());
  iconView->SetDifficultType(stage->DifficultType());
  // A cleared group passes null here and gets the clear icon instead.
  progress->SetBossGroup(group->GetBossGroupStatus() == Status::Cleared ? nullptr : group);
  clearIcon->SetActive(group->GetBossGroupStatus() == Status::Cleared);
  failedIcon->SetActive(group->GetBossGroupStatus() == Status::Failed);
  // Comes after the group is set, because Refresh dereferences it.
  ticks = dungeons::ObserveStartConditions().Subscribe([this](auto) { Refresh(); });
}

// The lock depends on the player's job level, and the price on boosts.
void DungeonGuildBossGroupButtonView::Refresh() {
  const bool isOpen = group->Lock()->IsUnlocked();
  lockView->SetLock(isOpen ? nullptr : group->Lock());
  button->SetInteractable(isOpen);
  badgeObj->SetActive(group->IsShowBadge());
  resetCostText->SetText(ResetPriceText(group->ResetPrice()));
}

rx::Observable<BossGroupPtr> DungeonGuildBossGroupButtonView::OnTapButton() const {
  // Emits the group held at the time of the click, not at subscription.
  return button->ObserveClick().Select([this](auto) { return group; });
}

}  // namespace guild
