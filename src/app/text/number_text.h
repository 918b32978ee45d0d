// How the game writes amounts, identifiers and percentages.

#pragma once

#include <cstdint>
#include <string>

namespace app {

// How far an amount may be shortened; the greatest allowed sign, or any.
enum class CurrencyShortType { K = 0, M = 1, G = 2, None = 10 };

// 1234567 is "1,234,567".
std::string ToCommaString(int64_t num);
// 12345 is "12K", 1234567 is "1.2M", or "1,234K" when `type` ends at K. Digits are cut, never rounded up.
std::string ToSymbolNumber(int64_t num, CurrencyShortType type = CurrencyShortType::None);
// 42 is "000042".
std::string ToStringAssignmentDefinitionId(uint32_t id);
// 1234 is "1,234".
std::string ToStringAssignmentIndex(uint32_t id);
// 42 is "00042".
std::string ToStringPlayerTitleId(uint32_t id);
// "99+" beyond a maximum of 99.
std::string ToPlusStringIfReachMax(int64_t num, int64_t maxNum);
// Rounded down, so that only a complete share is 100.
uint32_t WholePercent(float share);
// 0.125 with one decimal is "12.5%".
std::string ToPercentString(float num, unsigned decimalDigits);

// Keeps a label from breaking its lines at spaces.
std::string ReplaceSpaceToNoBreakSpace(std::string_view str);

}  // namespace app
