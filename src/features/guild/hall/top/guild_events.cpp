#include "features/guild/hall/top/guild_events.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "features/gvg/bidding/rules/bidding_schedule.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "pmaster/gvg.pb.h"
#include "pmisc/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "ui/texts/time_utils.h"

namespace guild {
namespace {

using app::AppDateTime;
using app::Term;
using engine::DateTime;

std::string TimeUntil(DateTime end, DateTime now) {
  return ui::TimeUtils::RemainingTimeToText(static_cast<uint32_t>(std::max(0.0, (end - now).TotalSeconds())));
}

std::string RaidText(const std::string& endAt, DateTime now) {
  const auto end = AppDateTime::TryParseDateTime(endAt);
  if (!end || *end <= now) return "";
  return Term("Guild/RaidEndsIn", TimeUntil(*end, now));
}

std::string WarText(const proto::GuildDetail& detail, DateTime now) {
  constexpr int kAnnouncedMinutes = 300;
  if (!detail.has_gvg_battle_field()) return "";
  const auto dates = gvg::GvGBiddingDates::At(now);
  if (AppDateTime::IsInRange(now, dates.bidEnd.AddMinutes(-kAnnouncedMinutes), dates.bidEnd))
    return Term("Guild/LabelCountdownToEndOfBidding", TimeUntil(dates.bidEnd, now));
  if (detail.gvg_battle_field().battle_field_id() == 0) return "";  // the guild doesn't take part
  if (dates.IsInBattle(now)) return Term("GvE/GveInPeriodLabel");
  // A war is announced as early as its own length before the start.
  const auto length = dates.battleEnd - dates.battleStart;
  if (!AppDateTime::IsInRange(now, dates.battleStart - length, dates.battleStart)) return "";
  return Term("Guild/LabelCountdownToTheStartOfTheSimulation", TimeUntil(dates.battleStart, now));
}

// ---- practice matches

template <class Records>
const typename Records::value_type* FindOfWar(const Records& records, uint32_t war) {
  const auto found = std::ranges::find(records, war, &Records::value_type::gvg_id);
  return found == records.end() ? nullptr : &*found;
}

std::string MatchingText(const pmisc::GvgPracticeMatching* matching, DateTime now) {
  const auto entry = matching ? AppDateTime::TryParseDateTime(matching->entry_at()) : std::nullopt;
  constexpr uint32_t kNotEstablished = 0;
  if (!entry || matching->status() != kNotEstablished) return "";
  const DateTime end =
      entry->AddMinutes(master::MasterUtil::GetConstantValue<int32_t>("gvg_matching_valid_minutes", 30));
  if (!AppDateTime::IsInRange(now, *entry, end)) return "";
  const auto seconds = static_cast<uint32_t>((end - now).TotalSeconds());
  return Term("Guild/GvGTrainingMessageMatching", ui::TimeUtils::RemainingTimeToTextShort(seconds));
}

std::string PracticeBattleText(const pmisc::GvgPracticeBattle* battle, DateTime now) {
  constexpr uint32_t kBattle = 2, kForceCancel = 9, kDefaultMinutes = 30;
  const auto start = battle ? AppDateTime::TryParseDateTime(battle->start_battle_date()) : std::nullopt;
  if (!start) return "";
  const uint32_t minutes = battle->match_time() == 0 ? kDefaultMinutes : battle->match_time();
  if (now >= start->AddMinutes(minutes)) return "";
  if (battle->status() <= kBattle) return Term("Guild/GvGTrainingMessageDecideMatch", start->ToString("HH:mm"));
  if (battle->status() != kForceCancel) return "";
  return Term("Guild/GvGTrainingMessageCancellation");
}

std::string PracticeText(const proto::GuildDetail& detail, DateTime now) {
  const auto practice = master::GvgMaster::FindByType(proto::GvgType::Practice);
  const uint32_t war = practice ? practice->id() : 0;
  const std::string matching = MatchingText(FindOfWar(detail.gvg_practice_matching(), war), now);
  return matching.empty() ? PracticeBattleText(FindOfWar(detail.gvg_practice_battle(), war), now) : matching;
}

}  // namespace

std::string TextOf(GuildEvent event, const proto::GuildDetail& detail, DateTime now) {
  switch (event) {
    case GuildEvent::DungeonRaid:
      return RaidText(detail.guild_dungeon_raid_end_at(), now);
    case GuildEvent::HolyBeastRaid:
      return RaidText(detail.holybeast_raid_end_at(), now);
    case GuildEvent::War:
      return WarText(detail, now);
    default:
      return PracticeText(detail, now);
  }
}

}  // namespace guild
