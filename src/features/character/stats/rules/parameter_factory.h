// The one entry for stats and power. docs/stats.md explains how they add up.
//
//   TotalFightingPower()
//   ParameterFactory::CreateByEquipment(piece).Parameter().Get(Parameter::Hp)

#pragma once

#include <memory>

#include "app/stored_data/stored_context.h"
#include "features/character/stats/rules/equipment_parameter.h"
#include "features/character/stats/rules/parameter_entity.h"
#include "features/character/stats/rules/passive_skills/equipment_passive_skills.h"

namespace pmaster {
class AchievementRank;
class AnimaPageLevel;
class EquipmentLiberation;
class Title;
}  // namespace pmaster
namespace proto {
class BattleClearParam;
class BattlePlayer;
class GuildFacilityList;
}  // namespace proto
namespace puser {
class Rune;
}

namespace character {

struct TotalOptions {
  const proto::GuildFacilityList* guildFacilities = nullptr;  // null: the latest list that the server sent
  bool useCache = false;                                      // the last total of the current deck, if there is one
  bool isJobDeckArena = false;                                // the deck that defends in the arena
};

struct ParameterFactory {
  using Stored = app::StoredContext;
  using Total = std::shared_ptr<const CompositeParameter>;

  // ---- the player. A job that the player lacks is an ArgumentOutOfRange

  // Never null: a missing deck is logged and gives an empty total with power 0.
  static Total CreateByTotal(const TotalOptions& options = {});
  static Total CreateByTotal(const Stored& stored, const TotalOptions& options = {});
  // One line of the current deck, even one without a main front weapon.
  static ParameterEntity CreateByDeckLine(size_t index, const proto::GuildFacilityList* guildFacilities = nullptr);
  // The job alone, with its learned passive skills.
  static ParameterEntity CreateByJob(uint32_t jobId);
  static ParameterEntity CreateBaseParameterByJob(uint32_t jobId, uint32_t level);

  // ---- another player's deck, as the server sent it

  static Total CreateByBattlePlayer(const proto::BattlePlayer& player);
  static ParameterEntity CreateByBattlePlayerDeckLine(const proto::BattlePlayer& player, size_t index);

  // ---- equipment

  // Without passive skills and runes.
  static ParameterSet CreateBaseParameterByEquipment(const puser::Equipment& equipment);
  static ParameterSet CreateBaseParameterByEquipment(const pmaster::EquipmentAwakening& awakening);
  // With them; the second as if the piece had that level.
  static ParameterEntity CreateByEquipment(const puser::Equipment& equipment,
                                           const Stored& stored = Stored::Instance());
  static ParameterEntity CreateByEquipment(const puser::Equipment& equipment, uint32_t level,
                                           const Stored& stored = Stored::Instance());
  static ParameterEntity CreateByEquipment(const puser::Equipment& equipment, const OwnedRunes& runes,
                                           const Stored& stored = Stored::Instance());
  // By the id of an owned piece; any other is an ArgumentOutOfRange.
  static ParameterEntity CreateByEquipment(uint64_t id, const Stored& stored = Stored::Instance());

  // ---- previews of what one source grants. They have no base values, so rates on base kinds come out as 0

  static ParameterEntity CreateByAchievementRank(const pmaster::AchievementRank& rank);
  static ParameterEntity CreateByAnimaPageLevel(const pmaster::AnimaPageLevel& level);
  static ParameterEntity CreateByTitle(const pmaster::Title& title);
  static ParameterEntity CreateByPassiveSkillId(uint32_t id);
  static ParameterEntity CreateByPassiveSkillIds(std::span<const uint32_t> ids);
  static ParameterEntity CreateByEquipmentLiberation(const pmaster::EquipmentLiberation& step);
  static ParameterEntity CreateByEquipmentLiberation(EquipmentSpan equipments,
                                                     const Stored& stored = Stored::Instance());
  static ParameterEntity CreateByAchievementEquipment(const Stored& stored);
  static ParameterEntity CreateByElixir(const Stored& stored);
  static ParameterEntity CreateByRune(const puser::Rune& rune);
  static ParameterEntity CreateByEquipmentSpecialEffectEnhanceGroup(const puser::Equipment& equipment,
                                                                    uint32_t jobLevel);
};

// The power of the player's current deck, worked out anew.
uint32_t TotalFightingPower();

// The current job's summary with the player's power, as result screens show it before and after.
proto::BattleClearParam ToBattleClearParam(const app::StoredContext& stored);

}  // namespace character
