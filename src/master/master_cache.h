// The most frequent look-ups by key; the functions in queries/ use them. A missing row is null, and a missing list is
// empty. Lists have the order of their table.

#pragma once

#include "master/master_data.h"

namespace pmaster {
class Achievement;
class AchievementEquipment;
class AncientTowerExConfig;
class AnimaPageLevel;
class Area;
class Boost;
class ContentsAncientTowerEx;
class Elixir;
class EnhancementBonus;
class EnhancementRank;
class EquipmentAwakening;
class EquipmentPassiveSkill;
class EquipmentRarity;
class EquipmentSpecialEffectArea;
class EquipmentSpecialEffectEnhanceGroup;
class Event;
class ExchangeGroup;
class GlobalMenuCampaignIcon;
class GuildFacilityLv;
class JobLvGroup;
class JobParameter;
class JobSkill;
class JobSkillLv;
class Reward;
class RewardConfig;
class RewardGroup;
class Rune;
class RunePassiveSkill;
class RuneRarity;
class ShopItem;
class ShopPayment;
class ShopSpecialSale;
class SkillModule;
class SpecialEffectRaceBonus;
class Stage;
class StageSequence;
class Wave;
class WaveMonster;
class WeaponSkillLv;
}  // namespace pmaster
namespace proto {
enum BoostSourceMain_Enum : int;
}  // namespace proto

namespace master {

struct MasterCache {
  // ---- Rewards. Id 0 means no reward; any other missing id is logged.
  static Rows<pmaster::RewardGroup> GetRewardGroups(uint32_t id);
  static Rows<pmaster::Reward> GetRewards(uint32_t id);
  static RowPtr<pmaster::RewardConfig> GetRewardConfig(uint32_t rewardGroupId);

  // ---- Equipment.
  static RowPtr<pmaster::EquipmentRarity> GetEquipmentRarity(uint32_t id, uint32_t rarity);
  static RowPtr<pmaster::EnhancementRank> GetEnhancementRank(uint32_t category, uint32_t rank);
  static RowPtr<pmaster::EnhancementBonus> GetEnhancementBonus(uint32_t enhancement);
  static RowPtr<pmaster::EquipmentAwakening> GetEquipmentAwakening(uint32_t id, uint32_t level);
  static RowPtr<pmaster::EquipmentPassiveSkill> GetEquipmentPassiveSkill(uint32_t id, uint32_t rarity,
                                                                         uint32_t limitbreak);
  static Rows<pmaster::EquipmentPassiveSkill> GetEquipmentPassiveSkills(uint32_t id);
  static RowPtr<pmaster::EquipmentSpecialEffectEnhanceGroup> GetEquipmentSpecialEffectEnhanceGroup(uint32_t id,
                                                                                                   uint32_t level);
  static Rows<pmaster::EquipmentSpecialEffectArea> GetEquipmentSpecialEffectAreaByAreaId(uint32_t areaId);
  static Rows<pmaster::EquipmentSpecialEffectArea> GetEquipmentSpecialEffectAreaByEquipmentId(uint32_t equipmentId);
  static RowPtr<pmaster::SpecialEffectRaceBonus> GetSpecialEffectRaceBonus(uint32_t specialEffectRace,
                                                                           uint32_t equipmentCount);
  static RowPtr<pmaster::WeaponSkillLv> GetEquipmentIdAndLv(uint32_t id, uint32_t skillLevel);

  // ---- Items and runes. A missing rune or rarity throws ArgumentError.
  static Rows<pmaster::Elixir> GetElixirs(uint32_t id);
  static RowPtr<pmaster::Rune> GetRune(uint32_t id);
  static RowPtr<pmaster::RuneRarity> GetRuneRarity(uint32_t rarity);
  // `level` must be one at which the skills change, not one in between.
  static RowPtr<pmaster::RunePassiveSkill> GetRunePassiveSkill(uint32_t id, uint32_t level);

  // ---- Jobs and skills.
  static Rows<pmaster::JobParameter> GetJobParameters(uint32_t id);
  static Rows<pmaster::JobLvGroup> GetJobLvGroups(uint32_t id);
  static Rows<pmaster::JobSkill> GetJobSkills(uint32_t job);
  static RowPtr<pmaster::JobSkillLv> GetJobSkillLv(uint32_t id, uint32_t level);
  static uint32_t GetJobSkillMaxLevel(uint32_t id);
  static Rows<pmaster::SkillModule> GetSkillModules(uint32_t activeSkillId);
  static uint32_t GetTargetParam(uint32_t id);  // the parameter's op_type; 0 if it has none

  // ---- Achievements.
  static Rows<pmaster::Achievement> GetAchievements();
  static RowPtr<pmaster::AchievementEquipment> GetAchievementEquipment(uint32_t id, uint32_t seq);
  static Rows<pmaster::AnimaPageLevel> GetAnimaPageLevels(uint32_t id);

  // ---- Contents and stages.
  static RowPtr<pmaster::ContentsAncientTowerEx> GetContentsAncientTowerExByContentsId(uint32_t contentsId);
  static Rows<pmaster::AncientTowerExConfig> GetAncientTowerExConfigByContentsId(uint32_t contentsId);
  static RowPtr<pmaster::AncientTowerExConfig> GetAncientTowerExConfig(uint32_t contentsId, uint32_t stageId);
  static Rows<pmaster::Area> GetAreaByContentsId(uint32_t contentsId);
  static Rows<pmaster::Stage> GetStageByAreaId(uint32_t areaId);
  static Rows<pmaster::Stage> GetStageByPreviousStageId(uint32_t previousStageId);  // 0 returns the first stages
  static Rows<pmaster::StageSequence> GetStageSequenceByStageId(uint32_t stageId);
  static RowPtr<pmaster::Wave> GetWave(uint32_t id, uint32_t subId);
  static Rows<pmaster::WaveMonster> GetWaveMonsterList(uint32_t waveId, uint32_t subId);  // sorted by seq_id

  // ---- Events, guild and boosts.
  static Rows<pmaster::Event> GetEventByEventGroupId(uint32_t eventGroupId);
  static Rows<pmaster::Event> GetEventByContentsId(uint32_t contentsId);
  static RowPtr<pmaster::GuildFacilityLv> GetGuildFacilityLv(uint32_t id, uint32_t level);
  static Rows<pmaster::Boost> GetBoostBySourceMain(proto::BoostSourceMain_Enum sourceMain);
  static Rows<pmaster::GlobalMenuCampaignIcon> GetCampaignIcons(uint32_t contentTypeId);

  // ---- Shops.
  static Rows<pmaster::ShopItem> GetShopItemByShopId(uint32_t shopId);
  static Rows<pmaster::ShopPayment> GetShopPayment(uint32_t shopItemId);
  static Rows<pmaster::ShopSpecialSale> GetShopSpecialSaleByShopItemId(uint32_t shopItemId);
  static Rows<pmaster::ExchangeGroup> GetExchangeGroup(uint32_t id);

  // Creates the indexes for the first screens. Runs on a worker thread, so that no frame waits for them.
  static void Build(const MasterData& data);
};

}  // namespace master
