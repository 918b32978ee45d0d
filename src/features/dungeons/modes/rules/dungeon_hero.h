// The hero dungeon. The player selects a difficulty, whose stages in the area are fought as one run.

#pragma once

#include "features/dungeons/stages/rules/dungeon_stage.h"

namespace dungeons {

class DungeonHeroStage : public DungeonStage {
 public:
  // `first` is the first stage of its difficulty.
  DungeonHeroStage(const pmaster::Stage& first, Parts parts);

  const master::List<pmaster::Stage>& StageMasterList() const { return rows; }
  std::optional<uint32_t> EquipmentRecordStageId() const override;

 private:
  DungeonStageAppearanceMonsters CreateAppearanceMonsters() const override;
  std::vector<common::ReceiveBonus> CreateRewards() const override;
  std::vector<common::ReceiveBonus> CreateFirstClearRewards() const override;

  master::List<pmaster::Stage> rows;
  std::optional<DungeonEventContent> eventContent;
};

}  // namespace dungeons
