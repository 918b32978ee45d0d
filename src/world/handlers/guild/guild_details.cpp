// The details of the player's own guild and of others.

#include "world/handlers/guild/guild_details.h"

#include "app/clock/app_date_time.h"
#include "features/gvg/bidding/rules/bidding_schedule.h"
#include "net/errors/api_error_code.h"
#include "proto/battle_enter.pb.h"
#include "proto/common.pb.h"
#include "proto/field.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "world/handlers/goals/guild_missions.h"
#include "world/handlers/guild/donations.h"
#include "world/handlers/guild/facilities.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/gve.h"
#include "world/handlers/guild/logins.h"
#include "world/handlers/guild/raids.h"
#include "world/handlers/guild/weekly_missions.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/handlers/gvg/bidding.h"
#include "world/handlers/gvg/practice.h"
#include "world/people.h"
#include "world/periods.h"
#include "world/routes.h"

namespace world {
namespace {

constexpr uint32_t kBoards = 6;

proto::GuildPlayerInfo PlayerInfo(Request& request) {
  proto::GuildPlayerInfo info;
  info.set_guild_id(request.Data().guild_info().guild_id());
  info.set_role(request.Data().guild_info().guild_member_role());
  return info;
}

proto::GuildDetail DetailOf(Request& request, uint64_t guildId) {
  const auto* const summary = FindGuild(request, guildId);
  if (!summary) RefuseInReply(net::ApiErrorCode::GuildDeletedError);

  proto::GuildDetail detail;
  auto& guild = *detail.mutable_guild() = GuildById(request, guildId);
  guild.set_name(summary->name());
  guild.set_symbol(summary->symbol());
  guild.set_symbol_frame(summary->symbol_frame());
  guild.set_symbol_frame_color(summary->symbol_frame_color());
  detail.set_lv(summary->lv());
  detail.set_max_member_count(summary->member_max_count());
  detail.set_is_recommend(SearchEntryOf(request, guildId).is_recommend());
  detail.set_ranking_rank(GuildRank(request, *summary));
  detail.set_is_invited(HasRequest(request, kInvitation, guildId, request.PlayerId()));
  detail.set_is_join_requesting(HasRequest(request, kApplication, guildId, request.PlayerId()));
  for (auto& member : MembersOf(request, guildId)) *detail.add_members()->mutable_player_summary() = std::move(member);
  for (uint32_t seq = 1; seq <= kBoards; ++seq) *detail.add_guild_boards() = BoardOf(request, guildId, seq);
  return detail;
}

// Tells whether there are requests to join that the player may answer.
bool MayAnswerRequests(Request& request, uint64_t guildId) {
  return request.Data().guild_info().guild_member_role() != proto::GuildMemberRole::Member &&
         std::ranges::any_of(request.Shared<pmisc::GuildMemberRequestList>().list(), [=](const auto& each) {
           return each.guild_id() == guildId && each.type() == kApplication;
         });
}

void ShowWars(Request& request, proto::GuildDetail& detail) {
  const uint64_t guildId = detail.guild().id();
  detail.set_gvg_leader_field_id(FieldHeldBy(request, guildId));
  detail.set_gvg_bidding_field_id(FieldBidForBy(request, guildId));
  const uint32_t field =
      detail.gvg_leader_field_id() != 0 ? detail.gvg_leader_field_id() : detail.gvg_bidding_field_id();
  const auto contenders = ContendersFor(request, field);
  // Rivals may still bid until the battle fields open.
  const bool hasRival =
      contenders.size() > 1 || !gvg::GvGBiddingDates::At(request.Now()).EnableEnterBattleField(request.Now());
  const bool fights = field != 0 && hasRival && std::ranges::count(contenders, guildId) > 0;
  detail.mutable_gvg_battle_field()->set_battle_field_id(fights ? field : 0);
  for (const auto& entry : request.Shared<pmisc::GvgPracticeMatchingList>().list())
    if (entry.guild_id() == guildId) *detail.add_gvg_practice_matching() = entry;
  if (const auto* const battle = PracticeBattleOf(request, guildId)) *detail.add_gvg_practice_battle() = *battle;
}

// Adds the members' donations of today and their contributions of this week.
void ShowContributions(Request& request, proto::GuildDetail& detail) {
  const auto hasGiven = [](const pmisc::GuildDonation& gifts) {
    return gifts.dodo() + gifts.star() + gifts.moon() > 0;
  };
  for (const uint64_t id : MemberIds(request, detail.guild().id())) {
    const auto& gifts = DonationsOfToday(request, id);
    if (hasGiven(gifts)) (*detail.add_donation_members() = gifts).set_player_id(id);
  }
  *detail.mutable_donation() = DonationsOfToday(request, request.PlayerId());
  detail.set_donate_badge(!hasGiven(detail.donation()) && CanDonate(request));

  uint64_t points = GivenByFormerMembers(request, detail.guild().id());
  for (auto& member : *detail.mutable_members()) {
    member.set_weekly_point(ContributionOf(request, member.player_summary()).weekly_point());
    points += member.weekly_point();
  }
  detail.set_contribution_guild(static_cast<uint32_t>(points));
  detail.set_contribution_personal(static_cast<uint32_t>(Contribution(request, request.PlayerId()).weekly_point()));
}

proto::GuildDetail OwnDetail(Request& request) {
  auto& guild = GuildOfPlayer(request);
  LimitDate(request, *guild.mutable_name_changed_at());  // the next change has to wait
  auto detail = DetailOf(request, guild.id());
  detail.set_role(request.Data().guild_info().guild_member_role());
  detail.set_is_logined(HasLoggedIntoGuild(request));
  if (const auto end = SymbolLockedUntil(request, detail.guild().id()))
    detail.set_enable_update_symbol_at(app::AppDateTime::GetUtcHexText(*end));
  ShowWars(request, detail);
  for (const auto& item : request.Shared<pmisc::GuildItemList>().list())
    if (item.guild_id() == detail.guild().id()) *detail.add_guild_items() = item;
  detail.set_facility_badge(IsTrainingWorthAVisit(request));
  ShowRaids(request, detail);
  ShowContributions(request, detail);
  detail.set_member_badge(MayAnswerRequests(request, detail.guild().id()));
  *detail.mutable_personalmissionlist() = PersonalMissionsOf(request);
  *detail.mutable_sharedmissionlist() = SharedMissionsOf(request);
  auto missions = WeeklyMissions(request);
  detail.mutable_weeklymissionlist()->Swap(missions.mutable_list());
  detail.mutable_weeklymissionreward()->Swap(missions.mutable_reward());
  return detail;
}

proto::GuildDetail OtherDetail(Request& request) { return DetailOf(request, request.Id("id")); }

// Adds the players who stand on the guild's square.
proto::GuildDetail WithFieldPlayers(Request& request, proto::GuildDetail detail) {
  const auto required = request.Ids("required_player_id");  // members of the player's party
  std::ranges::stable_partition(*detail.mutable_members(), [&](const auto& member) {
    return std::ranges::count(required, member.player_summary().player_id()) > 0;
  });
  for (const auto& member : detail.members()) {
    const auto& summary = member.player_summary();
    if (summary.player_id() == request.PlayerId()) continue;
    if (detail.field_players_size() == static_cast<int>(request.Number("field_player_count"))) break;
    *detail.add_field_players() = FieldPlayer(request, summary);
  }
  return detail;
}

proto::GuildDetail OwnTop(Request& request) { return WithFieldPlayers(request, OwnDetail(request)); }
proto::GuildDetail OtherTop(Request& request) { return WithFieldPlayers(request, OtherDetail(request)); }

const Routes detailRoutes = {{"/guild/player/info", PlayerInfo},
                             {"/guild/top", OwnTop},
                             {"/guild/detail", OwnDetail},
                             {"/guild/top/other", OtherTop},
                             {"/guild/detail/other", OtherDetail}};

}  // namespace

void ShowGuild(Request& request, proto::FieldTopResponse& reply) {
  if (request.Data().guild_info().guild_id() == 0) {
    const auto& requests = request.Shared<pmisc::GuildMemberRequestList>().list();
    reply.set_guild_badge(std::ranges::any_of(requests, [&](const auto& each) {
      return each.player_id() == request.PlayerId() && each.type() == kInvitation;
    }));
    return;
  }
  PayContestRounds(request, request.PlayerId());
  UpdateGuildPower(request, request.Data().guild_info().guild_id());
  auto detail = OwnDetail(request);
  const auto& guild = detail.guild();
  reply.set_guild_id(guild.id());
  reply.set_guild_name(guild.name());
  reply.set_guild_symbol(guild.symbol());
  reply.set_guild_symbol_frame(guild.symbol_frame());
  reply.set_guild_symbol_frame_color(guild.symbol_frame_color());
  reply.set_guild_member_role(detail.role());
  reply.set_guild_badge(detail.facility_badge() || detail.donate_badge() || detail.member_badge());
  reply.mutable_sharedmissionlist()->Swap(detail.mutable_sharedmissionlist());
  reply.mutable_personalmissionlist()->Swap(detail.mutable_personalmissionlist());
  for (const auto* const facility : FacilitiesOf(request, guild.id()))
    *reply.mutable_facility_list()->add_list() = *facility;
}

void ShowGuild(Request& request, const proto::PlayerSummary& player, proto::FieldPlayerDetail& reply) {
  const auto* const guild = FindGuild(request, player.guild_id());
  if (!guild) return;
  reply.set_guild_id(guild->guild_id());
  reply.set_guild_name(guild->name());
  reply.set_guild_symbol(guild->symbol());
  reply.set_guild_symbol_frame(guild->symbol_frame());
  reply.set_guild_symbol_frame_color(guild->symbol_frame_color());
  reply.set_guild_member_role(player.guild_member_type());
}

proto::FieldPlayerDetail FieldPlayer(Request& request, const proto::PlayerSummary& player) {
  proto::FieldPlayerDetail standing;
  standing.mutable_player()->set_id(player.player_id());
  standing.mutable_player()->set_nickname(player.nickname());
  standing.mutable_player()->set_job_id(player.job_id());
  standing.mutable_player()->set_title_id(request.DataOf(player.player_id()).player().title_id());
  standing.mutable_player()->set_favorite_equipment_id_1(1);
  auto& weapon = *standing.add_equipments();
  weapon.set_id(1);
  weapon.set_equipment_id(player.favorite_equipment());
  ShowGuild(request, player, standing);
  return standing;
}

}  // namespace world
