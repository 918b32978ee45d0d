/*
 * Turns replies about the player's guild into red-dot flags and streams copies of them. One shared
 * GuildBadge lasts as long as the stream: Update writes the reply's flags into it, the shop
 * polling writes isShop, and a change of the own guild's ID resets it. Because this state outlives
 * a single reply, flags that a reply doesn't set keep their last value. The mission flags are
 * worked out here from mission lists, while the others in Update follow the server's numbers.
 */
#include "features/guild/hall/rules/guild_badge.h"

#include <algorithm>
#include <limits>

#include "app/clock/app_date_time.h"
#include "app/context/guild_context.h"
#include "app/stored_data/player_queries.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/economy/shop/rules/shop_badges.h"
#include "features/goals/missions/rules/mission_lists.h"
#include "features/guild/castle/rules/facility_level.h"
#include "features/guild/weekly_missions/rules/weekly_missions.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"

namespace guild {
namespace {

bool CallsFor(const goals::MissionPtr& mission) {
  return mission->CanAccept() || (mission->IsOwner() && mission->IsComplete());
}

bool HasMission(const proto::GuildDetail& detail, uint32_t citadelLevel) {
  goals::GuildStanding standing{detail.guild().id(), citadelLevel, detail.role()};
  // The citadel's level takes part in deciding which personal missions are open. A hit ends the
  // search here, before the shared list is built.
  if (std::ranges::any_of(goals::BuildGuildPersonalList(detail.personalmissionlist(), standing), CallsFor)) return true;
  proto::GuildSharedMissionResult shared;
  *shared.mutable_list() = detail.sharedmissionlist();
  // Must stay below the personal check: raised earlier, this level would apply to personal
  // missions too.
  standing.facilityLevel = std::numeric_limits<uint32_t>::max();  // rewards can be received at any level
  // Shared missions can always be accepted, so these don't need a badge.
  return std::ranges::any_of(goals::BuildGuildSharedList(shared, standing), [](const goals::MissionPtr& mission) {
    return mission->IsOwner() && mission->IsComplete();
  });
}

}  // namespace

rx::Observable<GuildBadge> GuildBadge::Observe() {
  using Detail = app::GuildContext::Detail;
  // The lambdas below share this object, so a value written by one is still there when another
  // emits. Observers receive copies.
  const auto badge = std::make_shared<GuildBadge>();
  const auto withShop = [badge](const Detail& detail) {
    badge->Update(*detail, FacilityLevel(proto::GuildFacilityType::Citadel).value_or(0));
    // StartWith emits the badge at once with the last known shop flag, so a new reply doesn't have
    // to wait for the shop's first value.
    return economy::ShopUtil::GuildShopBadgeObservable(common::BadgePolling::Instance().ObserveEverySecond())
        .StartWith(badge->isShop)
        .Select([badge](bool isShop) {
          badge->isShop = isShop;
          return *badge;
        });
  };
  // The last reply remains after the player has left the guild, but must not cause a badge.
  const auto isInGuild = [](const auto&) { return app::IsInGuild(app::StoredContext::Instance()); };
  // Assigning to the shared object clears the stored flags too; otherwise a later reply without
  // missions would bring back those of the former guild. The resets are merged after the isInGuild
  // filter, so they also get through when the player has no guild.
  const auto moves = app::GuildContext::ObserveOwnId().Skip(1).Select([badge](auto) { return *badge = GuildBadge(); });
  return app::GuildContext::Instance()
      .ObserveUpdateGuildDetail()
      .Where([](const Detail& detail) { return detail != nullptr; })
      .SelectLatest(withShop)
      .Where(isInGuild)
      .Merge(moves);
}

void GuildBadge::Update(const proto::GuildDetail& detail, uint32_t citadelLevel) {
  isLogin = detail.login_badge() != 0;
  isMember = detail.member_badge() != 0;
  isDonate = detail.donate_badge() != 0;
  isCastle = detail.facility_badge() != 0;
  // Both lists are needed for a verdict. A reply with only one of them leaves isMission as it was.
  if (detail.has_personalmissionlist() && detail.has_sharedmissionlist()) isMission = HasMission(detail, citadelLevel);
  if (detail.has_weeklymissionreward())
    isWeeklyMission = GuildWeeklyMissions(detail).CanBeRewarded(app::AppDateTime::Now());
}

}  // namespace guild
