// The dungeon of the guild contest. Its stages are open during the rounds, and most cost an item.

#pragma once

#include "features/dungeons/stages/rules/dungeon_area.h"

namespace guild {

class DungeonGvEStage : public dungeons::DungeonStage {
 public:
  DungeonGvEStage(const pmaster::Stage& row, Parts parts);

  const dungeons::DungeonBattleStartCost& BattleStartCost() const;
  bool IsRepeatable() const override { return !IsMulti(); }
  master::RowPtr<pmaster::Monster> Boss() const;  // or null
  std::vector<uint32_t> CharacterIds() const;     // of the guests shown on the stage's button
};

// Makes the area. Stages that the player can pay for come first.
dungeons::AreaPtr MakeGvEArea(const pmaster::Area& row, std::vector<dungeons::StagePtr> stages,
                              const dungeons::AreaAccess& access);
bool IsMultiArea(const dungeons::DungeonArea& area);  // whether it has a stage for parties

// Returns the times of the open contest's rounds. Without a contest the dungeon is always open.
dungeons::DungeonTimer GvEBattleTerms();

}  // namespace guild
