// Constants of the player's room, which the data calls "Roriz".

#pragma once

#include <cstdint>

#include "scene/args/field_args.h"

namespace home {

struct RorizConstants {
  using ViewMode = scene::FieldNormalArgs::View;

  static constexpr uint32_t BGResourceID = 310000002;
  static constexpr uint32_t RoomId = 1;  // each player has one room
  static constexpr uint32_t TutorialDoneStep = 7;
};

// Lists show rewards in this order.
enum class RewardReceiveState { CanReceive = 1, NotReceive, Received };

constexpr RewardReceiveState ReceiveStateOf(uint32_t progress, uint32_t target, bool isReceived) {
  if (progress < target) return RewardReceiveState::NotReceive;
  return isReceived ? RewardReceiveState::Received : RewardReceiveState::CanReceive;
}

}  // namespace home
