// Texts of the hub about the shop: packs that end soon, special sales, and the line on the shop's button.

#pragma once

#include <string>
#include <vector>

#include "engine/values/date_time.h"

namespace home {

// Reminds the player once per game day of daily and boost packs that end within three days.
struct DailyPackContinuePurchaseUtil {
  // Returns the names, each after a line break. Empty if no pack ends soon or the player was reminded today.
  static std::string GetDailyPackReminderText();
  static void SaveReminded();
};

// Returns the daily pack with an uncollected reward that ends first, as a shop item's id; 0 if there is none.
uint32_t FindWaitingDailyPack(engine::DateTime now);

// Returns the end times of the player's special sales that aren't sold out, in display order.
std::vector<engine::DateTime> GetDateTimeShopSpecialSale();

// Returns the line for this kind of player: returning, new or other. It may be empty.
std::string GetShopCatchCopy();

}  // namespace home
