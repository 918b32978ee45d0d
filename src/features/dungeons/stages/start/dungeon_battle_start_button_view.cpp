#include "features/dungeons/stages/start/dungeon_battle_start_button_view.h"

#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/dungeons/stages/start/dungeon_purchases.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "pmaster/contents.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace dungeons {

void DungeonBattleStartButtonView::Created() {
  subscriptions << ObserveStartConditions().Subscribe([this](auto) { Refresh(); });
  subscriptions << activeButton->ObserveClick().Subscribe([this](auto) {
    if (check && check->IsFreePossible()) onClickStart.OnNext({});
  });
  RunOn(watchAdsButton->ObserveClick(), [this] {
    return check ? DungeonChargeChallengeRights::StartAdSequence(check->ChallengeRights()) : engine::Finished();
  });
  RunOn(inactiveButton->ObserveClick(), [this] { return OfferPartyMenu(); });
  RunOn(chargeButton->ObserveClick(), [this] { return Charge(); });
}

void DungeonBattleStartButtonView::SetBattleStartCheck(StartCheckPtr value) {
  check = std::move(value);
  Refresh();
}

void DungeonBattleStartButtonView::SetButtonTextObservable(const rx::Observable<app::LocalizedFormatString>& texts) {
  hasOwnLabel = false;
  label = texts.Subscribe([this](const auto& text) { buttonText->SetText(text); });
}

void DungeonBattleStartButtonView::SetBeginsRun(bool value) {
  beginsRun = value;
  Refresh();
}

void DungeonBattleStartButtonView::Refresh() {
  if (!check) return;
  const auto result = check->GetStartCheckResult();
  const bool canStart = result == DungeonStartCheckResult::Success;
  const std::string condition = check->GetConditionText();

  activeButtonObj->SetActive(canStart);
  remainCountText->Object().SetActive(!check->ChallengeRights()->IsEndless());
  inactiveButton->Object().SetActive(IsImpossible(result));
  (canStart ? remainCountText : IsImpossible(result) ? reasonText : chargeCountText)->SetText(condition);
  if (hasOwnLabel) {
    buttonText->SetText(canStart && DungeonParty::IsInRoom() ? app::Term("Dungeon/GoToLobby")
                        : beginsRun                          ? app::Term("Dungeon/AroundBattleStart")
                                                             : app::Term("Dungeon/BattleStart"));
  }
  ShowCharge(result);
}

void DungeonBattleStartButtonView::ShowCharge(DungeonStartCheckResult result) {
  const auto& rights = *check->ChallengeRights();
  const bool isPurchasable = result == DungeonStartCheckResult::FreeChallengeRightsLackFailure;
  chargeButtonObj->SetActive(isPurchasable);
  if (const auto cost = isPurchasable ? rights.PurchaseCost() : nullptr) {
    chargeButton->SetPrice(cost->cost());
    if (rights.PurchaseCostType() == app::Currency::Item)
      chargeButton->SetCurrencyItemType(cost->item_id());
    else
      chargeButton->SetCurrencyType(cost->payment_type());
  }

  const auto slot = rights.Advertisement();
  watchAdsButton->Object().SetActive(slot.IsValid());
  watchAdsButton->SetInteractable(CanAdCharge(result) && slot.GetRemainingCount() != 0);
  watchAdsButton->SetPriceText(slot.ToCountString());
}

engine::Task<> DungeonBattleStartButtonView::Charge() {
  if (!check || !check->IsPurchasable()) co_return;
  if (const auto skipped = co_await DungeonChargeChallengeRights::StartSequence(check->ChallengeRights()))
    onSkiped.OnNext(*skipped);
}

engine::Task<> DungeonBattleStartButtonView::OfferPartyMenu() {
  using enum DungeonStartCheckResult;
  const auto result = check ? check->GetStartCheckResult() : Success;
  if (result != InPartyFailure && result != AutoMatchingFailure) co_return;
  if (co_await ui::Confirm(app::Term("Dungeon/PartyManagementConfirm"), app::Term("Party/PartyManagement")))
    partyMenu.Open();
}

}  // namespace dungeons
