/*
 * Answers look-ups by key on the master tables. Most functions name the key fields as template
 * arguments and read an index of the current MasterData, which creates it at first use and keeps
 * it. Two derived structures give what such an index can't: monsters sorted within a wave, and
 * events joined to contents through their groups. Build creates some indexes ahead of use, on
 * tables that may not be in the repository yet, and rejects duplicate ids in some of them.
 */
#include "master/master_cache.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "pmaster/achievement.pb.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/anima.pb.h"
#include "pmaster/area.pb.h"
#include "pmaster/condition.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/reward.pb.h"
#include "pmaster/rune.pb.h"
#include "pmaster/shop.pb.h"
#include "pmaster/skill.pb.h"
#include "pmaster/stage.pb.h"
#include "pmaster/system.pb.h"
#include "proto/enum_battle.pb.h"

namespace master {
namespace {

using namespace pmaster;

// Passes the list through unchanged, so a missing id costs a log entry and not an exception.
template <class Row>
Rows<Row> Logged(Rows<Row> rows, const char* notFound, uint32_t id) {
  if (rows.empty() && id != 0) engine::LogError(engine::Format(notFound, id));
  return rows;
}

// Turns a missing row into an exception, so that GetRune and GetRuneRarity never return null.
// Unlike in Logged, key 0 gets no exemption.
template <class Row>
RowPtr<Row> Required(RowPtr<Row> row, const char* notFound, uint32_t key) {
  if (!row) throw engine::ArgumentError(engine::Format(notFound, key), "id");
  return row;
}

// Sorts the monsters of each wave by seq_id.
struct WaveMonsters : Index {
  // Takes only the key function from IndexBy, not its index. GetWaveMonsterList must build its key
  // from the same parts in the same order.
  explicit WaveMonsters(const MasterData& data)
      : Index(Sorted(data), IndexBy<&WaveMonster::wave_id, &WaveMonster::sub_id>.keyOf) {}
  // Sorts the whole table, not each wave, as an index keeps the order of its input among rows with
  // equal keys. Rows with (wave, seq) of (1, 2), (2, 1), (1, 1) become (2, 1), (1, 1), (1, 2), so
  // wave 1 lists seq 1 before 2.
  static std::vector<const void*> Sorted(const MasterData& data) {
    const auto rows = SortedBy<&WaveMonster::seq_id>(data.Get<WaveMonster>());
    return {rows.begin(), rows.end()};
  }
};

// Finds events by content: an event runs in every content of its contents group.
struct EventsByContent {
  // Goes through the events in table order, so each content's list keeps that order. If event 7
  // has group 3, and group 3 has rows for contents 10 and 11, event 7 is added to both lists. A
  // content that a group names twice gets the event twice.
  explicit EventsByContent(const MasterData& data) {
    // Creates another index while this object is under construction, which works because the lock
    // in MasterData is recursive. It must come from `data`, as the repository may still hold other
    // tables.
    const auto& groups = data.IndexBy(IndexBy<&EventContentsGroup::id>);
    for (const auto* event : data.Get<Event>())
      for (const auto* group : Typed<EventContentsGroup>(groups.Find(event->event_contents_group_id())))
        events[group->contents_id()].push_back(event);
  }
  std::unordered_map<uint32_t, List<Event>> events;
};

}  // namespace

// ---- Rewards.

Rows<RewardGroup> MasterCache::GetRewardGroups(uint32_t id) {
  return Logged(AllWith<&RewardGroup::id>(id), "Reward group not found. id={0}.", id);
}
Rows<Reward> MasterCache::GetRewards(uint32_t id) {
  return Logged(AllWith<&Reward::id>(id), "Reward not found. id={0}.", id);
}
RowPtr<RewardConfig> MasterCache::GetRewardConfig(uint32_t rewardGroupId) {
  return rewardGroupId == 0 ? nullptr : FirstWith<&RewardConfig::reward_group_id>(rewardGroupId);
}

// ---- Equipment.

RowPtr<EquipmentRarity> MasterCache::GetEquipmentRarity(uint32_t id, uint32_t rarity) {
  // The values must come in the order of the fields. Both are uint32_t, so swapped arguments would
  // compile and search for the wrong key. The same holds for the other look-ups with several keys.
  return OnlyWith<&EquipmentRarity::equipment_id, &EquipmentRarity::rarity>(id, rarity);
}
RowPtr<EnhancementRank> MasterCache::GetEnhancementRank(uint32_t category, uint32_t rank) {
  return OnlyWith<&EnhancementRank::equipment_category, &EnhancementRank::rank>(category, rank);
}
RowPtr<EnhancementBonus> MasterCache::GetEnhancementBonus(uint32_t enhancement) {
  return OnlyWith<&EnhancementBonus::enhancement_value>(enhancement);
}
RowPtr<EquipmentAwakening> MasterCache::GetEquipmentAwakening(uint32_t id, uint32_t level) {
  return OnlyWith<&EquipmentAwakening::id, &EquipmentAwakening::lv>(id, level);
}
RowPtr<EquipmentPassiveSkill> MasterCache::GetEquipmentPassiveSkill(uint32_t id, uint32_t rarity, uint32_t limitbreak) {
  using Row = EquipmentPassiveSkill;
  // All three values must match exactly; there is no fallback to a lower limit break.
  return OnlyWith<&Row::equipment_id, &Row::rarity, &Row::limit_break>(id, rarity, limitbreak);
}
Rows<EquipmentPassiveSkill> MasterCache::GetEquipmentPassiveSkills(uint32_t id) {
  return AllWith<&EquipmentPassiveSkill::equipment_id>(id);
}
RowPtr<EquipmentSpecialEffectEnhanceGroup> MasterCache::GetEquipmentSpecialEffectEnhanceGroup(uint32_t id,
                                                                                              uint32_t level) {
  using Row = EquipmentSpecialEffectEnhanceGroup;
  return OnlyWith<&Row::equipment_id, &Row::lv>(id, level);
}
Rows<EquipmentSpecialEffectArea> MasterCache::GetEquipmentSpecialEffectAreaByAreaId(uint32_t areaId) {
  return AllWith<&EquipmentSpecialEffectArea::area_id>(areaId);
}
Rows<EquipmentSpecialEffectArea> MasterCache::GetEquipmentSpecialEffectAreaByEquipmentId(uint32_t equipmentId) {
  return AllWith<&EquipmentSpecialEffectArea::equipment_id>(equipmentId);
}
RowPtr<SpecialEffectRaceBonus> MasterCache::GetSpecialEffectRaceBonus(uint32_t specialEffectRace,
                                                                      uint32_t equipmentCount) {
  using Row = SpecialEffectRaceBonus;
  // The count must match exactly. If a race has rows for the counts 2 and 4 only, a count of 3
  // gives null.
  return OnlyWith<&Row::special_effect_race, &Row::equipment_count>(specialEffectRace, equipmentCount);
}
RowPtr<WeaponSkillLv> MasterCache::GetEquipmentIdAndLv(uint32_t id, uint32_t skillLevel) {
  return OnlyWith<&WeaponSkillLv::equipment_id, &WeaponSkillLv::lv>(id, skillLevel);
}

// ---- Items and runes.

Rows<Elixir> MasterCache::GetElixirs(uint32_t id) { return AllWith<&Elixir::id>(id); }
RowPtr<Rune> MasterCache::GetRune(uint32_t id) {
  return Required(FirstWith<&Rune::id>(id), "Rune master is not found. id:{0}.", id);
}
RowPtr<RuneRarity> MasterCache::GetRuneRarity(uint32_t rarity) {
  return Required(FirstWith<&RuneRarity::rarity>(rarity), "Rune rarity master is not found. rarity:{0}.", rarity);
}
RowPtr<RunePassiveSkill> MasterCache::GetRunePassiveSkill(uint32_t id, uint32_t level) {
  // Compares with min_lv for equality, not as a lower bound: with rows for 1 and 5, level 3 gives
  // null.
  return OnlyWith<&RunePassiveSkill::rune_id, &RunePassiveSkill::min_lv>(id, level);
}

// ---- Jobs and skills.

Rows<JobParameter> MasterCache::GetJobParameters(uint32_t id) { return AllWith<&JobParameter::job_id>(id); }
Rows<JobLvGroup> MasterCache::GetJobLvGroups(uint32_t id) { return AllWith<&JobLvGroup::id>(id); }
Rows<JobSkill> MasterCache::GetJobSkills(uint32_t job) { return AllWith<&JobSkill::job_id>(job); }
RowPtr<JobSkillLv> MasterCache::GetJobSkillLv(uint32_t id, uint32_t level) {
  return OnlyWith<&JobSkillLv::job_skill_id, &JobSkillLv::lv>(id, level);
}
uint32_t MasterCache::GetJobSkillMaxLevel(uint32_t id) {
  // Takes the highest lv and not the number of rows, so gaps don't matter: levels 1, 2 and 5 give
  // 5. An unknown skill gives 0.
  return Largest<&JobSkillLv::lv>(AllWith<&JobSkillLv::job_skill_id>(id));
}
Rows<SkillModule> MasterCache::GetSkillModules(uint32_t activeSkillId) {
  return AllWith<&SkillModule::active_skill_id>(activeSkillId);
}
uint32_t MasterCache::GetTargetParam(uint32_t id) {
  const auto param = OnlyWith<&TargetParam::id>(id);
  // A missing row and an op_type of 0 look the same to the caller.
  return param ? param->op_type() : 0;
}

// ---- Achievements.

Rows<Achievement> MasterCache::GetAchievements() { return MasterRepository::Get<Achievement>(); }
RowPtr<AchievementEquipment> MasterCache::GetAchievementEquipment(uint32_t id, uint32_t seq) {
  return OnlyWith<&AchievementEquipment::id, &AchievementEquipment::seq>(id, seq);
}
Rows<AnimaPageLevel> MasterCache::GetAnimaPageLevels(uint32_t id) {
  return AllWith<&AnimaPageLevel::anima_page_id>(id);
}

// ---- Contents and stages.

RowPtr<ContentsAncientTowerEx> MasterCache::GetContentsAncientTowerExByContentsId(uint32_t contentsId) {
  return OnlyWith<&ContentsAncientTowerEx::contents_id>(contentsId);
}
Rows<AncientTowerExConfig> MasterCache::GetAncientTowerExConfigByContentsId(uint32_t contentsId) {
  return AllWith<&AncientTowerExConfig::contents_id>(contentsId);
}
RowPtr<AncientTowerExConfig> MasterCache::GetAncientTowerExConfig(uint32_t contentsId, uint32_t stageId) {
  return OnlyWith<&AncientTowerExConfig::contents_id, &AncientTowerExConfig::stage_id>(contentsId, stageId);
}
Rows<Area> MasterCache::GetAreaByContentsId(uint32_t contentsId) { return AllWith<&Area::contents_id>(contentsId); }
Rows<Stage> MasterCache::GetStageByAreaId(uint32_t areaId) { return AllWith<&Stage::area_id>(areaId); }
Rows<Stage> MasterCache::GetStageByPreviousStageId(uint32_t previousStageId) {
  return AllWith<&Stage::previous_stage_id>(previousStageId);
}
Rows<StageSequence> MasterCache::GetStageSequenceByStageId(uint32_t stageId) {
  return AllWith<&StageSequence::stage_id>(stageId);
}
RowPtr<Wave> MasterCache::GetWave(uint32_t id, uint32_t subId) {
  return FirstWith<&Wave::id, &Wave::sub_id>(id, subId);
}
Rows<WaveMonster> MasterCache::GetWaveMonsterList(uint32_t waveId, uint32_t subId) {
  // AllWith would return the order of the table, so this reads the sorted index instead.
  return Typed<WaveMonster>(MasterRepository::Derived<WaveMonsters>().Find(IndexKey(waveId, subId)));
}

// ---- Events, guild and boosts.

Rows<Event> MasterCache::GetEventByEventGroupId(uint32_t eventGroupId) {
  return AllWith<&Event::event_group_id>(eventGroupId);
}
Rows<Event> MasterCache::GetEventByContentsId(uint32_t contentsId) {
  // The result is a view of the vector inside the derived object, which lives as long as the
  // tables. A content without events has no entry in the map, hence the check for `end`.
  const auto& events = MasterRepository::Derived<EventsByContent>().events;
  const auto found = events.find(contentsId);
  return found == events.end() ? Rows<Event>() : found->second;
}
RowPtr<GuildFacilityLv> MasterCache::GetGuildFacilityLv(uint32_t id, uint32_t level) {
  return OnlyWith<&GuildFacilityLv::guild_facility_id, &GuildFacilityLv::lv>(id, level);
}
Rows<Boost> MasterCache::GetBoostBySourceMain(proto::BoostSourceMain_Enum sourceMain) {
  return AllWith<&Boost::source_main>(sourceMain);
}
Rows<GlobalMenuCampaignIcon> MasterCache::GetCampaignIcons(uint32_t contentTypeId) {
  return AllWith<&GlobalMenuCampaignIcon::function_unlock_id>(contentTypeId);
}

// ---- Shops.

Rows<ShopItem> MasterCache::GetShopItemByShopId(uint32_t shopId) { return AllWith<&ShopItem::shop_id>(shopId); }
Rows<ShopPayment> MasterCache::GetShopPayment(uint32_t shopItemId) {
  return AllWith<&ShopPayment::shop_item_id>(shopItemId);
}
Rows<ShopSpecialSale> MasterCache::GetShopSpecialSaleByShopItemId(uint32_t shopItemId) {
  return AllWith<&ShopSpecialSale::shop_item_id>(shopItemId);
}
Rows<ExchangeGroup> MasterCache::GetExchangeGroup(uint32_t id) { return AllWith<&ExchangeGroup::id>(id); }
// Needs tables that all have rows, as MasterData::Get throws for an empty one; Validated checks
// this first. A duplicate id among the target parameters, items or achievements throws as well,
// and the tables are then rejected as a whole.
void MasterCache::Build(const MasterData& data) {
  // Several rows may share these ids, as their look-ups return lists, so uniqueness isn't
  // required.
  data.IndexBy(IndexBy<&RewardGroup::id>);
  data.IndexBy(IndexBy<&Reward::id>);
  data.IndexBy(IndexBy<&TargetParam::id>).RequireUnique();
  data.IndexBy(IndexBy<&Item::id>).RequireUnique();
  data.IndexBy(IndexBy<&Achievement::id>).RequireUnique();
  // Duplicate texts are tolerated. The index is already stored when RequireUnique throws, so
  // look-ups still work after the warning.
  try {
    data.IndexBy(IndexBy<&TextLang::id>).RequireUnique();
  } catch (const engine::ArgumentError& problem) {
    engine::LogWarning(std::string(problem.what()) + " The first one is shown.");
  }
}

}  // namespace master
