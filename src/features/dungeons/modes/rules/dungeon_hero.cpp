/*
 * Presents the stages of one difficulty in an area as a single stage. The constructor collects
 * their rows, and the monsters, rewards and first clear rewards are then gathered over all of
 * them. The base is built from the first stage alone, so what isn't overridden describes that one.
 */
#include "features/dungeons/modes/rules/dungeon_hero.h"

#include "features/common/rewards/rules/bonus_factory.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

using common::BonusFactory;
using common::ReceiveBonus;
using common::RewardFlagType;

namespace {

constexpr auto kListType = BonusFactory::ListType::Hatena;

// One untitled reward block for each stage with such a reward.
std::vector<ReceiveBonus> BlocksOf(const master::List<pmaster::Stage>& rows,
                                   uint32_t (pmaster::Stage::*groupId)() const, RewardFlagType type) {
  std::vector<ReceiveBonus> blocks;
  for (const auto* row : rows) {
    // A group id of 0 means no such reward, and adds no block: stages with the ids 11, 0 and 12
    // give two blocks, in that order.
    if (const uint32_t id = (row->*groupId)())
      blocks.push_back({"", BonusFactory::CreateListByGroupID(id, kListType), type});
  }
  return blocks;
}

}  // namespace

// The base gets a copy of parts, not a move, because eventContent is still read from it
// afterwards.
DungeonHeroStage::DungeonHeroStage(const pmaster::Stage& first, Parts parts)
    : DungeonStage(first, parts),
      rows(master::StageMaster::FindAllInPeriodByAreaId(first.area_id())),
      eventContent(parts.eventContent) {
  // The query goes by area, so it also returns the stages of the other difficulties.
  std::erase_if(rows, [&first](const auto* row) { return row->difficulty() != first.difficulty(); });
}

std::optional<uint32_t> DungeonHeroStage::EquipmentRecordStageId() const {
  const bool hasRecords = std::ranges::any_of(rows, [](const auto* row) { return row->is_equipment_record() == 1; });
  // The last stage's id stands for the whole run, even if the flag is on an earlier row. back() is
  // valid here, since a match means that rows isn't empty.
  return hasRecords ? std::optional(rows.back()->id()) : std::nullopt;
}

DungeonStageAppearanceMonsters DungeonHeroStage::CreateAppearanceMonsters() const {
  master::List<pmaster::Wave> waves;
  for (const auto* row : rows) std::ranges::copy(master::WaveList(*row), std::back_inserter(waves));
  return {waves, 0, eventContent};
}

std::vector<ReceiveBonus> DungeonHeroStage::CreateRewards() const {
  auto blocks = BlocksOf(rows, &pmaster::Stage::clear_reward_group_id, RewardFlagType::Clear);
  // Drops are pooled over the run into one block, whereas clear rewards keep a block for each
  // stage.
  const auto drops = BonusFactory::CreateListByGroupIDs(AppearanceMonsters()->Rewards(), kListType);
  if (!drops.empty()) blocks.push_back({"", drops, RewardFlagType::Drop});
  return blocks;
}

std::vector<ReceiveBonus> DungeonHeroStage::CreateFirstClearRewards() const {
  return BlocksOf(rows, &pmaster::Stage::first_clear_reward_group_id, RewardFlagType::FirstClear);
}

}  // namespace dungeons
