// How long a bought pack still runs.

#pragma once

#include <cstdint>
#include <string>

namespace puser {
class ShopItem;
}

namespace economy {

// Whether a shop item of that type (a proto::ShopItemType::Enum) runs for a time once it is bought.
bool IsTimedPack(uint32_t shopItemType);

// Whether it ends after a number of days. The others run until the player has collected each of their steps.
bool EndsWithItsDays(uint32_t shopItemType);

// The days left, a begun one included.
int RemainingPackDays(const puser::ShopItem& pack);
std::string PackEndText(const puser::ShopItem& pack);  // "January 5"

// A running pack can be extended until it has so many days.
inline constexpr int kMostPackDays = 57;

}  // namespace economy
