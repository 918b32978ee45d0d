// The hero dungeon. What the player selects is a difficulty, which stands for all of the area's stages that have it.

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
