// Donations, which raise the guild's experience. Bots donate nothing.

#include "world/handlers/guild/donations.h"

#include <algorithm>
#include <map>

#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "features/guild/hall/rules/guild_contribution_rewards.h"
#include "features/guild/hall/rules/guild_donation.h"
#include "master/look_up.h"
#include "master/queries/guilds.h"
#include "pmaster/guild.pb.h"
#include "pmaster/item.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/guild.pb.h"
#include "proto/stored_data.pb.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/notices.h"
#include "world/people.h"
#include "world/periods.h"
#include "world/routes.h"

namespace world {

namespace {

// Each member has a prize for their own contribution, and one for that of the whole guild.
void PayWeek(Request& request, uint64_t guildId) {
  using Rewards = guild::GuildContributionRewardRepositoryByMaster;
  uint64_t total = GivenByFormerMembers(request, guildId);
  std::map<uint64_t, uint64_t> accounts;
  for (const auto& member : MembersOf(request, guildId)) {
    const uint64_t id = member.player_id();
    if (IsBot(request, id))
      total += ContributionOf(request, member).weekly_point();
    else
      accounts[id] = request.RecordsOf(id).Get<pmisc::GuildMember>().weekly_point();
  }
  for (const auto& [id, points] : accounts) total += points;
  for (const auto& [id, points] : accounts) {
    SendPrize(request, id, Rewards::GetPersonalRewards(), points, "For what you gave your guild in a week");
    SendPrize(request, id, Rewards::GetGuildRewards(), total, "For what your guild was given in a week");
    request.RecordsOf(id).Get<pmisc::GuildMember>().set_weekly_point(0);
  }
  auto& former = *request.Shared<pmisc::GuildMemberList>().mutable_list();
  former.erase(std::remove_if(former.begin(), former.end(), [=](auto& each) { return each.guild_id() == guildId; }),
               former.end());
}

}  // namespace

void KeepContribution(Request& request, uint64_t playerId) {
  auto given = Contribution(request, playerId);
  if (given.weekly_point() == 0) return;
  given.set_guild_id(request.DataOf(playerId).guild_info().guild_id());
  *request.Shared<pmisc::GuildMemberList>().add_list() = given;
}

uint64_t GivenByFormerMembers(Request& request, uint64_t guildId) {
  uint64_t points = 0;
  for (const auto& member : request.Shared<pmisc::GuildMemberList>().list())
    if (member.guild_id() == guildId) points += member.weekly_point();
  return points;
}

void PayLastWeek(Request& request, uint64_t guildId) {
  if (guildId == 0) return;
  const auto monday = app::GetLastDayOfWeek(request.Now(), engine::DayOfWeek::Monday, app::ChangeHour);
  const Period week{0, monday.AddDays(7)};
  if (TakeEndedPeriod(request, "contributions to guild " + std::to_string(guildId), week)) PayWeek(request, guildId);
}

pmisc::GuildMember& Contribution(Request& request, uint64_t playerId) {
  PayLastWeek(request, request.DataOf(playerId).guild_info().guild_id());
  auto& member = request.RecordsOf(playerId).Get<pmisc::GuildMember>();
  if (!app::IsSameWeekdate(member.updated_point_at(), request.Now())) member.set_weekly_point(0);
  return member;
}

pmisc::GuildMember ContributionOf(Request& request, const proto::PlayerSummary& member) {
  if (!IsBot(request, member.player_id())) return Contribution(request, member.player_id());
  pmisc::GuildMember made;
  if (member.guild_id() == 0) return made;
  made.set_point(40 * member.job_level());
  made.set_weekly_point(5 * member.job_level());
  return made;
}

pmisc::GuildDonation& DonationsOfToday(Request& request, uint64_t playerId) {
  auto& donations = request.RecordsOf(playerId).Get<pmisc::GuildDonation>();
  if (!app::IsSameAppdate(Contribution(request, playerId).updated_point_at(), request.Now())) donations.Clear();
  return donations;
}

void GrowGuild(Request& request, pmisc::Guild& guild, uint64_t experience) {
  guild.set_exp(guild.exp() + experience);
  auto& summary = *FindGuild(request, guild.id());
  const uint32_t before = summary.lv();
  for (auto level = master::GuildLvMaster::FindByLv(before); level && level->exp() != 0 && level->exp() <= guild.exp();
       level = master::GuildLvMaster::FindByLv(summary.lv())) {
    summary.set_lv(summary.lv() + 1);
    AddHistory(request, guild.id(), proto::GuildHistoryIdentityType::GuildLevelUp).set_guild_level(summary.lv());
  }
  if (summary.lv() == before) return;
  for (const uint64_t id : MemberIds(request, guild.id()))
    TellOf(request, proto::PushNotificationGenericType::GuildLevelUp, summary.name(), id, summary.lv());
}

void DonateItem(Request& request, const pmaster::Item& item, uint32_t quantity) {
  using Material = proto::GuildMaterialCategory;
  auto& guild = GuildOfPlayer(request);
  if (item.type() == proto::ItemCategory::GuildWarehouseRushItem)
    return guild.set_facility_item_count(guild.facility_item_count() + quantity);
  if (item.type() == proto::ItemCategory::HollyBeastSummonMaterial) {
    auto& held = *request.Shared<pmisc::GuildItemList>().mutable_list();
    const auto isTicket = [&](const auto& each) {
      return each.guild_id() == guild.id() && each.item_id() == item.id();
    };
    const auto known = std::ranges::find_if(held, isTicket);
    auto& ticket = known == held.end() ? *held.Add() : *known;
    ticket.set_guild_id(guild.id());
    ticket.set_item_id(item.id());
    return ticket.set_quantity(ticket.quantity() + quantity);
  }
  switch (item.sub_category()) {
    case Material::Crystal:
      return guild.set_crystal(guild.crystal() + quantity);
    case Material::Iron:
      return guild.set_iron(guild.iron() + quantity);
    case Material::Stone:
      return guild.set_stone(guild.stone() + quantity);
    case Material::Wood:
      return guild.set_wood(guild.wood() + quantity);
    default:
      throw Refusal("the guild has no use for item " + std::to_string(item.id()));
  }
}

namespace {

using guild::DonationRates;
using net::GuildDonateType;

// The rates with the player's boosts, as the client shows them.
DonationRates RatesOf(Request& request, GuildDonateType type) {
  return DonationRates::Of(type).With(ToStoredContext(request.Data()));
}

const pmaster::Item& SandItem(GuildDonateType type) {
  return Existing(master::First(master::AllWith<&pmaster::Item::type>(uint32_t{proto::ItemCategory::GuildCoin}),
                                [=](auto& row) { return row.sub_category() == guild::SandCategoryOf(type); }));
}

uint64_t Owned(Request& request, GuildDonateType type) {
  if (type == GuildDonateType::Dodo) return request.Player().dodo();
  return HeldQuantity(request, app::Currency::Item, SandItem(type).id());
}

uint32_t RemainingCount(Request& request, GuildDonateType type) {
  const uint32_t given = guild::DonatedToday(DonationsOfToday(request, request.PlayerId()), type);
  return RatesOf(request, type).RemainingCount(Owned(request, type), given);
}

void Give(Request& request, GuildDonateType type, uint32_t count) {
  auto& guild = GuildOfPlayer(request);
  Require(count > 0 && count <= RemainingCount(request, type), "the player can't give so much today");
  const DonationRates rates = RatesOf(request, type);
  auto& today = DonationsOfToday(request, request.PlayerId());
  const uint32_t amount = rates.cost * count;
  if (type == GuildDonateType::Dodo) {
    Pay(request, app::Currency::Dodo, amount);
    guild.set_dodo(guild.dodo() + amount);
    today.set_dodo(today.dodo() + count);
  } else {
    TakeItem(request, SandItem(type).id(), amount);
    const bool isStar = type == GuildDonateType::StartSand;
    isStar ? guild.set_star(guild.star() + amount) : guild.set_moon(guild.moon() + amount);
    isStar ? today.set_star(today.star() + count) : today.set_moon(today.moon() + count);
  }
  auto& member = Contribution(request, request.PlayerId());
  member.set_point(member.point() + uint64_t{rates.contribution} * count);
  member.set_weekly_point(member.weekly_point() + uint64_t{rates.contribution} * count);
  member.set_updated_point_at(request.Date());
  Grant(request, proto::RewardItemCategory::GuildCoin, uint64_t{rates.guildCoin} * count);
  auto& entry = AddHistory(request, guild.id(), proto::GuildHistoryIdentityType::Donation);
  entry.set_player_name_1(request.Player().nickname());
  entry.set_donation_type(static_cast<uint32_t>(type));
  entry.set_count(amount);
  GrowGuild(request, guild, uint64_t{rates.experience} * count);
  CountCondition(request, proto::ConditionTypeID::Donate, count);
}

void Donate(Request& request) { Give(request, request.Member<GuildDonateType>("type"), request.Number("count")); }

void DonateAll(Request& request) {
  for (const GuildDonateType type : guild::kDonateTypes) {
    const uint32_t count = RemainingCount(request, type);
    if (count > 0) Give(request, type, count);
  }
}

void ResetDonation(Request& request) {
  const auto type = request.Member<GuildDonateType>("type");
  auto& today = DonationsOfToday(request, request.PlayerId());
  const DonationRates rates = DonationRates::Of(type);
  Require(rates.CanReset(guild::DonatedToday(today, type)), "the player can still give some today");
  Pay(request, app::Currency::BlueOrb, rates.resetOrb);
  if (type == GuildDonateType::Dodo) today.set_dodo(0);
  if (type == GuildDonateType::StartSand) today.set_star(0);
  if (type == GuildDonateType::MoonSand) today.set_moon(0);
}

const Routes donationRoutes = {
    {"/guild/donate", Donate}, {"/guild/donate/all", DonateAll}, {"/guild/donation/reset", ResetDonation}};

}  // namespace

bool CanDonate(Request& request) {
  return std::ranges::any_of(guild::kDonateTypes, [&](auto type) { return RemainingCount(request, type) > 0; });
}

}  // namespace world
