// Checks of texts that players write for a guild, and the format of dates in its lists.

#pragma once

#include <string>

namespace guild {

inline constexpr size_t kNameMaxLength = 12, kJoinRequestTextMaxLength = 40;

// Return the term for the reason why a text isn't allowed, or null.
const char* FindFaultInName(const std::string& name);
const char* FindFaultInText(const std::string& text, size_t maxLength);

// For example "5 minutes ago"; the date if it is more than a day ago. Empty for an invalid date.
std::string GetDateString(const std::string& serverDate);

}  // namespace guild
