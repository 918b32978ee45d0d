// One gacha as the player has left it: its rows, its steps and the player's draws so far. It is a snapshot; screens
// make new ones when they start.

#pragma once

#include "app/clock/app_date_time.h"
#include "app/currency.h"
#include "features/economy/passes/rules/advertisement.h"
#include "master/look_up.h"
#include "master/queries/gacha.h"
#include "net/api/enumerations.h"
#include "pmaster/gacha.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/enumeration.h"

namespace economy {

using master::GachaDailyFree;
using net::GachaDrawMode;

enum class GachaType : uint8_t { Normal = 0, Stepup = 1 };
enum class GachaPaymentType : uint8_t { PaidOrb = 1, Orb = 2, Yell = 3, Ticket = 98, Ad = 99 };
// Which pool groups the guaranteed draw of a lump comes from.
enum class GachaFixedLotType : uint8_t { None = 0, GroupMore, GroupSpec, GroupPossession };

// The mode that a draw is sent with, and its price.
struct GachaOffer {
  GachaDrawMode mode;
  uint32_t price;
  bool operator==(const GachaOffer&) const = default;
};

// Questions about days take the time, so that the local world can ask them with its own.
class GachaModel {
 public:
  using DateTime = engine::DateTime;

  // `history` is empty for a player who never drew. Throws ArgumentError for a gacha without options.
  GachaModel(const pmaster::Gacha& row, puser::GachaHistory history);

  const pmaster::Gacha& Master() const { return *row; }
  uint32_t Id() const { return row->id(); }
  GachaType Type() const { return MaxStep() > 1 ? GachaType::Stepup : GachaType::Normal; }
  GachaPaymentType PaymentType() const { return schema::Known<GachaPaymentType>(row->payment_type()); }
  GachaDailyFree DailyFree() const { return schema::Known<GachaDailyFree>(row->daily_free()); }
  Advertisement GetAdvertisement() const;
  bool IsExpired(DateTime now = app::AppDateTime::Now()) const;  // true before its start, too

  // ---- steps, counted from 1
  uint32_t MaxStep() const { return static_cast<uint32_t>(options.size()); }
  uint32_t GetLumpNextStep() const;  // beyond MaxStep when a gacha that doesn't loop is used up
  const pmaster::GachaOption& GetOptionByStep(uint32_t step) const;
  const pmaster::GachaOption& CurrentOption() const;  // the row of the next step, or else of the last one
  master::Rows<pmaster::GachaPickup> Pickups() const { return pickups; }  // by priority, highest first

  // ---- what can be drawn
  bool CanDraw(DateTime now = app::AppDateTime::Now()) const;
  bool CanDrawFree(DateTime now = app::AppDateTime::Now()) const;
  bool CanDrawSinglePaid(DateTime now = app::AppDateTime::Now()) const;
  bool CanDrawSingleFree(DateTime now = app::AppDateTime::Now()) const;  // the free draw of the day
  bool CanDrawLumpFree(DateTime now = app::AppDateTime::Now()) const;
  bool CanDrawLump(DateTime now = app::AppDateTime::Now()) const;
  uint32_t GetSingleFreeRemainingCount() const;
  uint32_t GetLumpFreeRemainingCount() const;
  uint32_t GetLumpLimitedRemainingCount(DateTime now = app::AppDateTime::Now()) const;  // 0 without a limit
  bool IsFirstLump() const { return history.lump_count() == 0; }

  // The next draw, priced in the gacha's currency. The free draw of the day comes before the other free ones, and those
  // before a discount.
  GachaOffer SingleOffer(DateTime now = app::AppDateTime::Now()) const;
  GachaOffer LumpOffer(DateTime now = app::AppDateTime::Now()) const;

  // ---- what comes with a draw
  bool HasSingleBonus() const { return row->single_bonus_reward() != 0; }
  bool HasLumpBonus() const;
  bool HasPickupBonus() const;
  bool HasBonus() const { return HasSingleBonus() || HasLumpBonus() || HasPickupBonus(); }

  // ---- the ceiling exchange
  bool HasExchange() const { return row->gacha_exchange_id() != 0; }
  uint32_t GetOwnedPoint() const { return history.exchange_point(); }
  uint32_t PointsPerDraw() const;
  master::List<pmaster::GachaPool> ExchangeCandidates() const;
  bool HasShowDialogExChangePoint() const;  // the points are enough for one of them

 private:
  const pmaster::Gacha* row;
  master::List<pmaster::GachaOption> options;
  master::List<pmaster::GachaPickup> pickups;
  puser::GachaHistory history;
};

}  // namespace economy
