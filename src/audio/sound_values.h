// Value types for volumes, lengths and positions of sounds.

#pragma once

#include <algorithm>
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/values/time_span.h"

namespace audio {

// A volume in percent.
class SoundVolume {
 public:
  static constexpr uint8_t kMin = 0, kMax = 100;

  explicit SoundVolume(int percent);  // throws ArgumentOutOfRange outside 0 to 100
  static SoundVolume FromFloat(float ratio);
  // An empty text means full volume; an invalid one throws FormatError.
  static SoundVolume Parse(std::string_view text);

  int Percent() const { return value; }
  float ToRatio() const { return static_cast<float>(value) / kMax; }
  std::string ToString() const;  // "080%"

  auto operator<=>(const SoundVolume&) const = default;

 private:
  uint8_t value;
};

// The name of a cue.
using SoundId = std::string;

class SoundLength {
 public:
  explicit SoundLength(engine::TimeSpan span = {}) : span(std::max(span, engine::TimeSpan())) {}
  static SoundLength Infinite();  // for looping cues; longer than any other

  bool IsInfinite() const { return isInfinite; }
  engine::TimeSpan Span() const { return span; }  // zero if it is infinite
  std::string ToString() const;

  auto operator<=>(const SoundLength&) const = default;

 private:
  bool isInfinite = false;
  engine::TimeSpan span;
};

// The played part of a sound, from 0 to 1.
class SoundNormalizedPosition {
 public:
  explicit SoundNormalizedPosition(double value = 0) : value(std::clamp(value, 0.0, 1.0)) {}

  double Value() const { return value; }
  std::string ToString() const;

  auto operator<=>(const SoundNormalizedPosition&) const = default;

 private:
  double value;
};

// The played part of a sound as a time.
class SoundDirectPosition {
 public:
  explicit SoundDirectPosition(engine::TimeSpan span = {}) : span(std::max(span, engine::TimeSpan())) {}
  static SoundDirectPosition InPreparation();  // less than any other position

  engine::TimeSpan Span() const { return span; }
  std::string ToString() const;

  // Returns 0 for an empty or infinite length.
  SoundNormalizedPosition operator/(const SoundLength& length) const;
  auto operator<=>(const SoundDirectPosition&) const = default;

 private:
  bool hasBegun = true;
  engine::TimeSpan span;
};

}  // namespace audio
