// The rounds of the guild contest: who fights whom, the points, and the results.
//
// Bots earn points during the whole round, depending on their power. Players earn them by battles. A guild keeps the
// points of members who leave.
//
// A round's result is stored when a request first needs it after the points have been counted. Later changes of
// members, power or names don't change it.

#pragma once

#include <map>
#include <optional>
#include <vector>

#include "engine/values/date_time.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "proto/common.pb.h"
#include "proto/gvg.pb.h"
#include "world/periods.h"

namespace proto {
enum BoostSourceMain_Enum : int;
}

namespace world {

uint32_t DayNumber(engine::DateTime day);  // such as 20260131

// A player's running boosts of one kind.
struct RunningBoosts {
  RunningBoosts(Request& request, uint64_t playerId, proto::BoostSourceMain_Enum source);

  uint32_t count = 0;
  float rate = 0;
  engine::DateTime expiredAt;
};

class Contest {
 public:
  explicit Contest(Request& request);
  // A contest that has ended. The schedule may already be that of the next contest.
  Contest(Request& request, const Period& ended);

  bool IsOpen() const { return schedule.GetMaster() != nullptr; }
  Period Whole() const;  // until the result of the last round
  const std::vector<proto::PlayerSummary>& Members(uint64_t guildId);
  uint32_t BoostsOf(uint64_t guildId);  // of all members

  // ---- rounds, counted from 1

  int LatestRound() const { return latestRound; }  // 0 before the first round
  int RoundsWithResult() const { return roundsWithResult; }
  int RoundsOver() const;  // includes a round whose points are being counted
  engine::DateTime EndOf(int round) const { return firstEnd.AddDays(round - 1); }
  uint32_t DayOf(int round) const;  // contests repeat with the same ids, so records are stored by date
  // Returns a guild's round and its rival; none if the guild didn't take part.
  std::optional<proto::GveHistoryInfo> RoundOf(uint64_t guildId, int round);
  // The same with its result. Until that is stored, the present points decide.
  std::optional<proto::GveHistoryInfo> ResultOf(uint64_t guildId, int round);
  // When the guild's last assault order ends.
  engine::DateTime AssaultEndOf(uint64_t guildId, int round);
  // Deletes results that were stored while the machine's clock was ahead.
  void ForgetEarlyResults();

  // ---- points

  // Whether a battle that began at that time earns points for the guild.
  bool TakesPoints(uint64_t guildId, engine::DateTime begun);
  void AddPoints(uint64_t guildId, uint64_t playerId, int round, uint64_t points);
  // Stores what a bot has earned so far.
  void KeepPointsOfBot(const proto::PlayerSummary& bot, int round);

  uint64_t PointsOf(uint64_t guildId, int round);
  uint64_t TotalOf(uint64_t guildId);
  uint64_t PointsFor(uint64_t guildId, uint64_t playerId, int round) const;  // what a player has earned for that guild
  uint64_t TotalOf(const proto::PlayerSummary& player);                      // also for former guilds

 private:
  engine::DateTime StartOf(int round) const { return firstStart.AddDays(round - 1); }
  bool IsInRound(uint64_t guildId, int round) const;
  uint64_t RivalOf(uint64_t guildId, int round) const;
  std::string AssaultOf(uint64_t guildId, int round);
  proto::RivalGuildInfo InfoOf(uint64_t guildId);
  proto::GveHistoryInfo StateOf(uint64_t guildId, int round);
  template <class Condition>
  uint64_t SumStored(int firstRound, int lastRound, Condition isMeant) const;
  uint64_t RunningPointsOf(const proto::PlayerSummary& player, int round) const;
  bool HasResult(int round) const;
  void StoreResults();
  void StoreResult(int round);

  Request& request;
  guild::GvESchedule schedule;
  uint32_t id = 0;
  int latestRound = 0, roundsWithResult = 0;
  engine::DateTime firstStart, firstEnd;
  struct Entrant {
    uint64_t guildId = 0;
    std::optional<engine::DateTime> founded;
  };
  std::vector<Entrant> entrants;
  std::map<uint64_t, std::vector<proto::PlayerSummary>> members;
};

}  // namespace world
