/*
 * Keeps volumes, lengths and positions within their ranges and turns them into text. An infinite
 * length and a position in preparation are flags beside a zero span, and comparisons look at the
 * flag before the span. Dividing a position by a length gives the played part.
 */
#include "audio/sound_values.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/parse_number.h"
#include "engine/values/rounding.h"

namespace audio {

SoundVolume::SoundVolume(int percent) : value(static_cast<uint8_t>(percent)) {
  // Tests the original number, not the stored byte: 300 is stored as 44, which would pass.
  if (percent < kMin || percent > kMax) throw engine::ArgumentOutOfRange("value");
}

SoundVolume SoundVolume::FromFloat(float ratio) {
  // Ratios outside the range are clamped rather than rejected: 1.5 gives 100. Halves go to the
  // even neighbour, so 0.125 gives 12.
  return SoundVolume(std::clamp<int>(engine::TruncateTo<int>(engine::RoundHalfEven(ratio * kMax)), kMin, kMax));
}

SoundVolume SoundVolume::Parse(std::string_view text) {
  if (text.empty()) return SoundVolume(kMax);
  const auto percent = engine::ParseNumber<int>(text);
  if (!percent) throw engine::FormatError("A volume is a whole number. (source: " + std::string(text) + ")");
  return SoundVolume(*percent);
}

std::string SoundVolume::ToString() const { return engine::ToString(Percent(), "000") + "%"; }

SoundLength SoundLength::Infinite() {
  SoundLength length;
  length.isInfinite = true;
  return length;
}

std::string SoundLength::ToString() const {
  return isInfinite ? "(infinite)" : engine::ToString(span.TotalSeconds(), "0.000");
}

std::string SoundNormalizedPosition::ToString() const { return engine::ToString(value, "0.0000"); }

SoundDirectPosition SoundDirectPosition::InPreparation() {
  SoundDirectPosition position;
  position.hasBegun = false;
  return position;
}

std::string SoundDirectPosition::ToString() const {
  return hasBegun ? engine::ToString(span.TotalSeconds(), "0.00") : "(in preparation)";
}

SoundNormalizedPosition SoundDirectPosition::operator/(const SoundLength& length) const {
  // An infinite length has a zero span, so this one check covers it and the empty length, and
  // avoids dividing by zero. 3 of 12 seconds give 0.25.
  const double seconds = length.Span().TotalSeconds();
  return SoundNormalizedPosition(seconds > 0 ? span.TotalSeconds() / seconds : 0);
}

}  // namespace audio
