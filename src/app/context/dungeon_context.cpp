#include "app/context/dungeon_context.h"

namespace app {

std::optional<uint32_t> DungeonContext::TryGetTowerLastEntryStage(uint32_t area) const {
  const auto found = towerLastEntryStage.find(area);
  return found == towerLastEntryStage.end() ? std::nullopt : std::optional(found->second);
}

std::optional<uint32_t> DungeonContext::TryGetStageIdForSearchParty() {
  openPartyMenuDialog.OnNext({});
  const uint32_t stage = std::exchange(stageIdForSearchParty, 0);
  return stage == 0 ? std::nullopt : std::optional(stage);
}

}  // namespace app
