// Formats amounts, ids and percentages for players.

#pragma once

#include <cstdint>
#include <string>

namespace app {

// The largest unit to which an amount may be shortened.
enum class CurrencyShortType { K = 0, M = 1, G = 2, None = 10 };

// Formats 1234567 as "1,234,567".
std::string ToCommaString(int64_t num);
// Formats 12345 as "12K", and 1234567 as "1.2M", or as "1,234K" if `type` is K. Digits are cut off, never rounded up.
std::string ToSymbolNumber(int64_t num, CurrencyShortType type = CurrencyShortType::None);
// Formats 42 as "000042".
std::string ToStringAssignmentDefinitionId(uint32_t id);
// Formats 1234 as "1,234".
std::string ToStringAssignmentIndex(uint32_t id);
// Formats 42 as "00042".
std::string ToStringPlayerTitleId(uint32_t id);
// Formats amounts above a maximum of 99 as "99+".
std::string ToPlusStringIfReachMax(int64_t num, int64_t maxNum);
// Converts a share to percent, rounded down, so that only a complete one is 100.
uint32_t WholePercent(float share);
// Formats 0.125 with one decimal as "12.5%".
std::string ToPercentString(float num, unsigned decimalDigits);

// Prevents line breaks at the spaces of a label.
std::string ReplaceSpaceToNoBreakSpace(std::string_view str);

}  // namespace app
