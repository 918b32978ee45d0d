// The week of the war for battle fields: the guilds bid, those who will meet wait, and then they fight.

#pragma once

#include <string>

#include "engine/rx/subject.h"
#include "engine/values/date_time.h"

namespace gvg {

struct GvGBiddingBattleFieldData;

inline constexpr uint32_t kBiddingGvgId = 1;  // the war that is bid for; pmaster.Gvg.id

// All ends belong to their periods.
struct GvGBiddingDates {
  enum class State {
    Default,  // not yet known
    None,     // before the bidding
    Bidding,
    Interval,
    IntervalBattleEnter,  // the battle fields are open, and the battle hasn't begun
    Battle,
  };

  // Of the cycle whose battle is the next to end.
  static GvGBiddingDates At(engine::DateTime now);

  State StateAt(engine::DateTime now) const;
  bool IsInBattle(engine::DateTime now) const { return battleStart <= now && now <= battleEnd; }
  // A field's bidding may end later than the others'.
  bool IsInBidding(engine::DateTime now, engine::DateTime end) const { return bidStart <= now && now <= end; }
  bool IsInInterval(engine::DateTime now, engine::DateTime bidEnd) const {
    return bidStart <= now && bidEnd <= now && now < battleStart;
  }
  bool IsInBiddingToBattle(engine::DateTime now) const { return bidStart <= now && now <= battleEnd; }
  bool EnableEnterBattleField(engine::DateTime now) const { return entryStart <= now && now <= battleEnd; }

  engine::DateTime bidStart, bidEnd, entryStart, battleStart, battleEnd;
};

// The same by the game's clock. The owner calls UpdateTimer regularly.
class GvGBiddingSchedule {
 public:
  using State = GvGBiddingDates::State;

  GvGBiddingSchedule();

  void UpdateTimer();
  rx::Observable<State> ObserveChangeState() const { return stateChanges; }
  // A field's bidding has ended as far as the client knows, but bids may have extended it since.
  rx::Observable<rx::Unit> ObserveCheckEndBidding() const { return endChecks; }

  const GvGBiddingDates& Dates() const { return dates; }
  bool IsInBattle() const;
  bool IsInBiddingToBattle() const;
  bool EnableEnterBattleField() const;
  bool IsInInterval(const GvGBiddingBattleFieldData& field) const;
  // While the field's end is in doubt it counts as open; `checksEnd` asks for the truth.
  bool IsInBidding(const GvGBiddingBattleFieldData& field, bool checksEnd = false) const;

 private:
  GvGBiddingDates dates;
  State state = State::Default;
  rx::Subject<State> stateChanges;
  rx::Subject<rx::Unit> endChecks;
};

struct GvGBiddingUtils {
  // "26:03:04" until then; zeros once it is past.
  static std::string GetStringRemainingTime(engine::DateTime end);
};

}  // namespace gvg
