#include "features/guild/warehouse/rules/present_choice.h"

#include <algorithm>

namespace guild {

PresentChoice::PresentChoice(const proto::GuildMemberList& reply, const Limits& limits) : limits(limits) {
  for (const auto& member : reply.members()) {
    auto& receiver = receivers.emplace_back(PresentReceiver{member});
    for (const auto& entry : reply.weekly_guild_warehouse_history())
      if (entry.reward_player_id() == member.player_summary().player_id()) receiver.receivedItems.push_back(entry);
  }
  std::ranges::stable_sort(receivers, std::greater(), [](const auto& each) { return each.member.weekly_point(); });
}

uint32_t PresentChoice::MaxQuantity() const {
  return std::max(std::min(limits.stock / std::max(Count(), 1u), limits.quantity), 1u);
}

uint32_t PresentChoice::Count() const {
  return static_cast<uint32_t>(std::ranges::count(receivers, true, &PresentReceiver::isSelected));
}

std::vector<uint64_t> PresentChoice::SelectedPlayers() const {
  std::vector<uint64_t> players;
  for (const auto& each : receivers)
    if (each.isSelected) players.push_back(each.member.player_summary().player_id());
  return players;
}

const char* PresentChoice::ObjectionTo(const PresentReceiver& receiver) const {
  const uint64_t count = Count() + 1;
  if (receiver.member.present_count() >= limits.perMember) return "Guild/HandOutMemberHasEnough";
  if (count > limits.presents) return "Guild/HandOutNoPresentsLeft";
  return count * quantity > limits.stock ? "Guild/HandOutTooFewItems" : nullptr;
}

const char* PresentChoice::Toggle(size_t index) {
  auto& receiver = receivers.at(index);
  const char* const objection = receiver.isSelected ? nullptr : ObjectionTo(receiver);
  if (!objection) receiver.isSelected = !receiver.isSelected;
  return objection;
}

void PresentChoice::SelectAll() {
  for (auto& each : receivers) each.isSelected = each.isSelected || !ObjectionTo(each);
}

void PresentChoice::Clear() {
  for (auto& each : receivers) each.isSelected = false;
}

}  // namespace guild
