// Requests the assets of a battle while the player is still in the menu, and keeps them in their caches.

#pragma once

#include <memory>
#include <optional>

#include "features/battle/entry/preload/preload_progress.h"
#include "features/battle/entry/rules/entry_data.h"

namespace battle {

struct PreloadOptions {
  bool withNpc = false;  // those of the stage, and these:
  std::vector<uint32_t> npcIds = {};
  uint32_t npcLevel = 0;  // 0: that of the player's job
  bool withPlayer = true;
};

// Loads that have been requested, and the handles that keep what they load.
struct Preloads {
  std::vector<engine::Task<>> steps;
  std::vector<std::shared_ptr<const void>> held;
};

class StagePreloader {
 public:
  // Replaces the earlier stage; the player's characters are requested only once. A missing record is logged, and the
  // entry goes on without the rest.
  void Preload(const EntryStage& stage, const PreloadOptions& options);
  const PreloadProgress& Progress() const { return progress; }

 private:
  Preloads stageLoads;
  std::optional<Preloads> playerLoads;
  PreloadProgress progress;
};

}  // namespace battle
