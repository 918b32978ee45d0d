// The treasure dungeon: one area whose stages pay coins, and more of them during a fever. The server keeps the player's
// best results, and a stage that has one can be skipped.

#pragma once

#include "features/dungeons/stages/rules/dungeon_area.h"
#include "proto/enum_battle.pb.h"

namespace dungeons {

struct DungeonTreasureStageRecord {
  static DungeonTreasureStageRecord Of(uint32_t stageId);  // reads the current record

  bool IsClear() const { return rank != proto::BattleClearRank::None; }

  // The record's texts are dashes before the first clear.
  std::string RankRecordToString() const;  // "SSS"
  std::string DodoRecordToString() const;
  std::string AdditionalDodoRecordToString() const;

  proto::BattleClearRank::Enum rank = proto::BattleClearRank::None;
  uint64_t dodo = 0, additionalDodo = 0;
};

class DungeonTreasureChallengeRights : public DungeonChallengeRights {
 public:
  DungeonTreasureChallengeRights(const app::StoredContext& stored, const pmaster::Contents& contents,
                                 const pmaster::Stage& stage);
  bool SkipIsEnabled() const override;
  bool SkipAwaitsClear() const override;
};

class DungeonTreasureArea : public DungeonArea {
 public:
  using DungeonArea::DungeonArea;
  std::string Description() const override;  // includes the hours of the fevers
};

StagePtr MakeTreasureStage(const pmaster::Stage& row, DungeonStage::Parts parts);

}  // namespace dungeons
