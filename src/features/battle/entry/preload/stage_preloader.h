// Loads the assets of a battle while the player is in the menu, and keeps them cached.

#pragma once

#include <memory>
#include <optional>

#include "features/battle/entry/preload/preload_progress.h"
#include "features/battle/entry/rules/entry_data.h"

namespace battle {

struct PreloadOptions {
  bool withNpc = false;  // also the NPCs of the stage, and the following:
  std::vector<uint32_t> npcIds = {};
  uint32_t npcLevel = 0;  // 0: the level of the player's job
  bool withPlayer = true;
};

// Requested loads, and the handles that keep their results cached.
struct Preloads {
  std::vector<engine::Task<>> steps;
  std::vector<std::shared_ptr<const void>> held;
};

class StagePreloader {
 public:
  // Replaces the assets of the earlier stage, but not those of the player's characters. A missing record is logged, and
  // the rest is loaded.
  void Preload(const EntryStage& stage, const PreloadOptions& options);
  const PreloadProgress& Progress() const { return progress; }

 private:
  Preloads stageLoads;
  std::optional<Preloads> playerLoads;
  PreloadProgress progress;
};

}  // namespace battle
