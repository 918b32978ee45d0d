#include "features/items/equipment/boosts/equipment_boost_dialogs.h"

#include "engine/ui/theme.h"
#include "features/items/equipment/boosts/equipment_boost_dialog_view.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/area.pb.h"
#include "pmaster/equipment.pb.h"
#include "schema/enumeration.h"
#include "ui/resident_view.h"

namespace items {
namespace {

// In the order of their first boosts.
template <class Key>
std::vector<EquipmentBoostList> GroupBoosts(const EquipmentBoostList& boosts, Key keyOf) {
  std::vector<EquipmentBoostList> groups;
  for (const EquipmentBoost& boost : boosts) {
    const auto found = std::ranges::find(groups, keyOf(boost), [&](const auto& group) { return keyOf(group.front()); });
    (found == groups.end() ? groups.emplace_back() : *found).push_back(boost);
  }
  return groups;
}

EquipmentBoostGroup CategoryGroup(EquipmentBoostList boosts) {
  const auto category =
      schema::Known<proto::EquipmentGroupCategory::Enum>(boosts.front().equipment->equipment_category());
  const auto label = EquipmentCategoryLabelSettings::Get(category);
  return {.label = label ? std::string(label->Name()) : "",
          .labelColor = label ? label->color : engine::ThemeColor("control"),
          .boosts = std::move(boosts)};
}

EquipmentBoostGroup LimitGroup(EquipmentBoostList boosts, uint32_t equipmentLimitLevel) {
  const uint32_t limit = boosts.front().limit;
  const auto area = master::Find<pmaster::Area>(boosts.front().areaId);
  for (EquipmentBoost& boost : boosts) boost.dateBoost.clear();
  return {.limitText =
              limit == 0 ? app::Term("Blacksmith/LimitLevelZero") : app::Term("Blacksmith/LimitExceededRarity", limit),
          .label = area ? master::MasterUtil::GetText(area->text_name()) : "",
          .labelColor = engine::ThemeColor("control"),
          .isNext = limit == equipmentLimitLevel + 1,
          .isGreyedOut = limit > equipmentLimitLevel,
          .boosts = std::move(boosts)};
}

std::shared_ptr<ui::BaseDialog> OpenBoostGroups(std::string title, bool isAtMax,
                                                std::vector<EquipmentBoostGroup> groups) {
  const auto setup = [title = std::move(title), isAtMax, groups = std::move(groups)](EquipmentBoostDialogView& view) {
    view.Setup(title, isAtMax, groups);
  };
  return ui::ClosableDialog<EquipmentBoostDialogView>::Builder(ui::ResidentView<EquipmentBoostDialogView>(), setup)
      .BuildOnWindow();
}

}  // namespace

std::shared_ptr<ui::BaseDialog> EquipmentBoostDialog::Open(const EquipmentBoostList& boosts) {
  EquipmentBoostList atMax = boosts;
  std::erase_if(atMax, [max = LimitExceededMax()](const EquipmentBoost& boost) { return boost.limit != max; });
  std::vector<EquipmentBoostGroup> groups;
  for (auto& group : GroupBoosts(atMax, [](const auto& boost) { return boost.equipment->equipment_category(); }))
    groups.push_back(CategoryGroup(std::move(group)));
  return OpenBoostGroups(app::Term("Dungeon/LabelBoostFunction"), true, std::move(groups));
}

std::shared_ptr<ui::BaseDialog> EquipmentBoostDetailDialog::Open(const EquipmentBoostList& boosts,
                                                                 uint32_t equipmentLimitLevel) {
  std::vector<EquipmentBoostGroup> groups;
  for (auto& group : GroupBoosts(boosts, [](const auto& boost) { return std::pair(boost.areaId, boost.limit); }))
    groups.push_back(LimitGroup(std::move(group), equipmentLimitLevel));
  return OpenBoostGroups(app::Term("Dungeon/LabelEventBoost"), false, std::move(groups));
}

}  // namespace items
