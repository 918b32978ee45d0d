// What the player's guild can bid for a field, and why it may not.

#pragma once

#include <cstdint>

#include "net/errors/api_error_code.h"

namespace gvg {

class GvGBidding;
struct GvGBiddingBattleFieldData;

// A bid that is raised, or moved to another field, gives back what was bid before; moving costs a part of it.
struct GvGBidOffer {
  static GvGBidOffer For(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field);

  int64_t MostToAdd() const;  // above the lowest bid
  bool operator==(const GvGBidOffer&) const = default;

  int64_t startBidValue = 0;  // the lowest bid that counts
  int64_t commision = 0;      // for moving
  int64_t available = 0;      // the most that the guild can pay
};

enum class GvGBidCheck { MayBid, MovesBid, NoPermission, TooExpensive, NotBiddingBefore, CannotMoveNow, HasHighestBid };

// Once the regular bidding is over, only those who have bid for the field go on.
GvGBidCheck CheckBid(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field, int64_t value);
// What the player is told; null if the bid may be sent. The field's name is its argument.
const char* BidObjection(GvGBidCheck check);

// The server's answer to a bid without an extension, as a term with the field's name.
const char* BidAnswer(net::ApiErrorCode::Code code);

// An amount whose digits are turned one by one, from the ones up. A digit turns without carrying.
int64_t TurnDigit(int64_t value, size_t digit, int step, int64_t limit);

}  // namespace gvg
