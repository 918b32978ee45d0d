/*
 * Shows how many rewards the player can still take in an area, sells more when none are left, and
 * remembers for each area whether its scenes are skipped. ShowArea hands the area's rights to the
 * view, which then redraws itself with the start conditions.
 */
#include "features/dungeons/modes/dungeon_hero_root_behaviour.h"

#include "app/stored_data/stored_context.h"
#include "engine/ui/theme.h"
#include "features/dungeons/stages/rules/dungeon_prefs.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "net/api/battle_api.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/ask_for_price.h"

namespace dungeons {

using app::Term;

void DungeonHeroRewardAcquireRightsView::Created() {
  RunOn(chargeButton->ObserveClick(), [this] { return ChargeRewardAcquireRights(); });
}

void DungeonHeroRewardAcquireRightsView::SetRewardAcquireRights(const DungeonHeroRewardAcquireRights& value) {
  // Stored before subscribing, because Refresh reads the rights without a test.
  rights = value;
  // Replaces the subscription for the area shown before.
  watch = ObserveStartConditions().Subscribe([this](auto) { Refresh(); });
}

void DungeonHeroRewardAcquireRightsView::Refresh() {
  rewardGetRightsText->SetText(rights->CountText());
  rewardGetRightsText->SetColor(engine::ThemeColor(rights->CanAcquireRewards() ? "text" : "bad"));
  // More can be bought only when no reward is left to take.
  chargeButton->SetInteractable(!rights->CanAcquireRewards());
}

engine::Task<> DungeonHeroRewardAcquireRightsView::ChargeRewardAcquireRights() {
  if (!rights) co_return;
  // Asked before the price, so that a player who has used up the purchases is told so and not
  // offered one.
  if (!rights->CanChargeable()) co_return co_await ui::Inform(Term("Dungeon/ChargeRewardAcquireRightsEmptyError"));
  const ui::PriceQuestion question{.body = Term("Dungeon/ChargeRewardAcquireRightsConfirm",
                                                rights->MaxPurchasableCount(), rights->CurrentPurchasableCount()),
                                   .payment = {app::Currency::RedOrb, rights->ChargeCost()},
                                   .positiveText = Term("Dungeon/Charge")};
  // The server is called only after the player agrees.
  if (co_await ui::AskForPrice(question)) co_await net::DungeonApi::ChargeRewardAcquireRights(rights->AreaId());
}

void DungeonHeroRootBehaviour::Created() {
  subscriptions << skipToggleButton->ObserveOn().Subscribe([this](bool skips) {
    // Only a real change is saved: when ShowArea sets the toggle to the stored value, the
    // comparison finds nothing to write.
    if (arg && skips != DungeonAdvSkipUtil::IsHeroAdvSkip(arg->viewAreaId))
      DungeonAdvSkipUtil::SaveHeroAdvSkip(arg->viewAreaId, skips);
  });
}

void DungeonHeroRootBehaviour::ShowArea(const AreaPtr& area) {
  rewardRightsView->SetRewardAcquireRights({app::StoredContext::Instance(), area->Id()});
  skipToggleButton->SetOn(DungeonAdvSkipUtil::IsHeroAdvSkip(area->Id()));
}

}  // namespace dungeons
