// News about other players, which run across the top of the screen.

#pragma once

#include <functional>
#include <optional>

#include "app/text/localized_format_string.h"

namespace app {

// What the tables of game design say about the things in the news.
struct TickerNames {
  std::function<std::string(uint32_t id)> equipment, rune;
  std::function<uint32_t(uint32_t id)> runeRarity;
};

// Whether the player wants to see them.
bool ShowsTicker();
// The line that the server's item makes (JSON); none for an item that lacks something or is of an unknown kind.
std::optional<LocalizedFormatString> ReadTicker(std::string_view item, const TickerNames& names);

}  // namespace app
