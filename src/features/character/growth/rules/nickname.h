// The rules for players' names.

#pragma once

#include <optional>
#include <string_view>

#include "app/text/localized_format_string.h"

namespace character {

inline constexpr size_t kMaxNicknameLength = 8;

bool HasNicknameLength(std::string_view nickname);
// Why the name is refused: forbidden words first, then characters that the game can't show.
std::optional<app::LocalizedFormatString> NicknameRefusal(std::string_view nickname);

}  // namespace character
