// The dungeon of the guild contest. Its stages open with the rounds, and most take an item.

#pragma once

#include "features/dungeons/stages/rules/dungeon_area.h"

namespace guild {

class DungeonGvEStage : public dungeons::DungeonStage {
 public:
  DungeonGvEStage(const pmaster::Stage& row, Parts parts);

  const dungeons::DungeonBattleStartCost& BattleStartCost() const;
  bool IsRepeatable() const override { return !IsMulti(); }
  master::RowPtr<pmaster::Monster> Boss() const;  // or null
  std::vector<uint32_t> CharacterIds() const;     // whose pictures show the stage's guests
};

// Stages for which the player has an item come first.
dungeons::AreaPtr MakeGvEArea(const pmaster::Area& row, std::vector<dungeons::StagePtr> stages,
                              const dungeons::AreaAccess& access);
bool IsMultiArea(const dungeons::DungeonArea& area);  // has a stage for parties

// The rounds of the open contest; without one the dungeon is open all the time.
dungeons::DungeonTimer GvEBattleTerms();

}  // namespace guild
