#include "app/numeric.h"

#include <algorithm>
#include <cmath>

#include "engine/values/rounding.h"

namespace app {
namespace {

float PowerOfTen(int exponent) { return static_cast<float>(std::pow(10.0, exponent)); }

}  // namespace

int Numeric::Digit(int x) {
  if (x == 0) return 1;
  return static_cast<int>(static_cast<float>(std::log10(std::abs(static_cast<double>(x))))) + 1;
}

int Numeric::CutHead(int x, int length) {
  return engine::TruncateTo<int>(static_cast<float>(x) / PowerOfTen(std::max(0, Digit(x) - length)));
}

uint32_t Numeric::Round(uint32_t x, int len) {
  return engine::TruncateTo<uint32_t>(static_cast<float>(x) / PowerOfTen(len));
}

uint32_t Numeric::Take(uint32_t x, int len) {
  return engine::TruncateTo<uint32_t>(std::fmod(static_cast<float>(x), PowerOfTen(len)));
}

int Numeric::MultipleCeil(int value, int n) {
  return n * engine::TruncateTo<int>(std::ceil(static_cast<float>(value) / static_cast<float>(n)));
}

float Numeric::StdDev(std::span<const float> values) {
  const auto count = static_cast<float>(values.size());
  float sum = 0, squares = 0;
  for (const float value : values) sum += value, squares += value * value;
  const float mean = sum / count;
  return std::sqrt(std::max(squares / count - mean * mean, 0.0f));
}

}  // namespace app
