#include "app/text/number_text.h"

#include "engine/text/format.h"

namespace app {

std::string ToCommaString(int64_t num) { return engine::ToString(num, "#,0"); }

std::string ToSymbolNumber(int64_t num, CurrencyShortType type) {
  struct Sign {
    CurrencyShortType type;
    int64_t from, unit;
    bool hasDecimal;  // one decimal, while the whole part has one digit
    char letter;
  };
  static constexpr Sign signs[] = {{CurrencyShortType::G, 1'000'000'000, 1'000'000'000, true, 'G'},
                                   {CurrencyShortType::M, 1'000'000, 1'000'000, true, 'M'},
                                   {CurrencyShortType::K, 10'000, 1'000, false, 'K'}};
  for (const auto& sign : signs) {
    if (num < sign.from || type < sign.type) continue;
    const int64_t whole = num / sign.unit;
    const int64_t decimal = num % sign.unit / (sign.unit / 10);
    const bool showsDecimal = sign.hasDecimal && whole < 10 && decimal > 0;
    return ToCommaString(whole) + (showsDecimal ? "." + std::to_string(decimal) : "") + sign.letter;
  }
  return ToCommaString(num);
}

std::string ToStringAssignmentDefinitionId(uint32_t id) { return engine::ToString(id, "000000"); }
std::string ToStringAssignmentIndex(uint32_t id) { return engine::ToString(id, "#,0"); }
std::string ToStringPlayerTitleId(uint32_t id) { return engine::ToString(id, "00000"); }

std::string ToPlusStringIfReachMax(int64_t num, int64_t maxNum) {
  return num > maxNum ? std::to_string(maxNum) + "+" : std::to_string(num);
}

uint32_t WholePercent(float share) {
  constexpr double kFloatError = 1e-4;  // 0.53f is slightly less than 0.53
  const double percent = std::max(share * 100.0 + kFloatError, 0.0);
  return static_cast<uint32_t>(share < 1 ? std::min(percent, 99.0) : percent);
}

std::string ToPercentString(float num, unsigned decimalDigits) {
  return engine::ToString(num, "P" + std::to_string(decimalDigits));
}

std::string ReplaceSpaceToNoBreakSpace(std::string_view str) {
  std::string result;
  for (const char c : str) {
    if (c == ' ')
      result += "\u00A0";
    else
      result += c;
  }
  return result;
}

}  // namespace app
