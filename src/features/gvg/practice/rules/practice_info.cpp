#include "features/gvg/practice/rules/practice_info.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "master/master_util.h"
#include "schema/enumeration.h"

namespace gvg {
namespace {

using app::AppDateTime;
using engine::DateTime;
using master::MasterUtil;
using Penalty = proto::GvgPracticePenaltyType;

constexpr uint32_t kDefaultMatchMinutes = 30;

// A date that the server left out counts as long ago.
DateTime DateOf(const std::string& text) { return AppDateTime::TryParseDateTime(text).value_or(DateTime()); }

uint32_t PenaltyMinutes(Penalty::Enum penalty) {
  if (penalty == Penalty::NotParticipated)
    return MasterUtil::GetConstantValue<uint32_t>("gvg_practice_penalty_limit_minutes");
  return penalty == Penalty::RoomOwner ? MasterUtil::GetConstantValue<uint32_t>("gvg_practice_matching_limit_minutes")
                                       : 0;
}

}  // namespace

DateTime ValidUntil(const pmisc::GvgPracticeMatching& entry) {
  return DateOf(entry.entry_at()).AddMinutes(MasterUtil::GetConstantValue<uint32_t>("gvg_matching_valid_minutes", 30));
}

GvgPracticeInfo::GvgPracticeInfo(proto::GvgPracticeInfo told, const pmisc::Guild& guild, uint64_t ownGuildId)
    : reply(std::move(told)) {
  const auto& entry = reply.gvg_practice_matching();
  entryAt = DateOf(entry.entry_at());
  cancelableUntil = ValidUntil(entry);
  matchingAt = DateOf(entry.matching_at());

  const auto& battle = reply.gvg_practice_battle();
  const uint32_t minutes = battle.match_time() == 0 ? kDefaultMatchMinutes : battle.match_time();
  battleStart = DateOf(battle.start_battle_date());
  if (battleStart != DateTime())
    battleOpen = battleStart.AddMinutes(-MasterUtil::GetConstantValue<int32_t>("gvg_practice_entry_available_phase"));
  battleEnd = battleStart.AddMinutes(minutes);
  if (reply.has_guild1_info()) {
    const bool isFirst = reply.guild1_info().guild_id() == ownGuildId;
    ownGuild = isFirst ? reply.guild1_info() : reply.guild2_info();
    rivalGuild = isFirst ? reply.guild2_info() : reply.guild1_info();
  }

  penalty = schema::Known<Penalty::Enum>(guild.gvg_practice_penalty_type());
  penaltyStart = DateOf(guild.gvg_practice_limit_at());
  penaltyEnd = penaltyStart.AddMinutes(PenaltyMinutes(penalty));
  if (reply.waiting_minutes().empty()) return;
  const auto [least, most] = std::ranges::minmax(reply.waiting_minutes());
  minWaitingMinutes = least;
  maxWaitingMinutes = most;
}

bool GvgPracticeInfo::HasLiveBattle() const {
  return ownGuild && reply.gvg_practice_battle().status() <= static_cast<uint32_t>(BattleStatus::Battle);
}

std::vector<proto::GvgPracticeNominate> GvgPracticeInfo::OpenRooms(DateTime now) const {
  std::vector<proto::GvgPracticeNominate> rooms;
  for (const auto& room : reply.gvg_practice_nominate_list()) {
    const auto& entry = room.gvg_practice_matching();
    const bool isWaiting = entry.status() == static_cast<uint32_t>(MatchStatus::NotEstablished);
    if (isWaiting && DateOf(entry.entry_at()) <= now && now <= ValidUntil(entry)) rooms.push_back(room);
  }
  return rooms;
}

}  // namespace gvg
