// What the large button of a battle field does now, and until when.

#pragma once

#include "engine/values/date_time.h"

namespace gvg {

class GvGBidding;
struct GvGBiddingBattleFieldData;

struct GvGBiddingAction {
  enum class Kind {
    Bid,
    WaitEntry,           // until the battle field opens
    WaitBattle,          // open, but not to the player's guild
    EntryToStart,        // open, and the battle is yet to begin
    EntryToEnd,          // the battle goes on
    DeActive,            // nothing to do until the next bidding
    DeActiveInProgress,  // others fight
  };

  // May ask the schedule whether the field's bidding has really ended.
  static GvGBiddingAction Of(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field);

  bool IsEntry() const { return kind == Kind::EntryToStart || kind == Kind::EntryToEnd; }
  const char* Label() const;  // a term with the time that is left

  Kind kind = Kind::DeActive;
  engine::DateTime end;
};

}  // namespace gvg
