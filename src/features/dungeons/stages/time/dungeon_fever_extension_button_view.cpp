#include "features/dungeons/stages/time/dungeon_fever_extension_button_view.h"

#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/advertisement_dialog.h"
#include "ui/confirmations/ask_for_price.h"

namespace dungeons {
namespace {

// Checked before the player pays or watches a video. Tells them why the fever can't be extended.
engine::Task<bool> CheckIsExtendable(std::shared_ptr<const DungeonFeverExtension> fever) {
  if (fever->IsExtendableCount() && fever->IsExtendableTime()) co_return true;
  co_await ui::Inform(
      app::Term(fever->IsExtendableCount() ? "Dungeon/FeverExtensionFailure" : "Dungeon/FeverExtensionMax"));
  co_return false;
}

}  // namespace

void DungeonFeverExtensionButtonView::Created() {
  RunOn(button->ObserveClick(), [this] { return ExtendForOrbs(); });
  RunOn(watchAdsButton->ObserveClick(), [this] { return ExtendForAdvertisement(); });
}

void DungeonFeverExtensionButtonView::SetFeverExtension(std::shared_ptr<DungeonFeverExtension> value) {
  extension = std::move(value);
  button->SetCurrencyType(uint32_t(app::Currency::RedOrb));
  watch = ObserveStartConditions().Subscribe([this](auto) { Refresh(); });
}

void DungeonFeverExtensionButtonView::Refresh() {
  button->SetPrice(extension->OrbsRequirement());
  button->Object().SetActive(extension->IsExtendableCount());
  emptyObject->SetActive(!extension->IsExtendableCount());

  const auto slot = extension->Advertisement();
  watchAdsButton->Object().SetActive(slot.IsValid());
  watchAdsButton->SetInteractable(slot.GetRemainingCount() != 0);
  watchAdsButton->SetPriceText(slot.ToCountString());
}

engine::Task<> DungeonFeverExtensionButtonView::ExtendForOrbs() {
  const auto fever = extension;
  if (!fever || !co_await CheckIsExtendable(fever)) co_return;
  const ui::PriceQuestion question{.body = app::Term("Dungeon/FeverExtensionConfirm", fever->ExtensionAddMinutes()),
                                   .payment = {app::Currency::RedOrb, fever->OrbsRequirement()}};
  if (co_await ui::AskForPrice(question)) co_await fever->ExtensionFever(false);
}

engine::Task<> DungeonFeverExtensionButtonView::ExtendForAdvertisement() {
  const auto fever = extension;
  if (!fever || !co_await CheckIsExtendable(fever)) co_return;
  const auto slot = fever->Advertisement();
  const bool isWatched = co_await ui::ConfirmAdvertisement(
      {.body = app::Term("Dungeon/FeverExtensionConfirm", fever->ExtensionAddMinutes()),
       .current = slot.GetCurrentCount(),
       .max = slot.GetMaxCount()});
  if (isWatched) co_await fever->ExtensionFever(true);
}

}  // namespace dungeons
