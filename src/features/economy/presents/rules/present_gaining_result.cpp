#include "features/economy/presents/rules/present_gaining_result.h"

#include <algorithm>

#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/item.pb.h"
#include "proto/reward.pb.h"

namespace economy {
namespace {

bool IsCappedItem(const puser::PresentBox& present) {
  if (common::ToBonusType(present.target_type()) != common::BonusType::Item) return false;
  const auto item = master::Find<pmaster::Item>(present.target_id());
  return item && item->max_possession_quantity() != 0;
}

}  // namespace

void PresentGainingResult::Add(const proto::PresentBoxReceiveList& reply, std::span<const uint64_t> sentIds) {
  for (const uint64_t id : sentIds) {
    const auto found = reply.list().find(id);
    if (found == reply.list().end()) continue;
    const proto::RewardInfo& reward = found->second;
    gainedPresents.push_back({.type = common::ToBonusType(reward.target_type()),
                              .id = reward.target_id(),
                              .quantity = reward.quantity(),
                              .rarity = reward.equipment_rarity(),
                              .equipmentEnhancement = reward.enhancement(),
                              .isProtection = reward.is_protected() != 0});
  }
  for (const auto& present : reply.err_inventory_list().list()) {
    if (!IsCappedItem(present))
      isBagFull = true;
    else if (std::ranges::count(cappedItemIds, present.target_id()) == 0)
      cappedItemIds.push_back(present.target_id());
  }
  isCharacterFull |= !reply.err_character_list().list().empty();
  isAccessoryFull |= !reply.err_accessory_list().list().empty();
}

bool PresentGainingResult::HasLeftovers() const {
  return isBagFull || isCharacterFull || isAccessoryFull || !cappedItemIds.empty();
}

std::string PresentGainingResult::ReceiveErrorMessage() const {
  if (!HasLeftovers()) return {};
  std::string lines;
  const auto add = [&lines](const std::string& line) { lines += (lines.empty() ? "" : "\n") + line; };
  if (isBagFull) add(app::Term("PresentBox/ReceiveErrorReasonBag"));
  if (isCharacterFull) add(app::Term("PresentBox/ReceiveErrorReasonChara"));
  if (isAccessoryFull) add(app::Term("PresentBox/ReceiveErrorReasonEquipment"));
  for (const uint32_t id : cappedItemIds)
    add(master::MasterUtil::GetText(master::Find<pmaster::Item>(id)->text_name()));
  return app::Term("PresentBox/ReceiveError", lines);
}

}  // namespace economy
