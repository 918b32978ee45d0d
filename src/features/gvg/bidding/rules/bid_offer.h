// Calculates how much the player's guild can bid for a field, and why a bid may be refused.

#pragma once

#include <cstdint>

#include "net/errors/api_error_code.h"
#include "pmisc/gvg.pb.h"

namespace gvg {

class GvGBidding;
struct GvGBiddingBattleFieldData;

// Returns what the guild gets back for its bid: nothing for a free one, with which bots enter their guild.
inline uint64_t RefundOf(const pmisc::GvgBid& bid) { return bid.is_repayment_done() != 0 ? 0 : bid.value(); }

// Returns the field that the player's guild bids for, or 0.
uint32_t OwnBidField(const GvGBidding& bidding);

// Raising a bid or moving it to another field refunds the previous bid; moving costs a commission.
struct GvGBidOffer {
  static GvGBidOffer For(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field);

  int64_t MostToAdd() const;  // above the lowest bid
  bool operator==(const GvGBidOffer&) const = default;

  int64_t startBidValue = 0;  // the lowest bid that counts
  int64_t commision = 0;      // the cost of moving the bid
  int64_t available = 0;      // the highest amount that the guild can pay
};

enum class GvGBidCheck { MayBid, MovesBid, NoPermission, TooExpensive, NotBiddingBefore, CannotMoveNow, HasHighestBid };

// During an extension, only guilds that have already bid for the field can bid.
GvGBidCheck CheckBid(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field, int64_t value);
// The message for the player, a term with the field's name as its argument; null if the bid may be sent.
const char* BidObjection(GvGBidCheck check);

// The message for the server's answer to a bid that didn't extend the bidding, a term with the field's name.
const char* BidAnswer(net::ApiErrorCode::Code code);

// Changes one digit of an amount, without a carry to the next. Digit 0 is the lowest.
int64_t TurnDigit(int64_t value, size_t digit, int step, int64_t limit);

}  // namespace gvg
