// A guild's castle. New facilities have level 1; data/world/shared/castle.txt has those with higher levels.

#include "world/handlers/guild/facilities.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "features/guild/castle/rules/build_rush.h"
#include "features/guild/castle/rules/guild_castle.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "pmaster/guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "world/belongings.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/periods.h"
#include "world/routes.h"

namespace world {
namespace {

using app::AppDateTime;
using guild::Facility;
using Type = proto::GuildFacilityType;

pmisc::GuildFacility& FacilityOf(Request& request, uint64_t guildId, uint32_t id) {
  auto& all = *request.Shared<pmisc::GuildFacilityList>().mutable_list();
  const auto found =
      std::ranges::find_if(all, [&](const auto& each) { return each.guild_id() == guildId && each.master_id() == id; });
  if (found != all.end()) return *found;
  auto& added = *all.Add();
  added.set_guild_id(guildId);
  added.set_master_id(id);
  added.set_level(1);
  added.set_status(guild::kFinished);
  return added;
}

void FinishBuild(Request& request, pmisc::GuildFacility& facility) {
  if (facility.status() != guild::kBuilding) return;
  const auto next = master::MasterCache::GetGuildFacilityLv(facility.master_id(), facility.level() + 1);
  if (next) LimitDate(request, *facility.mutable_buildup_at(), next->build_time());
  if (AppDateTime::ParseDateTime(facility.buildup_at()) > request.Now()) return;
  facility.set_status(guild::kFinished);
  facility.set_level(facility.level() + 1);
  auto& entry = AddHistory(request, facility.guild_id(), proto::GuildHistoryIdentityType::GuildFacilityLevelUp);
  entry.set_facility_id(facility.master_id());
  entry.set_facility_level(facility.level());
  entry.set_created_at(facility.buildup_at());
  if (facility.master_id() != Type::Obelisk) return;
  const auto level = master::MasterCache::GetGuildFacilityLv(Type::Obelisk, facility.level());
  FindGuild(request, facility.guild_id())
      ->set_member_max_count(master::MasterUtil::GetConstantValue<uint32_t>("guild_default_member_num") +
                             level->member_num());
}

// The fields of the player's membership that the castle needs.
pmisc::GuildMember& Member(Request& request) {
  auto& member = Contribution(request, request.PlayerId());
  const auto& guild = request.Data().guild_info();
  member.set_guild_id(guild.guild_id());
  member.set_player_id(request.PlayerId());
  member.set_role(guild.guild_member_role());
  if (member.last_joined_at().empty()) member.set_last_joined_at(request.Player().opened_at());
  if (member.training_completed_at().empty()) member.set_training_completed_at(request.Date());
  LimitDate(request, *member.mutable_training_completed_at());
  return member;
}

uint32_t TrainingPoints(Request& request) {
  const uint64_t guildId = request.Data().guild_info().guild_id();
  const auto& centre = FacilityOf(request, guildId, Type::TrainingCenter);
  const auto level = master::MasterCache::GetGuildFacilityLv(Type::TrainingCenter, centre.level());
  const auto since = AppDateTime::ParseDateTime(Member(request).training_completed_at());
  return guild::TrainingAfter((request.Now() - since).TotalSeconds(), Existing(level)).points;
}

// ---- requests

proto::GuildFacilityList ListFacilities(Request& request) {
  proto::GuildFacilityList reply;
  const uint64_t guildId = request.Data().guild_info().guild_id();
  if (guildId == 0) return reply;
  for (const auto* const facility : FacilitiesOf(request, guildId)) *reply.add_facilities() = *facility;
  *reply.mutable_member() = Member(request);
  return reply;
}

proto::GuildFacilityTrainingCompleteResponse CompleteTraining(Request& request) {
  const uint32_t points = TrainingPoints(request);
  Require(points > 0, "the training has brought nothing yet");
  Grant(request, proto::RewardItemCategory::BlueSkillPoint, points);
  Member(request).set_training_completed_at(request.Date());
  proto::GuildFacilityTrainingCompleteResponse reply;
  *reply.mutable_guild_member() = Member(request);
  return reply;
}

// The requested facility, for players who may build.
pmisc::GuildFacility& Chosen(Request& request) {
  auto& castle = GuildOfPlayer(request, guild::GuildRight::BuildCastle);
  const auto facilities = FacilitiesOf(request, castle.id());
  const auto found = std::ranges::find(facilities, request.Number("master_id"), &pmisc::GuildFacility::master_id);
  Require(found != facilities.end(), "the guild doesn't have this facility yet");
  return **found;
}

void StartLevelUp(Request& request) {
  auto& facility = Chosen(request);
  auto& castle = GuildOfPlayer(request);
  const auto facilities = FacilitiesOf(request, castle.id());
  Require(std::ranges::count(facilities, guild::kBuilding, &pmisc::GuildFacility::status) == 0,
          "the guild builds one facility at a time");
  const uint32_t cap =
      guild::LevelCap(static_cast<Facility>(facility.master_id()), FindGuild(request, castle.id())->lv(),
                      FacilityOf(request, castle.id(), Type::Obelisk).level());
  const auto& level = Existing(master::MasterCache::GetGuildFacilityLv(facility.master_id(), facility.level() + 1));
  Require(level.lv() <= cap && guild::IsEnoughMaterial(castle, level) && castle.dodo() >= level.required_dodo(),
          "the guild can't build this yet");
  castle.set_wood(castle.wood() - level.wood_quantity());
  castle.set_stone(castle.stone() - level.stone_quantity());
  castle.set_iron(castle.iron() - level.iron_quantity());
  castle.set_crystal(castle.crystal() - level.crystal_quantity());
  castle.set_dodo(castle.dodo() - level.required_dodo());
  facility.set_status(guild::kBuilding);
  facility.set_buildup_at(request.Date(level.build_time()));
}

proto::GuildRushFacilityLevelUpResult Rush(Request& request) {
  auto& facility = Chosen(request);
  auto& castle = GuildOfPlayer(request);
  const uint32_t held = castle.facility_item_count(), offered = request.Number("item_count");
  Require(facility.status() == guild::kBuilding, "nothing is built there");
  Require(offered > 0 && offered <= held, "the guild doesn't have so many items");
  const auto seconds = master::MasterUtil::GetConstantValue<uint32_t>("guild_facitily_lvup_item_sec");
  const auto end = AppDateTime::ParseDateTime(facility.buildup_at());
  // Another member may have shortened the build just before.
  const auto left = static_cast<uint32_t>((end - request.Now()).TotalSeconds());
  const uint32_t items = std::min(offered, guild::MostRushItems(held, seconds, left));
  castle.set_facility_item_count(held - items);
  facility.set_buildup_at(AppDateTime::GetUtcHexText(end.AddSeconds(-static_cast<double>(uint64_t{items} * seconds))));
  FinishBuild(request, facility);

  proto::GuildRushFacilityLevelUpResult reply;
  *reply.mutable_facility() = facility;
  reply.set_useditemcount(items);
  return reply;
}

const Routes facilityRoutes = {{"/guild/facility/list", ListFacilities},
                               {"/guild/facility/training/complete", CompleteTraining},
                               {"/guild/facility/level/up/start", StartLevelUp},
                               {"/guild/facility/level/up/rush", Rush}};

}  // namespace

std::vector<pmisc::GuildFacility*> FacilitiesOf(Request& request, uint64_t guildId) {
  const uint32_t guildLevel = FindGuild(request, guildId)->lv();
  std::vector<pmisc::GuildFacility*> facilities;
  for (const auto* const row : master::GuildFacilityMaster::All()) {
    if (row->lv() > guildLevel) continue;
    facilities.push_back(&FacilityOf(request, guildId, row->id()));
    FinishBuild(request, *facilities.back());
  }
  return facilities;
}

bool IsTrainingWorthAVisit(Request& request) {
  const auto smallest = master::MasterCache::GetGuildFacilityLv(Type::TrainingCenter, 1);
  return TrainingPoints(request) >= std::max(Existing(smallest).blue_skill_point_max(), 1u);
}

}  // namespace world
