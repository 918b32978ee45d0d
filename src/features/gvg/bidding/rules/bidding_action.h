// Decides what the large button of a battle field does now, and until when.

#pragma once

#include "engine/values/date_time.h"

namespace gvg {

class GvGBidding;
struct GvGBiddingBattleFieldData;

struct GvGBiddingAction {
  enum class Kind {
    Bid,
    WaitEntry,           // wait until the battle field opens
    WaitBattle,          // the battle field is open, but not to the player's guild
    EntryToStart,        // the battle field is open, and the battle hasn't begun
    EntryToEnd,          // the battle has begun and can be entered
    DeActive,            // nothing to do until the next bidding
    DeActiveInProgress,  // other guilds fight
  };

  // Lets the schedule check with the server whether the bidding for a field has ended, if that is in doubt.
  static GvGBiddingAction Of(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field);

  bool IsEntry() const { return kind == Kind::EntryToStart || kind == Kind::EntryToEnd; }
  const char* Label() const;  // a term with a placeholder for the remaining time

  Kind kind = Kind::DeActive;
  engine::DateTime end;
};

}  // namespace gvg
