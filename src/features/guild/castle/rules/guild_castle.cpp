/*
 * Derives levels, builds, costs and training from the facility list and member stored in
 * GuildCastle and from the guild detail that GuildContext holds at the time of the call. Remaining
 * times are worked out from AppDateTime::Now() on each call, so answers can change between two
 * replies without a setter being called. SetFacilityList has to come first, as a facility without
 * an entry counts as not open. RemainingBuildSeconds is the basis for the level, the progress and
 * the checks for running builds.
 */
#include "features/guild/castle/rules/guild_castle.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/context/guild_context.h"
#include "engine/checked.h"
#include "engine/values/rounding.h"
#include "features/guild/members/rules/guild_rights.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "pmaster/guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"

namespace guild {

using app::AppDateTime;
using Type = proto::GuildFacilityType;

namespace {

engine::CheckedShared<const proto::GuildDetail> OwnGuild() { return app::GuildContext::Instance().GuildDetail(); }

}  // namespace

bool IsEnoughMaterial(const pmisc::Guild& guild, const pmaster::GuildFacilityLv& level) {
  return guild.wood() >= level.wood_quantity() && guild.stone() >= level.stone_quantity() &&
         guild.iron() >= level.iron_quantity() && guild.crystal() >= level.crystal_quantity();
}

uint32_t LevelCap(Facility facility, uint32_t guildLevel, uint32_t obeliskLevel) {
  return facility == Type::Obelisk ? guildLevel : obeliskLevel;
}

// With 300 seconds per point and a maximum of 10, 750 seconds are 2.5 periods: 2 points and a
// progress of 0.5. From 3000 seconds on, the result stays at 10 points and 1. A negative time
// counts as 0.
Training TrainingAfter(double seconds, const pmaster::GuildFacilityLv& level) {
  // Keeps the division below from dividing by zero.
  if (level.blue_skill_point_time() == 0 || level.blue_skill_point_max() == 0) return {};
  const double periods = std::max(0.0, seconds / level.blue_skill_point_time());
  // Comes before the cast, so that a very long time can't overflow the integer.
  if (periods >= level.blue_skill_point_max()) return {level.blue_skill_point_max(), 1};
  const auto points = static_cast<uint32_t>(periods);
  return {points, static_cast<float>(periods - points)};
}

// ---- the castle

void GuildCastle::SetFacilityList(const proto::GuildFacilityList& list) {
  // A facility missing from the new list counts as closed again. Pointers from GetFacilityState
  // don't survive this call.
  facilities.clear();
  for (const auto& facility : list.facilities()) facilities[facility.master_id()] = facility;
  member = list.member();
}

const pmisc::Guild& GuildCastle::Guild() { return OwnGuild()->guild(); }
uint32_t GuildCastle::GetGuildLv() { return OwnGuild()->lv(); }

std::string GuildCastle::GetFacilityName(Facility facility) {
  const auto row = master::Find<pmaster::GuildFacility>(facility);
  return row ? master::MasterUtil::GetText(row->text_name()) : "";
}

uint32_t GuildCastle::GetReleaseFacilityLv(Facility facility) const {
  const auto row = master::Find<pmaster::GuildFacility>(facility);
  // A facility without a master row also gives 0, just like an open one.
  return GetFacilityState(facility) || !row ? 0 : row->lv();
}

const pmisc::GuildFacility* GuildCastle::GetFacilityState(Facility facility) const {
  const auto found = facilities.find(facility);
  return found == facilities.end() ? nullptr : &found->second;
}

uint32_t GuildCastle::GetFacilityLv(Facility facility) const {
  const auto* const state = GetFacilityState(facility);
  // A facility that isn't open counts as level 1. For the obelisk, this makes 1 the cap of the
  // others.
  if (!state) return 1;
  // The exact comparison works because the remaining time is clamped to 0.0, and an empty optional
  // never equals it. At a replied level of 4, a build that has run out gives 5, and a running one
  // still 4.
  return state->level() + (RemainingBuildSeconds(facility) == 0.0 ? 1 : 0);
}

uint32_t GuildCastle::GetFacilityMaxlv(Facility facility) {
  uint32_t max = 0;
  for (const auto* const level : master::GuildFacilityLvMaster::FindById(facility)) max = std::max(max, level->lv());
  return max;
}

uint32_t GuildCastle::GetLevelCap(Facility facility) const {
  return LevelCap(facility, GetGuildLv(), GetFacilityLv(Type::Obelisk));
}

master::RowPtr<pmaster::GuildFacilityLv> GuildCastle::NextLevel(Facility facility) const {
  const auto* const state = GetFacilityState(facility);
  // Starts from the replied level, so during a build this is the row of the level being built.
  return state ? master::MasterCache::GetGuildFacilityLv(facility, state->level() + 1) : nullptr;
}

// ---- builds

std::optional<double> GuildCastle::RemainingBuildSeconds(Facility facility) const {
  const auto* const state = GetFacilityState(facility);
  if (!state || state->status() != kBuilding) return std::nullopt;
  const auto end = AppDateTime::TryParseDateTime(state->buildup_at());
  if (!end) return std::nullopt;
  return std::max(0.0, (*end - AppDateTime::Now()).TotalSeconds());
}

bool GuildCastle::IsBuilding(Facility facility) const { return RemainingBuildSeconds(facility).value_or(0) > 0; }

bool GuildCastle::IsAnyBuilding(Facility facility) const {
  return std::ranges::any_of(facilities, [&](const auto& each) {
    const auto other = static_cast<Facility>(each.first);
    return other != facility && IsBuilding(other);
  });
}

// With a build time of 3600 seconds and 900 left, the progress is 0.75. It is 1 without a build,
// and stays at 0 if more time is left than the row's build time.
float GuildCastle::BuildProgress(Facility facility) const {
  const auto level = NextLevel(facility);
  if (!level || level->build_time() == 0) return 1;
  const double left = RemainingBuildSeconds(facility).value_or(0) / level->build_time();
  return static_cast<float>(1 - std::min(left, 1.0));
}

// ---- what can be done

bool GuildCastle::IsAffordable(const pmaster::GuildFacilityLv& level) const {
  return IsEnoughMaterial(Guild(), level) && Guild().dodo() >= level.required_dodo();
}

const char* GuildCastle::FindLevelUpFault(Facility facility, net::GuildMemberType role) const {
  // Starts from GetFacilityLv, so a build that has run out counts: at a replied level of 4, this
  // checks level 6. The first failing check gives the reason, so missing material hides a missing
  // right.
  const auto level = master::MasterCache::GetGuildFacilityLv(facility, GetFacilityLv(facility) + 1);
  if (!level) return "Guild/CastleFacilityLvupErrorHighestLevel";
  if (!IsEnoughMaterial(Guild(), *level)) return "Guild/CastleFacilityLvupErrorNotEnoughMaterial";
  if (Guild().dodo() < level->required_dodo()) return "Guild/CastleFacilityLvupErrorNotEnoughDodo";
  if (IsAnyBuilding(facility)) return "Guild/CastleFacilityLvupErrorOtherBuilding";
  return HasRight(role, GuildRight::BuildCastle) ? nullptr : "Guild/CastleFacilityLvupErrorPermission";
}

Training GuildCastle::GetTraining() const {
  const auto* const state = GetFacilityState(Type::TrainingCenter);
  const auto since = AppDateTime::TryParseDateTime(member.training_completed_at());
  if (!state || !since) return {};
  // Uses the replied level, so a finished build changes the rate only with the next facility list.
  const auto level = master::MasterCache::GetGuildFacilityLv(Type::TrainingCenter, state->level());
  return level ? TrainingAfter((AppDateTime::Now() - *since).TotalSeconds(), *level) : Training();
}

bool GuildCastle::HasBadge(Facility facility, net::GuildMemberType role) const {
  // Collecting points needs no right to build, so this comes before the check of the role.
  if (facility == Type::TrainingCenter && GetTraining().points > 0) return true;
  if (!HasRight(role, GuildRight::BuildCastle)) return false;
  const auto level = NextLevel(facility);
  return level && level->lv() <= GetLevelCap(facility) && !IsBuilding(facility) && !IsAnyBuilding(facility) &&
         IsAffordable(*level);
}

}  // namespace guild
