#include "features/items/blacksmith/list/quick_choice_view.h"

#include "app/text/localized_format_string.h"
#include "features/items/blacksmith/rules/possession_model.h"
#include "puser/equipment.pb.h"

namespace items {
namespace {

// Rarer pieces are only chosen one by one.
constexpr uint32_t kHighestQuickRarity = proto::Rarity::Sr;

}  // namespace

void QuickChoiceButton::SetName(const std::string& name) {
  Object().SetName(name);
  label->SetText(name);
}

void QuickChoiceView::Created() {
  for (uint32_t rarity = kItems; rarity <= kHighestQuickRarity; ++rarity) {
    QuickChoiceButton& button = buttons->GetOrCreate(rarity);
    button.SetName(rarity == kItems ? app::Term("Blacksmith/QuickItems")
                                    : app::Term(engine::Format("RarityShort{0}", rarity)));
    subscriptions << button.ObserveClick().Subscribe([this, rarity](auto) { clicks.OnNext(rarity); });
  }
}

void QuickChoiceView::Show(const PossessionModel& model) {
  const auto chosen = model.ChosenEquipments();
  buttons->GetOrCreate(kItems).SetOn(model.ItemSelection().GetTotalQuantity() > 0);
  for (uint32_t rarity = proto::Rarity::N; rarity <= kHighestQuickRarity; ++rarity) {
    const auto isOfRarity = [rarity](const auto& piece) { return piece->User().rarity() == rarity; };
    buttons->GetOrCreate(rarity).SetOn(std::ranges::any_of(chosen, isOfRarity));
  }
}

}  // namespace items
