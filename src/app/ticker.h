// The news ticker at the top of the screen, about other players' successes.

#pragma once

#include <functional>
#include <optional>

#include "app/text/localized_format_string.h"

namespace app {

// Looks up names and rarities of the items in the news.
struct TickerNames {
  std::function<std::string(uint32_t id)> equipment, rune;
  std::function<uint32_t(uint32_t id)> runeRarity;
};

// Tells whether the player has turned the ticker on.
bool ShowsTicker();
// Writes the text for a news item of the server (JSON); nothing if the item is incomplete or of an unknown kind.
std::optional<LocalizedFormatString> ReadTicker(std::string_view item, const TickerNames& names);

}  // namespace app
