/*
 * Builds description fragments from localized terms and numbers formatted for display. Most value
 * helpers format the number, highlight it and, where needed, set it into a surrounding term. Zero
 * turns into an empty text at the innermost step and passes through the outer ones, so a caller
 * can append the result without testing the value first. All terms go through FormatTerm, which is
 * where a failing format is logged.
 */
#include "features/character/skills/rules/skill_text.h"

#include <cmath>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/localization.h"
#include "engine/values/rounding.h"
#include "master/enumeration_texts.h"
#include "proto/enum_system.pb.h"

namespace character::skill_text {
namespace {

std::string Percentage(float fraction, std::string_view pattern) {
  // The sign is dropped, so -0.2 and 0.2 read the same and the surrounding wording has to tell
  // them apart. Zero is tested before rounding, so 0.001 still gives a text.
  return fraction == 0 ? "" : Colored(engine::ToString(std::abs(fraction * 100), pattern) + "%");
}

// The whole term is highlighted.
std::string ColoredTerm(const std::string& key, float value) { return value == 0 ? "" : Colored(Text(key, value)); }

// Only the value inside the term is highlighted.
std::string TermAround(const std::string& key, const std::string& value) {
  // An empty value drops the whole term, which keeps wording without a number from appearing.
  return value.empty() ? "" : Text(key, value);
}

std::string Amount(float value) { return value == 0 ? "" : Colored(engine::ToString(value)); }

}  // namespace

std::string FormatTerm(const std::string& key, std::vector<engine::FormatValue> values) {
  try {
    return app::LocalizedFormatString("SkillDetail/" + key, std::move(values)).ToString();
  } catch (const engine::FormatError&) {
    engine::LogWarning(key + " parse error");
    // Rethrown after logging the key, so the caller learns of the failure and gets no partial
    // text.
    throw;
  }
}

std::string Colored(const std::string& text) { return "<color=#139A40>" + text + "</color>"; }

std::string TrimEnd(std::string text) {
  // For an empty or all-blank text the search gives npos, and adding 1 wraps it to 0, so
  // everything is erased.
  text.erase(text.find_last_not_of(" \t\r\n") + 1);
  return text;
}

std::string Join(const std::vector<std::string>& parts, const std::string& separator) {
  std::string joined;
  // Empty parts keep their separators: "a", "" and "b" joined with "/" give "a//b". An empty list
  // gives an empty text.
  for (size_t i = 0; i < parts.size(); ++i) joined += i == 0 ? parts[i] : separator + parts[i];
  return joined;
}

std::string Concat(const std::vector<std::string>& parts) { return Join(parts, Text("Comma")); }

std::string ParamName(uint32_t targetParam) { return master::Localize(proto::EnumGroup::TargetParam, targetParam); }
std::string AilmentName(uint32_t ailmentKind) { return master::Localize(proto::EnumGroup::StatusAilment, ailmentKind); }
std::string AttributeName(uint32_t attribute) { return master::Localize(proto::EnumGroup::Attribute, attribute); }
std::string RaceName(uint32_t race) { return master::Localize(proto::EnumGroup::Race, race); }

std::string RangeText(uint32_t target, uint32_t range) {
  // Target 2 and range 3 look for the combined term "Target2Range3" first.
  const std::string targetKey = Numbered("Target", target), rangeKey = Numbered("Range", range);
  // "all enemies" reads better than "an enemy" and a range.
  if (engine::HasTerm("SkillDetail/" + targetKey + rangeKey)) return Text(targetKey + rangeKey);
  // Nothing is put between the two terms, so any space has to come from the translations.
  return Text(targetKey) + Text(rangeKey);
}

std::string Percent(float fraction) { return Percentage(fraction, "###0"); }
std::string PercentDeal(float fraction) { return Percentage(fraction, "###0.00"); }
std::string Seconds(float seconds) { return seconds == 0 ? "" : ToSecondsColor(seconds); }
std::string Times(float times) { return ColoredTerm("Times", times); }
// Times has already highlighted the number with its unit, so the outer term stays in the normal
// color.
std::string MaxTimes(float times) { return TermAround("MaxTimes", Times(times)); }
std::string MaxTimesShort(float times) { return TermAround("MaxTimesShort", Times(times)); }
std::string BlockableLimit(float damage) { return ColoredTerm("BlockableLimit", std::abs(damage)); }
std::string OverableLimit(float damage) { return ColoredTerm("OverableLimit", std::abs(damage)); }
std::string DamageReductionPercent(float fraction) { return TermAround("DamageReductionPercent", Percent(fraction)); }
std::string MaxDamageLimit(float damage) { return TermAround("MaxDamageLimit", Amount(damage)); }
std::string OnceDamageMaxLimit(float damage) { return TermAround("OnceDamageMaxLimit", Amount(damage)); }
// Factors of 1, 0.5 and -1 give nothing, while 1.5 and -2 are shown.
std::string MathTimes(float factor) { return std::abs(factor) <= 1 ? "" : SureMathTimes(factor); }

// The number is formatted before it enters the term, so the pattern here sets the decimals: 2
// reads "2.0" and 1.25 stays "1.25".
std::string SureMathTimes(float factor) { return Colored(Text("MathTimes", engine::ToString(factor, "#0.0#"))); }
std::string Pass(float value) { return Colored(std::to_string(engine::TruncateTo<int32_t>(value))); }
std::string PassFloat(float value) { return Colored(engine::ToString(value, "0.##")); }
// Truncated first, so the term receives a whole number.
std::string Lv(float level) { return Colored(Text("Lv", engine::TruncateTo<int32_t>(level))); }
// Takes percent and not a fraction: 12.5 here reads like 0.125 in PercentDeal.
std::string ToPercentColor(float percent) { return Colored(engine::ToString(std::abs(percent), "0.00") + "%"); }
std::string ToWholePercentColor(uint32_t percent) { return Colored(std::to_string(percent) + "%"); }
// Number and unit share one highlight. Unlike Seconds, this also shows 0.
std::string ToSecondsColor(float seconds) { return Colored(engine::ToString(seconds) + Text("Second")); }
std::string ToTimesColor(uint32_t times) { return Colored(Text("Times", times)); }
std::string ToBodiesColor(uint32_t count) { return Colored(Text("Bodies", count)); }

}  // namespace character::skill_text
