// Bidding for the battle fields.

#include "world/handlers/gvg/bidding.h"

#include <algorithm>
#include <cmath>

#include "app/clock/app_date_time.h"
#include "features/gvg/bidding/rules/bid_offer.h"
#include "features/gvg/bidding/rules/bidding_schedule.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "net/errors/api_error_code.h"
#include "pmaster/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/gvg.pb.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/handlers/gvg/wars.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

using Code = net::ApiErrorCode::Code;
using gvg::GvGBiddingDates;

auto& Bids(Request& request) { return *request.Shared<pmisc::GvgBidList>().mutable_list(); }

// Returns a field's bids, the highest first, without those of deleted guilds. The bid of a guild that holds a field
// counts again if the guild loses that field.
std::vector<pmisc::GvgBid> BidsFor(Request& request, uint32_t battleFieldId) {
  std::vector<pmisc::GvgBid> bids;
  std::ranges::copy_if(Bids(request), std::back_inserter(bids), [&](const auto& bid) {
    return bid.battle_field_id() == battleFieldId && FindGuild(request, bid.guild_id()) &&
           FieldHeldBy(request, bid.guild_id()) == 0;
  });
  std::ranges::stable_sort(bids, std::greater(), &pmisc::GvgBid::value);
  return bids;
}

constexpr int kMinutesToAnswer = 3;

// A bid in the last minutes extends the bidding for that field, so that others can answer. The bidding ends at the
// latest when the battle fields open.
int MostExtensions(const GvGBiddingDates& dates) {
  return std::max(0, static_cast<int>((dates.entryStart - dates.bidEnd).TotalMinutes()) / kMinutesToAnswer);
}

int ExtensionsOf(Request& request, uint32_t battleFieldId, const GvGBiddingDates& dates) {
  int extensions = 0;
  for (const auto& bid : BidsFor(request, battleFieldId)) {
    const auto after = app::AppDateTime::ParseDateTime(bid.start_bid_date()) - dates.bidEnd;
    extensions = std::max(extensions, static_cast<int>(std::ceil(after.TotalMinutes() / kMinutesToAnswer)) + 1);
  }
  return std::min(extensions, MostExtensions(dates));
}

engine::DateTime BidEndOf(Request& request, uint32_t battleFieldId, const GvGBiddingDates& dates) {
  return dates.bidEnd.AddMinutes(kMinutesToAnswer * ExtensionsOf(request, battleFieldId, dates));
}

pmisc::Guild NamedGuild(Request& request, const proto::GuildSummary& summary) {
  pmisc::Guild guild = GuildById(request, summary.guild_id());
  guild.set_name(summary.name());
  guild.set_symbol(summary.symbol());
  guild.set_symbol_frame(summary.symbol_frame());
  guild.set_symbol_frame_color(summary.symbol_frame_color());
  return guild;
}

proto::GvgBattleFieldBid Described(Request& request, const pmisc::GvgBid& bid) {
  proto::GvgBattleFieldBid described;
  *described.mutable_bid() = bid;
  const auto& guild = *FindGuild(request, bid.guild_id());
  *described.mutable_guild() = NamedGuild(request, guild);
  described.set_guild_lv(guild.lv());
  return described;
}

proto::GvgBidTop BidTop(Request& request) {
  const uint32_t id = request.Number("battle_field_id");
  proto::GvgBidTop reply;
  for (const auto& bid : BidsFor(request, id)) *reply.add_bid_list() = Described(request, bid);
  if (const auto* const leader = FindGuild(request, HolderOf(request, id))) {
    *reply.mutable_leader_guild() = NamedGuild(request, *leader);
    reply.set_leader_guild_lv(leader->lv());
  }
  return reply;
}

proto::GvgBidTopFieldList BidTopFieldList(Request& request) {
  const auto dates = GvGBiddingDates::At(request.Now());
  const uint64_t own = request.Data().guild_info().guild_id();
  proto::GvgBidTopFieldList reply;
  for (const auto* const field : master::GvgBattleFieldMaster::All(request.Number("gvg_id"))) {
    const uint32_t id = field->id();
    const auto bids = BidsFor(request, id);
    if (!bids.empty()) (*reply.mutable_max_bid_map())[id] = Described(request, bids.front());
    const auto mine = std::ranges::find(bids, own, &pmisc::GvgBid::guild_id);
    if (mine != bids.end()) {
      *reply.mutable_own_guild_bid() = *mine;
      reply.set_own_guild_bid_rank(static_cast<uint32_t>(mine - bids.begin() + 1));
    }
    (*reply.mutable_battle_matching_status_map())[id] =
        ContendersFor(request, id).size() == 2 && dates.EnableEnterBattleField(request.Now());
    (*reply.mutable_end_time_map())[id] = app::AppDateTime::GetUtcHexText(BidEndOf(request, id, dates));
    const auto contents = master::Find<pmaster::GvgBattleFieldContents>(field->battle_field_contents_id());
    (*reply.mutable_field_limit_cp_map())[id] = contents->conditions_limit_cp();
  }
  return reply;
}

