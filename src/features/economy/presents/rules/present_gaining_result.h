// The result of receiving presents.

#pragma once

#include <span>

#include "features/economy/presents/rules/present.h"

namespace proto {
class PresentBoxReceiveList;
}

namespace economy {

struct PresentGainingResult {
  // Adds one reply. The gained presents are listed in the order of `sentIds`.
  void Add(const proto::PresentBoxReceiveList& reply, std::span<const uint64_t> sentIds);

  bool HasLeftovers() const;  // presents that found no room
  // Names the full storages and the items at their limit; empty without leftovers.
  std::string ReceiveErrorMessage() const;

  std::vector<common::BonusSource> gainedPresents;
  std::vector<PresentId> errorPresents;  // gone, or being received already
  bool isBagFull = false, isCharacterFull = false, isAccessoryFull = false;
  std::vector<uint32_t> cappedItemIds;
};

}  // namespace economy
