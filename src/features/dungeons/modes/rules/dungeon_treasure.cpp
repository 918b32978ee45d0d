/*
 * Builds the treasure dungeon's stages, tries and area text on top of the general dungeon classes.
 * DungeonTreasureStageRecord::Of reads the player's best result anew on each call, and its rank
 * alone decides whether a stage counts as cleared. That answer feeds the stage, its skip check and
 * the challenge rights, so they agree without sharing a cached value.
 */
#include "features/dungeons/modes/rules/dungeon_treasure.h"

#include <cctype>

#include "app/stored_data/stored_context.h"
#include "engine/text/format.h"
#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_contents.pb.h"
#include "schema/enumeration.h"

namespace dungeons {

namespace {

std::string FeverTimes() {
  const auto text = [](int number, const char* end) {
    return master::MasterUtil::GetConstantValue<std::string>(engine::Format("treasure_fv_time_{0}_{1}", number, end));
  };
  std::string times;
  for (int number = 1; number <= 3; ++number) {
    if (number > 1) times += "\n";
    times += text(number, "start") + " ～ " + text(number, "end");
  }
  return times;
}

}  // namespace

DungeonTreasureStageRecord DungeonTreasureStageRecord::Of(uint32_t stageId) {
  const auto record = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredContentsTreasure>(), stageId);
  // A stage without a record gets the defaults, rank None and counts of 0, which IsClear reports
  // as not cleared.
  if (!record) return {};
  return {schema::Known<proto::BattleClearRank::Enum>(record->max_rank()), record->max_treasure_dodo(),
          record->max_treasure_additional_dodo()};
}

std::string DungeonTreasureStageRecord::RankRecordToString() const {
  if (!IsClear()) return "---";
  std::string name = proto::BattleClearRank::Enum_Name(rank);
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return name;
}

std::string DungeonTreasureStageRecord::DodoRecordToString() const {
  return IsClear() ? engine::Format("{0:#,#}", dodo) : "---";
}

std::string DungeonTreasureStageRecord::AdditionalDodoRecordToString() const {
  return IsClear() ? engine::Format("{0:#,#}", additionalDodo) : "---";
}

DungeonTreasureChallengeRights::DungeonTreasureChallengeRights(const app::StoredContext& stored,
                                                               const pmaster::Contents& contents,
                                                               const pmaster::Stage& stage)
    : DungeonChallengeRights(stored, contents, stage) {
  advertisementType = proto::AdvertisingType::DungeonTreasure;
}

bool DungeonTreasureChallengeRights::SkipIsEnabled() const { return master::StageSkipMaster::FindByStageId(StageId()); }

bool DungeonTreasureChallengeRights::SkipAwaitsClear() const {
  return SkipIsEnabled() && !DungeonTreasureStageRecord::Of(StageId()).IsClear();
}

std::string DungeonTreasureArea::Description() const {
  // The text from the base class is itself a format string: its {0} is replaced by the three fever
  // lines.
  return engine::Format(DungeonArea::Description(), FeverTimes());
}

StagePtr MakeTreasureStage(const pmaster::Stage& row, DungeonStage::Parts parts) {
  // The id is copied, so the check doesn't depend on row later. It must be set before the next
  // line hands it to the skip check, and both before parts is moved.
  parts.stageCleared = [stageId = row.id()] { return DungeonTreasureStageRecord::Of(stageId).IsClear(); };
  parts.skipCheck = std::make_shared<DungeonSkipCheck>(parts.stageCleared, parts.battleStartCheck);
  return std::make_shared<DungeonStage>(row, std::move(parts));
}

}  // namespace dungeons