// Refuses a bid that is late or too low, and one of a guild that holds a field or already has the highest bid.
void RequireBid(Request& request, uint64_t guildId, const pmaster::GvgBattleField& field, uint64_t value) {
  if (FieldHeldBy(request, guildId) != 0) RefuseInReply(Code::GvgBidLeaderError);
  const auto dates = GvGBiddingDates::At(request.Now());
  if (!dates.IsInBidding(request.Now(), BidEndOf(request, field.id(), dates)))
    RefuseInReply(Code::GvgBidOntOfTermError);
  const auto bids = BidsFor(request, field.id());
  if (!bids.empty() && bids.front().guild_id() == guildId) RefuseInReply(Code::GvgBidAlreadyHaveHighestBidError);
  const auto contents = master::Find<pmaster::GvgBattleFieldContents>(field.battle_field_contents_id());
  if (bids.empty() ? value < contents->min_bid_value() : value <= bids.front().value())
    RefuseInReply(Code::GvgBidLessMaxValueError);
}

// Pays a bid. The guild's former bid is refunded, less a penalty if it was for another field.
void PayBid(pmisc::Guild& guild, const pmisc::GvgBid& former, uint32_t fieldId, uint64_t value) {
  const double rate = master::MasterUtil::GetConstantValue<double>("gvg_bid_penalty_rate", 0.05);
  const uint64_t refund = gvg::RefundOf(former);
  const auto penalty = former.battle_field_id() == fieldId ? 0 : uint64_t(static_cast<double>(refund) * rate);
  const uint64_t available = guild.dodo() + refund;  // no sum with `value`, which might overflow
  if (available < penalty || available - penalty < value) RefuseInReply(Code::GvgBidNotEnoughDodoError);
  guild.set_dodo(available - penalty - value);
}

proto::GvgBid Bid(Request& request) {
  const uint32_t fieldId = request.Number("battle_field_id");
  const uint64_t value = request.Id("value");
  const auto field = master::Find<pmaster::GvgBattleField>(fieldId);
  Require(field && field->gvg_id() == gvg::kBiddingGvgId, "There is no such battle field to bid for.");
  auto& guild = GuildOfPlayer(request, guild::GuildRight::Bid);
  RequireBid(request, guild.id(), *field, value);

  auto& all = Bids(request);
  auto mine = std::ranges::find(all, guild.id(), &pmisc::GvgBid::guild_id);
  if (mine == all.end()) {
    all.Add()->set_guild_id(guild.id());
    mine = all.end() - 1;
  }
  // During an extension only guilds with a bid for this field can bid.
  const auto dates = GvGBiddingDates::At(request.Now());
  if (dates.bidEnd < request.Now() && mine->battle_field_id() != fieldId)
    RefuseInReply(Code::GvgBiddingOtherFieldError);
  PayBid(guild, *mine, fieldId, value);
  const int before = ExtensionsOf(request, fieldId, dates);
  mine->set_battle_field_id(fieldId);
  mine->set_value(value);
  mine->set_is_repayment_done(0);
  mine->set_start_bid_date(request.Date());

  const int extensions = ExtensionsOf(request, fieldId, dates);
  proto::GvgBid reply;
  reply.set_extended_bidding_sec(static_cast<uint32_t>((extensions - before) * kMinutesToAnswer * 60));
  reply.set_remaining_extension_count(static_cast<uint32_t>(MostExtensions(dates) - extensions));
  return reply;
}

void Resign(Request& request) {
  const auto& guild = GuildOfPlayer(request, guild::GuildRight::ResignField);
  if (GvGBiddingDates::At(request.Now()).IsInBiddingToBattle(request.Now()))
    RefuseInReply(Code::GvgResignLeaderTermError);
  const uint32_t held = FieldHeldBy(request, guild.id());
  if (held == 0) RefuseInReply(Code::GvgNoLeaderError);
  ResignField(request, held);
}

// Another war begins as soon as the last one is over.
proto::GvgBattleFieldStatus FieldStatus(Request& request) {
  const uint32_t id = request.Number("battle_field_id");
  Require(GvGBiddingDates::At(request.Now()).EnableEnterBattleField(request.Now()), "The battle fields are closed.");
  proto::GvgBattleFieldStatus reply;
  reply.mutable_battle_field()->set_battle_field_id(id);
  return reply;
}

proto::GvgHistoryList HistoryList(Request& request) {
  proto::GvgHistoryList reply;
  reply.set_battle_field_id(request.Number("battle_field_id"));
  for (const auto& battle : request.Shared<proto::GvgHistoryList>().list())
    if (battle.battle_field_id() == reply.battle_field_id()) *reply.add_list() = WithGuilds(request, battle);
  LatestFirst(reply);
  return reply;
}

const Routes biddingRoutes = {{"/gvg/bid", Bid},
                              {"/gvg/bid/top", BidTop},
                              {"/gvg/bid/top/field/list", BidTopFieldList},
                              {"/gvg/field/leader/resign", Resign},
                              {"/gvg/field/status", FieldStatus},
                              {"/gvg/history/list", HistoryList}};

}  // namespace

std::vector<uint64_t> ContendersFor(Request& request, uint32_t battleFieldId) {
  std::vector<uint64_t> guilds;
  if (const uint64_t leader = HolderOf(request, battleFieldId)) guilds.push_back(leader);
  for (const auto& bid : BidsFor(request, battleFieldId))
    if (guilds.size() < 2) guilds.push_back(bid.guild_id());
  return guilds;
}

uint32_t FieldBidForBy(Request& request, uint64_t guildId) {
  if (FieldHeldBy(request, guildId) != 0) return 0;
  const auto& bids = Bids(request);
  const auto bid = std::ranges::find(bids, guildId, &pmisc::GvgBid::guild_id);
  return bid == bids.end() ? 0 : bid->battle_field_id();
}

}  // namespace world
