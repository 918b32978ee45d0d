// What the hub says about the shop: packs that run out, special sales, and the line on the shop's button.

#pragma once

#include <string>
#include <vector>

#include "engine/values/date_time.h"

namespace home {

// Once a game day the player is reminded of daily and boost packs that end within three days.
struct DailyPackContinuePurchaseUtil {
  // Each name after a line break. Empty when nothing is due, or the player was reminded today.
  static std::string GetDailyPackReminderText();
  static void SaveReminded();
};

// The shop item of the running daily pack that ends first, among those with today's reward still there; 0 without one.
uint32_t FindWaitingDailyPack(engine::DateTime now);

// The ends of the player's running special sales that aren't sold out, in display order.
std::vector<engine::DateTime> GetDateTimeShopSpecialSale();

// For a returning player, for a beginner, or for everybody. May be empty.
std::string GetShopCatchCopy();

}  // namespace home
