/*
 * Shows one stage by combining its master row with the parts its mode supplies. The constructor
 * fills in missing parts, and monsters are created on first use. Reward lists are rebuilt at each
 * call from the row, the monsters and the current boost, so a screen that gets a signal from
 * ObserveRewardsChanged has to call ReceiveBonusList again.
 */
#include "features/dungeons/stages/rules/dungeon_stage.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/rx/operators.h"
#include "engine/rx/sources.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/enumeration_texts.h"
#include "master/queries/boosts.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"

namespace dungeons {

using common::BonusFactory;
using common::ReceiveBonus;
using common::RewardFlagType;

// Replaces a null lock and empty checks, so that Lock(), IsClear() and WasWon() need no test by
// callers. The start and skip checks are left as given and may stay null.
DungeonStage::DungeonStage(const pmaster::Stage& row, Parts given) : row(row), parts(std::move(given)) {
  if (!parts.lock) parts.lock = std::make_shared<common::EmptyLock>();
  if (!parts.stageCleared) parts.stageCleared = MakeStageCleared(row);
  // Has to follow the line above, since it copies stageCleared after its own default is in place.
  if (!parts.wasWon) parts.wasWon = parts.stageCleared;
}

uint32_t DungeonStage::Id() const { return row.id(); }
const std::string& DungeonStage::Name() const { return master::Name(row); }

const std::string& DungeonStage::ViewName() const {
  return row.difficulty() == 0 ? Name() : master::Localize(master::GetDifficulty(row));
}

DungeonDifficultType DungeonStage::DifficultType() const {
  const uint32_t difficulty = row.difficulty();  // values above the known ones stay: they are harder, not unset
  return DungeonDifficultType{difficulty};
}
// Only Adventure counts as no battle; an unset type 0 is treated as a battle.
bool DungeonStage::IsBattle() const { return row.type() != uint32_t(StageType::Adventure); }
uint32_t DungeonStage::RecommendedBattlePower() const { return row.power(); }

uint32_t DungeonStage::CurrentBattlePower() {
  return character::ParameterFactory::CreateByTotal({.useCache = true})->Power();
}

std::optional<uint32_t> DungeonStage::EquipmentRecordStageId() const {
  return row.is_equipment_record() != 0 ? std::optional(row.id()) : std::nullopt;
}

// Creates the monsters at the first call and keeps them, so later calls return the same pointer,
// valid as long as the stage. Waiting until then also lets a subclass's CreateAppearanceMonsters
// run, which a call from the base constructor would not.
const DungeonStageAppearanceMonsters* DungeonStage::AppearanceMonsters() const {
  if (!parts.hasMonsters) return nullptr;
  if (!appearanceMonsters) appearanceMonsters = CreateAppearanceMonsters();
  return &*appearanceMonsters;
}

DungeonStageAppearanceMonsters DungeonStage::CreateAppearanceMonsters() const {
  return {master::WaveList(row), parts.bossMonsterId, parts.eventContent};
}

// The caller's flag sets the order, not IsClear(). With false the groups are event, first clear,
// clear, drop; with true they are event, clear, drop, first clear. Groups without rewards are left
// out.
std::vector<ReceiveBonus> DungeonStage::ReceiveBonusList(bool isClear) const {
  auto groups = CreateEventRewards();
  const auto append = [&groups](std::vector<ReceiveBonus> more) {
    std::ranges::move(more, std::back_inserter(groups));
  };
  if (!isClear) append(CreateFirstClearRewards());
  append(CreateRewards());
  if (isClear) append(CreateFirstClearRewards());
  return groups;
}

rx::Observable<rx::Unit> DungeonStage::ObserveRewardsChanged() const {
  const auto* monsters = AppearanceMonsters();
  // A stage without monsters still needs a first signal, so a single unit stands in for the
  // monsters' stream.
  const auto events = monsters ? monsters->ReloadObservable() : rx::Return(rx::Unit{});
  // Skip(1) drops the boost's first value, so that subscribing doesn't signal a second time for a
  // boost that hasn't changed.
  return events.Merge(parts.rewardBoost.CurrentBoostObservable().Skip(1).AsUnit());
}

std::vector<ReceiveBonus> DungeonStage::CreateRewards() const {
  constexpr auto kListType = BonusFactory::ListType::Hatena;
  const std::string name = app::Term("Dungeon/ClearReward");
  std::vector<ReceiveBonus> groups;
  // Checks the reward rows first, so that no empty group with only a heading is shown.
  if (!master::FindClearRewardList(row).empty()) {
    groups.push_back({name, Boosted(BonusFactory::CreateListByGroupID(row.clear_reward_group_id(), kListType)),
                      RewardFlagType::Clear});
  }
  // Drops come from the monsters' reward groups; a stage with hasMonsters false gets an empty list
  // and therefore no drop group.
  const auto* monsters = AppearanceMonsters();
  const auto drops = monsters ? BonusFactory::CreateListByGroupIDs(monsters->Rewards(), kListType) : common::Bonuses();
  if (!drops.empty()) groups.push_back({name, Boosted(drops), RewardFlagType::Drop});
  return groups;
}

std::vector<ReceiveBonus> DungeonStage::CreateFirstClearRewards() const {
  // Returning no group at all lets ReceiveBonusList append the result without a check.
  if (master::FindFirstClearRewardList(row).empty()) return {};
  const auto bonuses =
      BonusFactory::CreateListByGroupID(row.first_clear_reward_group_id(), BonusFactory::ListType::Hatena);
  return {{app::Term("Dungeon/FirstClearReward"), Boosted(bonuses), RewardFlagType::FirstClear}};
}

std::vector<ReceiveBonus> DungeonStage::CreateEventRewards() const {
  const auto* monsters = AppearanceMonsters();
  // Both a stage without monsters and monsters without a current event end in an empty optional,
  // and so in no event group.
  const auto event = monsters ? monsters->EventMonsters() : std::nullopt;
  if (!event) return {};
  const auto bonuses = BonusFactory::CreateListByGroupIDs(event->rewardGroupIds, BonusFactory::ListType::GroupBy);
  // The heading is left empty, unlike those of the clear and drop groups. The flag is Drop, as for
  // ordinary drops, so the last value is what sets this group apart.
  return {{"", Boosted(bonuses), RewardFlagType::Drop, true}};
}

common::Bonuses DungeonStage::Boosted(common::Bonuses bonuses) const {
  // The rate is read at each call rather than kept, so a list built after a boost starts or ends
  // has the right amounts. With type None the bonuses pass through unchanged.
  const auto rate =
      master::BoostMaster::GetBoostValueRate(app::StoredContext::Instance(), parts.rewardBoost.SourceMain());
  return rate.type == proto::BoostOpType::None ? bonuses : BonusFactory::BoostBonuses(std::move(bonuses), rate);
}

}  // namespace dungeons
