#include "features/gvg/bidding/rules/bid_offer.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/gvg/bidding/rules/bidding.h"
#include "master/master_util.h"
#include "schema/enumeration.h"

namespace gvg {
namespace {

using guild::GuildUtils;
using Code = net::ApiErrorCode;

bool BidsElsewhere(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field) {
  const uint32_t current = OwnBidField(bidding);
  return current != 0 && current != field.battleFieldId;
}

}  // namespace

// The list of fields is reloaded more often than the guild's detail, so it has another deputy's bid first.
uint32_t OwnBidField(const GvGBidding& bidding) {
  const uint32_t listed = bidding.OwnBid().battle_field_id();
  return listed != 0 ? listed : GuildUtils::OwnGuild()->gvg_bidding_field_id();
}

GvGBidOffer GvGBidOffer::For(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field) {
  const bool isWanted = field.bid && field.bid->guild().id() != 0;
  GvGBidOffer offer;
  offer.startBidValue = isWanted ? static_cast<int64_t>(field.bid->bid().value()) + 1 : field.minBidValue;
  if (BidsElsewhere(bidding, field)) {
    const double rate = master::MasterUtil::GetConstantValue<double>("gvg_bid_penalty_rate", 0.05);
    offer.commision = static_cast<int64_t>(static_cast<double>(bidding.GetBidedValue()) * rate);
  }
  offer.available =
      static_cast<int64_t>(GuildUtils::OwnGuild()->guild().dodo()) + bidding.GetBidedValue() - offer.commision;
  return offer;
}

int64_t GvGBidOffer::MostToAdd() const { return std::max<int64_t>(available - startBidValue, 0); }

GvGBidCheck CheckBid(const GvGBidding& bidding, const GvGBiddingBattleFieldData& field, int64_t value) {
  if (!HasRight(schema::Known<net::GuildMemberType>(GuildUtils::OwnGuild()->role()), guild::GuildRight::Bid))
    return GvGBidCheck::NoPermission;
  if (value > GvGBidOffer::For(bidding, field).available) return GvGBidCheck::TooExpensive;
  const bool isExtension = bidding.Schedule().Dates().bidEnd < app::AppDateTime::Now();
  if (isExtension && OwnBidField(bidding) == 0) return GvGBidCheck::NotBiddingBefore;
  if (isExtension && BidsElsewhere(bidding, field)) return GvGBidCheck::CannotMoveNow;
  if (field.bid && field.bid->guild().id() == GuildUtils::OwnGuild()->guild().id()) return GvGBidCheck::HasHighestBid;
  return BidsElsewhere(bidding, field) ? GvGBidCheck::MovesBid : GvGBidCheck::MayBid;
}

const char* BidObjection(GvGBidCheck check) {
  switch (check) {
    case GvGBidCheck::NoPermission:
      return "Gvg/ErrorPermission";
    case GvGBidCheck::TooExpensive:
      return "Gvg/BiddingErrorLessGuildDodo";
    case GvGBidCheck::NotBiddingBefore:
      return "Gvg/BiddingErrorNotBiddingBefore";
    case GvGBidCheck::CannotMoveNow:
      return "Gvg/BiddingErrorChangeTargetInExtension";
    case GvGBidCheck::HasHighestBid:
      return "Gvg/BiddingErrorMaximumAmount";
    default:
      return nullptr;
  }
}

const char* BidAnswer(Code::Code code) {
  switch (code) {
    case Code::None:
      return "Gvg/BiddngSuccess";
    case Code::GvgBidNotEnoughDodoError:
      return "Gvg/BiddingErrorLessGuildDodo";
    case Code::GvgBidOntOfTermError:
      return "Gvg/BiddingErrorOutOfPeriod";
    case Code::GvgBidLessMaxValueError:
      return "Gvg/BiddngErrorChangeMaxPrice";
    case Code::GvgBidLeaderError:
      return "Gvg/BiddingErrorLeader";
    case Code::GvgBidAlreadyHaveHighestBidError:
      return "Gvg/BiddingErrorMaximumAmount";
    default:
      return "Gvg/BiddingError";
  }
}

int64_t TurnDigit(int64_t value, size_t digit, int step, int64_t limit) {
  int64_t place = 1;
  for (size_t i = 0; i < digit; ++i) place *= 10;
  const int64_t before = value / place % 10, after = (before + step + 10) % 10;
  return std::min(value + (after - before) * place, limit);
}

}  // namespace gvg
