// The state of the guild contest, computed from the clock, the contest's master row and the server's latest reply. A
// contest has one round a day, always at the same time. Call Update() to compute the state again.

#pragma once

#include <optional>
#include <vector>

#include "app/clock/time_period.h"
#include "engine/rx/subject.h"
#include "engine/values/date_time.h"
#include "master/master_data.h"

namespace pmaster {
class Gve;
}
namespace pmisc {
class GveRound;
}
namespace proto {
class GveTopResponse;
class RivalGuildInfo;
}  // namespace proto

namespace guild {

enum class GvEStatus {
  Default,    // before the first update
  None,       // no contest is open
  Entry,      // before the day of the first round
  Matching,   // today's rival is known; the round hasn't begun
  Battle,     // today's round is running
  Aggregate,  // the server has yet to publish today's pairing or result
  Result,
  EndResult,  // all rounds are over
};

class GvESchedule {
 public:
  using Response = std::shared_ptr<const proto::GveTopResponse>;
  using PeriodText = std::pair<std::string, std::string>;  // "MM/dd HH:mm" twice; zeros without a contest

  GvESchedule();

  void Update();
  void SetGvETopResponse(Response response);                                      // null is ignored
  rx::Observable<rx::Unit> ObserveChangeStatus() const { return statusChanged; }  // or the round, in Update
  rx::Observable<rx::Unit> ObserveRecieveResponse() const { return responseSet; }

  GvEStatus Status() const { return status; }
  int GetRound() const { return round; }  // today's, counted from 1; lower before the first day
  master::RowPtr<pmaster::Gve> GetMaster() const { return row; }
  const Response& GetGvETopResponse() const { return response; }

  engine::DateTime GetDateRoundStart(int number) const { return firstRoundStartDate.AddDays(number - 1); }
  engine::DateTime GetDateRoundEnd(int number) const { return firstRoundEndDate.AddDays(number - 1); }
  engine::DateTime GetCurrentRoundEnd() const { return GetDateRoundEnd(round); }
  std::optional<engine::DateTime> NextRoundStart() const;  // none after the start of the last round
  bool IsInPreparationBattlePeriod() const;                // whether the first round is running

  // Parts of the latest reply; null if it has no matching part.
  const pmisc::GveRound* GetGvERound(int number) const;
  const pmisc::GveRound* GetCurrentGvERound() const;  // today's, until it ends
  const proto::RivalGuildInfo* GetCurrentRivalGuildInfo(const pmisc::GveRound* currentRound) const;

  // The daily times at which stages for parties are open, and today's next one; none while one is open.
  const std::vector<app::TimePeriod>& GetMultiPlayableTime() const { return multiPlayableTimes; }
  std::optional<app::TimePeriod> GetNearOpenMultiPlayableDate() const;

  PeriodText GetOpenPeriodDate() const;
  PeriodText GetEntryPeriodDate() const;
  PeriodText GetPreparationDate() const { return GetOneRoundPeriodDate(1); }
  PeriodText GetRoundPeriodDate() const;
  PeriodText GetOneRoundPeriodDate(int number) const;
  PeriodText GetEndResultPeriodDate() const;

  // "hh:mm", with the minutes rounded up.
  std::string GetRoundStartRemainingTime() const;  // until the next round
  std::string GetRoundRemainingTime() const;

  // The opening dates of the last contest that hasn't opened yet, and of the first one that has.
  static std::string GetNextOpenDate();
  static std::string GetBeforeOpenDate();

 private:
  void LoadMaster();
  GvEStatus ComputeStatus();
  int TotalRound() const;

  master::RowPtr<pmaster::Gve> row = nullptr;
  Response response;
  engine::DateTime openDate, closeDate, firstRoundStartDate, firstRoundEndDate;
  std::vector<app::TimePeriod> multiPlayableTimes;
  GvEStatus status = GvEStatus::Default;
  int round = 0;
  rx::Subject<rx::Unit> statusChanged, responseSet;
};

}  // namespace guild
