// What players write for a guild, and dates in its lists.

#pragma once

#include <string>

namespace guild {

inline constexpr size_t kNameMaxLength = 12, kJoinRequestTextMaxLength = 40;

// Why a player can't write this for others to read: a term, or null. Names are short.
const char* FindFaultInName(const std::string& name);
const char* FindFaultInText(const std::string& text, size_t maxLength);

// "5 minutes ago", and from one day on the date. Empty when it can't be read.
std::string GetDateString(const std::string& serverDate);

}  // namespace guild
