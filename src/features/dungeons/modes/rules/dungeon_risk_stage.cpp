/*
 * Describes a risk dungeon's stage at the current risk of its area. One constructor finds the
 * RiskDungeon row for that risk and hands it to the other, and the power, waves and clear rewards
 * are then taken from it. The row is chosen at construction, so a changed risk needs a new object.
 */
#include "features/dungeons/modes/rules/dungeon_risk_stage.h"

#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/dungeons/risk/rules/dungeon_risk_util.h"
#include "features/items/inventory/rules/actions/item_actions.h"
#include "master/look_up.h"
#include "master/queries/dungeons.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

using common::BonusFactory;
using common::RewardFlagType;

namespace {

// There is no fallback to a neighbouring risk: for area 4 at risk 7 there must be a row with just
// these two values, or the stage can't be created. The stage's id serves only the error text.
const pmaster::RiskDungeon& RowOf(const pmaster::Stage& stage, uint32_t risk) {
  const auto row = master::RiskDungeonMaster::FindRiskDungeonByRisk(stage.area_id(), risk);
  if (row) return *row;
  throw engine::InvalidOperation(
      engine::Format("Not find risk dungeon. stageId:{0}, areaId:{1}, risk:{2}", stage.id(), stage.area_id(), risk));
}

}  // namespace

// The risk is asked for by area, not by stage, so stages of one area made at the same risk share a
// row.
DungeonRiskStage::DungeonRiskStage(const pmaster::Stage& row, Parts parts)
    : DungeonRiskStage(row, RowOf(row, static_cast<uint32_t>(items::RiskReduceItemUtil::GetCurrentRisk(row.area_id()))),
                       std::move(parts)) {}

DungeonRiskStage::DungeonRiskStage(const pmaster::Stage& row, const pmaster::RiskDungeon& risk, Parts parts)
    : DungeonStage(row, std::move(parts)), risk(risk) {}

uint32_t DungeonRiskStage::Risk() const { return risk.risk(); }
uint32_t DungeonRiskStage::RecommendedBattlePower() const { return risk.power(); }

uint32_t DungeonRiskStage::FixedStageSequenceId() const { return risk.stage_sequence_id(); }

DungeonStageAppearanceMonsters DungeonRiskStage::CreateAppearanceMonsters() const {
  master::List<pmaster::Wave> waves;
  for (const auto* sequence : master::AllWith<&pmaster::StageSequence::id>(risk.stage_sequence_id())) {
    // A step of the sequence may have no wave, which is written as 0.
    if (sequence->wave_id() == 0) continue;
    // One wave id can cover several rows, and repeats are kept: a sequence of 5, 0, 5 adds the
    // rows of wave 5 twice.
    std::ranges::copy(master::AllWith<&pmaster::Wave::id>(sequence->wave_id()), std::back_inserter(waves));
  }
  return {waves, 0, {}};
}

std::vector<common::ReceiveBonus> DungeonRiskStage::CreateRewards() const {
  constexpr auto kListType = BonusFactory::ListType::Hatena;
  const std::string name = app::Term("Dungeon/ClearReward");
  std::vector<common::ReceiveBonus> groups;
  const auto add = [&](const common::Bonuses& bonuses, RewardFlagType type) {
    // Empty lists are left out, so that no title stands above nothing.
    if (!bonuses.empty()) groups.push_back({name, bonuses, type});
  };
  add(BonusFactory::CreateListByGroupID(risk.clear_reward_group_id(), kListType), RewardFlagType::Clear);
  // The drops come from the monsters in this risk's waves, so they depend on the risk as the clear
  // rewards do.
  add(BonusFactory::CreateListByGroupIDs(AppearanceMonsters()->Rewards(), kListType), RewardFlagType::Drop);
  return groups;
}

}  // namespace dungeons
