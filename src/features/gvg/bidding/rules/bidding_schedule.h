// The weekly schedule of the war for battle fields: bidding, a wait, and the battle.

#pragma once

#include <string>

#include "engine/rx/subject.h"
#include "engine/values/date_time.h"

namespace gvg {

struct GvGBiddingBattleFieldData;

inline constexpr uint32_t kBiddingGvgId = 1;  // the war that guilds bid for, a pmaster.Gvg.id

// The dates of one cycle. The end of each period is part of it.
struct GvGBiddingDates {
  enum class State {
    Default,  // not known yet
    None,     // before the bidding
    Bidding,
    Interval,
    IntervalBattleEnter,  // the battle fields are open, and the battle hasn't begun
    Battle,
  };

  // Returns the cycle whose battle is the next to end.
  static GvGBiddingDates At(engine::DateTime now);

  State StateAt(engine::DateTime now) const;
  bool IsInBattle(engine::DateTime now) const { return battleStart <= now && now <= battleEnd; }
  // `end` is the end of a field's bidding, which may be later than that of the others.
  bool IsInBidding(engine::DateTime now, engine::DateTime end) const { return bidStart <= now && now <= end; }
  bool IsInInterval(engine::DateTime now, engine::DateTime bidEnd) const {
    return bidStart <= now && bidEnd <= now && now < battleStart;
  }
  bool IsInBiddingToBattle(engine::DateTime now) const { return bidStart <= now && now <= battleEnd; }
  bool EnableEnterBattleField(engine::DateTime now) const { return entryStart <= now && now <= battleEnd; }

  engine::DateTime bidStart, bidEnd, entryStart, battleStart, battleEnd;
};

// Follows the schedule by the game's clock. The owner calls UpdateTimer regularly.
class GvGBiddingSchedule {
 public:
  using State = GvGBiddingDates::State;

  GvGBiddingSchedule();

  void UpdateTimer();
  rx::Observable<State> ObserveChangeState() const { return stateChanges; }
  // Emits when the bidding for a field seems to be over. The server must be asked, because late bids may have extended
  // it.
  rx::Observable<rx::Unit> ObserveCheckEndBidding() const { return endChecks; }

  const GvGBiddingDates& Dates() const { return dates; }
  bool IsInBattle() const;
  bool IsInBiddingToBattle() const;
  bool EnableEnterBattleField() const;
  bool IsInInterval(const GvGBiddingBattleFieldData& field) const;
  // A field whose end is in doubt counts as open; `checksEnd` asks the server for the end.
  bool IsInBidding(const GvGBiddingBattleFieldData& field, bool checksEnd = false) const;

 private:
  GvGBiddingDates dates;
  State state = State::Default;
  rx::Subject<State> stateChanges;
  rx::Subject<rx::Unit> endChecks;
};

struct GvGBiddingUtils {
  // The time until `end`, such as "26:03:04"; zeros after it.
  static std::string GetStringRemainingTime(engine::DateTime end);
};

}  // namespace gvg
