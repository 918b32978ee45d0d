// Rules of the gacha that need no model.

#pragma once

#include "features/common/rewards/rules/bonus.h"
#include "features/economy/gacha/rules/gacha_model.h"

namespace proto {
class GachaResult;
}

namespace economy {

struct GachaHelper {
  static constexpr uint32_t MaxTicketQuantity = 10;  // spent by one confirmation

  // Whether a draw that is allowed once a game day is open, given the date of the last one.
  static bool CanDrawDate(const std::string& date, engine::DateTime now);
  // `resetType` 1 is every game day, 2 every week; any other never resets.
  static bool CanReset(uint32_t resetType, engine::DateTime last, engine::DateTime now);

  static bool HasLump(const pmaster::GachaOption& step) { return step.lump_price() != 0 || step.lump_num() != 0; }
  static uint32_t GroupWeight(const pmaster::GachaOption& step, uint32_t group);
  // Whether the guaranteed draw of the step's lump may come from this pool group.
  static bool IsGuaranteed(const pmaster::GachaOption& step, uint32_t group);
  // The lowest rarity of the guaranteed draw; none without a guarantee, or when it covers no entry of the pool.
  static std::optional<uint32_t> GetFixedMinRarity(const pmaster::GachaOption& step);

  static uint32_t GetTicketQuantity(uint32_t ticketItemId);  // both are 0 for id 0
  static uint32_t GetTicketIconId(uint32_t ticketItemId);
  static app::Currency ToCurrency(GachaPaymentType type);

  // The drawn rewards: those in the inventory first, then those in the present box.
  static common::Bonuses ConvertToRewards(const proto::GachaResult& result);
  // The bonus rewards of the draw. Those of a featured piece are marked.
  static common::Bonuses ConvertToBonuses(const proto::GachaResult& result, master::Rows<pmaster::GachaPickup> pickups);
};

}  // namespace economy
