// The practice battles of the player's guild: the server's last reply, and the times that follow from it.

#pragma once

#include <optional>
#include <vector>

#include "engine/values/date_time.h"
#include "proto/enum_guild.pb.h"
#include "proto/gvg.pb.h"
#include "schema/enumeration.h"

namespace gvg {

enum class MatchStatus : uint32_t { NotEstablished = 0, Established = 1, Timeout = 90, Cancel = 91, ForceCancel = 92 };
enum class BattleStatus : uint32_t { Matching = 0, WaitCreateField = 1, Battle = 2, Finish = 3, ForceCancel = 9 };

struct GvgPracticeInfo {
  GvgPracticeInfo() = default;
  // `guild` is the player's own, which has the penalty.
  GvgPracticeInfo(proto::GvgPracticeInfo reply, const pmisc::Guild& guild, uint64_t ownGuildId);

  MatchStatus Match() const { return schema::Known<MatchStatus>(reply.gvg_practice_matching().status()); }
  // Tells whether a battle is planned or running.
  bool HasLiveBattle() const;
  // The rooms that can still be challenged.
  std::vector<proto::GvgPracticeNominate> OpenRooms(engine::DateTime now) const;

  proto::GvgPracticeInfo reply;
  std::optional<proto::GuildSummary> ownGuild, rivalGuild;  // the two guilds of the battle

  engine::DateTime entryAt, cancelableUntil, matchingAt;  // times of the guild's application
  engine::DateTime battleOpen, battleStart, battleEnd;
  proto::GvgPracticePenaltyType::Enum penalty{};
  engine::DateTime penaltyStart, penaltyEnd;
  uint32_t minWaitingMinutes = 0, maxWaitingMinutes = 0;
};

// When an application expires.
engine::DateTime ValidUntil(const pmisc::GvgPracticeMatching& entry);

}  // namespace gvg
