// The pieces of skill descriptions: terms, names, and highlighted values.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "app/text/localized_format_string.h"

namespace character::skill_text {

// The term "SkillDetail/KEY" with its values. Throws FormatError when the translation asks for more values.
std::string FormatTerm(const std::string& key, std::vector<engine::FormatValue> values);
template <class... T>
std::string Text(const std::string& key, const T&... values) {
  return FormatTerm(key, {engine::FormatValue(values)...});
}
// "Target" and 3 name the term "SkillDetail/Target3".
inline std::string Numbered(const std::string& key, uint32_t number) { return key + std::to_string(number); }

std::string Colored(const std::string& text);
std::string TrimEnd(std::string text);
std::string Join(const std::vector<std::string>& parts, const std::string& separator);
// Joined with the language's list separator.
std::string Concat(const std::vector<std::string>& parts);

std::string ParamName(uint32_t targetParam);
std::string AilmentName(uint32_t ailmentKind);
std::string AttributeName(uint32_t attribute);
std::string RaceName(uint32_t race);
// Names the targets of a skill, from an EffectTarget and an EffectRange.
std::string RangeText(uint32_t target, uint32_t range);

// ---- highlighted values. These give an empty text for 0

std::string Percent(float fraction);      // 0.125 is "13%"; without a sign
std::string PercentDeal(float fraction);  // 0.125 is "12.50%"; without a sign
std::string Seconds(float seconds);
std::string Times(float times);
std::string MaxTimes(float times);
std::string MaxTimesShort(float times);
std::string BlockableLimit(float damage);
std::string OverableLimit(float damage);
std::string DamageReductionPercent(float fraction);
std::string MaxDamageLimit(float damage);
std::string OnceDamageMaxLimit(float damage);
std::string MathTimes(float factor);  // empty for every magnitude up to 1

// ---- these show any value

std::string SureMathTimes(float factor);
std::string Pass(float value);       // truncated
std::string PassFloat(float value);  // up to two decimals
std::string Lv(float level);
std::string ToPercentColor(float percent);  // 12.5 is "12.50%"; without a sign
std::string ToWholePercentColor(uint32_t percent);
std::string ToSecondsColor(float seconds);
std::string ToTimesColor(uint32_t times);
std::string ToBodiesColor(uint32_t count);

}  // namespace character::skill_text
