/*
 * Turns the master row of a facility level into lines for display. EffectsOf looks the row up
 * once, walks kEffects and calls the value function of each entry for that facility. The function
 * returns a raw number with a flag for its unit, and EffectsOf does the formatting, so the
 * functions stay free of text. They draw on the row's own columns, on the passive skills that it
 * names, or on the mission tables.
 */
#include "features/guild/castle/rules/facility_effects.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/values/rounding.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/missions.h"
#include "master/queries/skills.h"
#include "pmaster/guild.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"

namespace guild {
namespace {

using pmaster::GuildFacilityLv;
using Target = proto::TargetParam;

// A relative amount is a fraction, since EffectsOf multiplies it by 100: 0.05 is shown as 5
// percent.
struct Value {
  double amount;
  bool isRelative = false;
};

// Counts the missions whose level the citadel has reached. With missions of levels 1, 3 and 5, a
// citadel of level 3 gives 2.
template <class Missions>
Value CountOffered(const Missions& missions, const GuildFacilityLv& citadel) {
  return {static_cast<double>(
      std::ranges::count_if(missions, [&](const auto* mission) { return mission->lv() <= citadel.lv(); }))};
}

// Returns the sum of the level's passive skills for one stat, as a number or a percentage.
Value SumOfSkills(const GuildFacilityLv& level, Target::Enum target) {
  // This unit stands only if no skill matches, so that a zero still gets a form that suits the
  // stat.
  Value sum{0, !master::IsDisplayAtIntegerNumber(target)};
  bool isFirst = true;
  for (const uint32_t id : {level.passive_skill_id_1(), level.passive_skill_id_2(), level.passive_skill_id_3()}) {
    const auto skill = master::Find<pmaster::PassiveSkill>(id);
    if (!skill) continue;
    // A skill for AllStatus counts towards whichever stat is asked for.
    if (const uint32_t param = skill->target_param();
        param != static_cast<uint32_t>(target) && param != Target::AllStatus)
      continue;
    // The first matching skill decides the unit of the whole sum. The values are added
    // unconverted, so the matching skills of a level have to share one unit.
    if (std::exchange(isFirst, false)) sum.isRelative = master::IsDisplayAtPercentNumber(*skill);
    sum.amount += skill->op_value();
  }
  return sum;
}

// Binds the stat at compile time, because the plain function pointer in kEffects can't carry a
// captured one.
template <Target::Enum target>
Value Skills(const GuildFacilityLv& level) {
  return SumOfSkills(level, target);
}

// The order of the entries is the order of the results. A facility can have several entries, and
// one without an entry gets an empty list.
constexpr struct {
  Facility facility;
  const char* name;
  Value (*value)(const GuildFacilityLv& level);
} kEffects[] = {
    {proto::GuildFacilityType::Obelisk, "Guild/EffectLevelCap", [](const auto& level) { return Value(level.lv()); }},
    {proto::GuildFacilityType::Obelisk, "Guild/EffectMembers",
     [](const auto& level) {
       // The row holds only the places added to the constant base: 5 on a base of 20 gives 25.
       return Value(level.member_num() + master::MasterUtil::GetConstantValue<uint32_t>("guild_default_member_num"));
     }},
    {proto::GuildFacilityType::Citadel, "Guild/EffectPersonalMissions",
     [](const auto& level) { return CountOffered(master::MissionMaster::FindAllGuildPersonalMission(), level); }},
    {proto::GuildFacilityType::Citadel, "Guild/EffectSharedMissions",
     [](const auto& level) { return CountOffered(master::MissionMaster::FindAllGuildSharedMission(), level); }},
    {proto::GuildFacilityType::Wall, "Guild/EffectTowerSweep",
     [](const auto& level) { return Value(level.ancient_tower_sweep_boost(), true); }},
    {proto::GuildFacilityType::Market, "Guild/EffectAnimaDrop", Skills<Target::AnimaDropUp>},
    {proto::GuildFacilityType::Dormitory, "Guild/EffectHp", Skills<Target::Hp>},
    {proto::GuildFacilityType::Dormitory, "Guild/EffectPotions", Skills<Target::PotionRateBoost>},
    {proto::GuildFacilityType::Blacksmith, "Guild/EffectDefence", Skills<Target::PhyDef>},
    {proto::GuildFacilityType::TrainingCenter, "Guild/EffectTrainingTime",
     [](const auto& level) { return Value(level.blue_skill_point_time()); }},
    {proto::GuildFacilityType::TrainingCenter, "Guild/EffectTrainingMax",
     [](const auto& level) { return Value(level.blue_skill_point_max()); }},
    {proto::GuildFacilityType::MagicAcademy, "Guild/EffectAttack", Skills<Target::PhyAtk>},
    {proto::GuildFacilityType::Watchtower, "Guild/EffectAccuracy", Skills<Target::Accuracy>},
    {proto::GuildFacilityType::Watchtower, "Guild/EffectDodge", Skills<Target::Dodge>},
    {proto::GuildFacilityType::Temple, "Guild/EffectHeal", Skills<Target::Heal>},
    {proto::GuildFacilityType::Temple, "Guild/EffectAgility", Skills<Target::Agility>},
    {proto::GuildFacilityType::GuildHall, "Guild/EffectExperience", Skills<Target::ExpUp>},
    {proto::GuildFacilityType::GuildHall, "Guild/EffectDodo", Skills<Target::DodoUp>},
};

}  // namespace

std::vector<FacilityEffect> EffectsOf(Facility facility, uint32_t level) {
  const auto row = master::MasterCache::GetGuildFacilityLv(facility, level);
  std::vector<FacilityEffect> effects;
  for (const auto& effect : kEffects) {
    // Without a master row for the level, the result is empty.
    if (!row || effect.facility != facility) continue;
    const auto [amount, isRelative] = effect.value(*row);
    // A relative 0.125 becomes "12.5", and a plain 1200 becomes "1,200". The plus and percent
    // signs come later, from Text().
    effects.push_back({effect.name,
                       isRelative ? engine::Format("{0:0.###}", static_cast<float>(amount * 100))
                                  : engine::Format("{0:#,0}", engine::TruncateTo<int64_t>(amount)),
                       isRelative});
  }
  return effects;
}

}  // namespace guild
