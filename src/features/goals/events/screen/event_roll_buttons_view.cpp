#include "features/goals/events/screen/event_roll_buttons_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "features/items/inventory/rules/master_item.h"

namespace goals {
namespace {

using app::Term;

std::string ReasonAgainstRoll(const RollRules& rules, const RollProgress& progress) {
  if (CanRoll(rules, progress)) return {};
  if (rules.maxRolls && progress.totalRolls >= *rules.maxRolls) return Term("Event/NoRollsLeft");
  const auto item = items::MasterItemRepository::Find(rules.itemId);
  const std::string missing = Term("Event/NotEnoughItems", rules.itemsPerRoll, item->name);
  return rules.freeRollsADay == 0 ? missing : missing + " " + Term("Event/FreeRollsReturn").ToString();
}

}  // namespace

void EventRollButtonsView::Show(const RollRules& rules, const RollProgress& progress) {
  if (std::exchange(itemId, rules.itemId) != rules.itemId) {
    const auto path = items::MasterItemRepository::Find(rules.itemId)->iconAssetPath;
    for (auto* icon : {&*itemIcon, &*multiItemIcon, &*ownedItemIcon}) icon->SetAssetPath(path);
  }
  const uint32_t freeRolls = FreeRollsLeft(rules, progress);
  freeRollsText->Object().SetActive(freeRolls > 0);
  freeRollsText->SetText(Term("Event/FreeRolls", freeRolls, rules.freeRollsADay));
  itemCost->SetActive(freeRolls == 0);
  itemCostText->SetText(app::ToCommaString(rules.itemsPerRoll));
  ownedItemsText->SetText(app::ToCommaString(progress.ownedItems));
  rollButton->SetInteractable(CanRoll(rules, progress));
  readyGlow->SetActive(CanRoll(rules, progress));

  multiRollCount = MultiRollCount(rules, progress);
  multiRollButton->Object().SetActive(multiRollCount >= 2);
  multiRollText->TextFormat(multiRollCount);
  multiItemCostText->SetText(app::ToCommaString(int64_t{multiRollCount} * rules.itemsPerRoll));

  const std::string reason = ReasonAgainstRoll(rules, progress);
  reasonText->Object().SetActive(!reason.empty());
  reasonText->SetText(reason);
}

rx::Observable<uint32_t> EventRollButtonsView::ObserveRoll() const {
  const auto single = rollButton->ObserveClick().Select([](auto) { return 1u; });
  return single.Merge(multiRollButton->ObserveClick().Select([this](auto) { return multiRollCount; }));
}

}  // namespace goals
