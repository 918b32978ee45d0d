/*
 * Evaluates a gradient by looking up colour and opacity separately in two sorted lists of keys,
 * both through Between, and joining the results. ReadValue fills both lists from the same rows.
 */
#include "engine/animation/gradient.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/scene/layout.h"
#include "engine/values/mix.h"

namespace engine {
namespace {

template <class Key, class T>
T Between(const std::vector<Key>& keys, T Key::* value, float time, Gradient::Mode mode, T none) {
  if (keys.empty()) return none;
  // Finds the first key at or after the time, so a Fixed key still applies at its own time: with
  // keys at 0.5 and 1, time 0.5 takes the first and 0.6 the second. When blending, `before` is
  // strictly earlier than `next`, so the divisor is above 0.
  const auto next = std::ranges::lower_bound(keys, time, {}, &Key::time);
  if (next == keys.end()) return keys.back().*value;
  if (next == keys.begin() || mode == Gradient::Mode::Fixed) return (*next).*value;
  const Key& before = *std::prev(next);
  return Mix(before.*value, (*next).*value, (time - before.time) / (next->time - before.time));
}

}  // namespace

Gradient::Gradient(std::vector<ColorKey> givenColors, std::vector<AlphaKey> givenAlphas, Mode mode)
    : colors(std::move(givenColors)), alphas(std::move(givenAlphas)), mode(mode) {
  std::ranges::stable_sort(colors, {}, &ColorKey::time);
  std::ranges::stable_sort(alphas, {}, &AlphaKey::time);
}

Color Gradient::Evaluate(float time) const {
  const Color color = Between(colors, &ColorKey::color, time, mode, kWhite);
  // Without alpha keys the result is opaque, whatever alpha the colour keys have.
  return color.WithAlpha(Between(alphas, &AlphaKey::alpha, time, mode, 1.0f));
}

void ReadValue(const Layout& layout, Gradient& gradient) {
  std::vector<std::vector<float>> keys;
  layout.Read(keys);
  std::vector<Gradient::ColorKey> colors;
  std::vector<Gradient::AlphaKey> alphas;
  for (const auto& key : keys) {
    if (key.size() != 5) throw FormatError("A gradient's key has five numbers.");
    colors.push_back({key[0], {key[1], key[2], key[3], key[4]}});
    alphas.push_back({key[0], key[4]});
  }
  gradient = Gradient(std::move(colors), std::move(alphas));
}

}  // namespace engine
