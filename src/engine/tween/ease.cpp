/*
 * Turns a part of the time into a part of the change. The call operator clamps its input, answers
 * the special kinds itself and splits the number of the others into a family and a side. Families
 * define only their In variant, from which Shape mirrors the rest; the Flash kinds have their own
 * zigzag.
 */
#include "engine/tween/ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {
namespace {

constexpr double kPi = std::numbers::pi;
constexpr double kOvershoot = 1.70158;  // overshoots by a tenth
constexpr double kUsualWays = 2;

// The In variants of each family, which start slowly.
double Sine(double x, double) { return 1 - std::cos(x * kPi / 2); }
double Quad(double x, double) { return x * x; }
double Cubic(double x, double) { return x * x * x; }
double Quart(double x, double) { return x * x * x * x; }
double Quint(double x, double) { return x * x * x * x * x; }
// The formula gives about 0.001 at 0, so the start is set to exactly 0.
double Expo(double x, double) { return x <= 0 ? 0 : std::exp2(10 * (x - 1)); }
double Circ(double x, double) { return 1 - std::sqrt(1 - x * x); }
double Back(double x, double strength) {
  const double overshoot = strength > 0 ? strength : kOvershoot;
  return x * x * ((overshoot + 1) * x - overshoot);
}
double Elastic(double x, double strength) {
  if (x <= 0 || x >= 1) return x;
  // The amplitude is at least 1 because asin needs 1 / swing within its range. The phase makes the
  // curve arrive at exactly 1: a strength of 2 gives 0.025.
  const double swing = std::max(1.0, strength), period = 0.3;
  const double phase = period / (2 * kPi) * std::asin(1 / swing);
  return -swing * std::exp2(10 * (x - 1)) * std::sin((x - 1 - phase) * 2 * kPi / period);
}
double Bounce(double x, double) {
  // Reversed bounces: each is a parabola, half as long as the previous one.
  constexpr struct {
    double from, middle, height;
  } kJumps[] = {{1 - 1 / 2.75, 1, 1},
                {1 - 2 / 2.75, 1 - 1.5 / 2.75, 0.25},
                {1 - 2.5 / 2.75, 1 - 2.25 / 2.75, 0.0625},
                {0, 1 - 2.625 / 2.75, 0.015625}};
  // Finds the jump that contains x. For 0.5 that is the second: away is 0.125, so the result is
  // 0.25 - 0.015625 = 0.234375.
  for (const auto& jump : kJumps) {
    if (x < jump.from) continue;
    const double away = 2.75 * (x - jump.middle);
    return jump.height - away * away;
  }
  return 0;
}

using Family = double (*)(double, double);
// In the order of the Ease enum, since the call operator indexes it by number.
constexpr Family kFamilies[] = {Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce};

enum EaseSide { In, Out, InOut };

double Shape(Family in, EaseSide variant, double x, double strength) {
  switch (variant) {
    case In:
      return in(x, strength);
    case Out:
      return 1 - in(1 - x, strength);
    case InOut:
      // Two half-size curves that meet at 0.5; Quad at 0.75 gives 1 - 0.25 / 2 = 0.875.
      return x < 0.5 ? in(2 * x, strength) / 2 : 1 - in(2 - 2 * x, strength) / 2;
  }
  return x;
}

double Flash(Ease ease, double x, double strength) {
  const double ways = std::max(1.0, std::round(strength > 0 ? strength : kUsualWays));
  // The limit keeps x = 1 in the last way, with `done` at 1. An even number of ways therefore ends
  // at 0.
  const double way = std::min(std::floor(x * ways), ways - 1), done = x * ways - way;
  const double swing = std::fmod(way, 2) == 0 ? done : 1 - done;
  switch (ease) {
    case Ease::InFlash:
      return swing * x;
    case Ease::OutFlash:
      return swing * (1 - x);
    case Ease::InOutFlash:
      return swing * (1 - std::abs(2 * x - 1));
    default:
      return swing;
  }
}

}  // namespace

double Easing::operator()(double part) const {
  const double x = std::clamp(part, 0.0, 1.0);
  if (ease == Ease::Linear) return x;
  if (ease == Ease::Unset) return Shape(Quad, Out, x, 0);
  if (ease == Ease::AtOnce) return 1;
  if (ease == Ease::Custom) return curve.Evaluate(static_cast<float>(x));
  if (ease >= Ease::Flash) return Flash(ease, x, strength);
  // InOutCubic is 8 after InSine: 8 / 3 selects Cubic and 8 % 3 selects InOut.
  const int index = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
  return Shape(kFamilies[index / 3], static_cast<EaseSide>(index % 3), x, strength);
}

}  // namespace engine
