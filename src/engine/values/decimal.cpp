#include "engine/values/decimal.h"

#include <boost/multiprecision/cpp_int.hpp>
#include <charconv>
#include <cmath>

#include "engine/errors.h"
#include "engine/text/decimal_digits.h"

namespace engine {
namespace {

constexpr int MaxDigits = 28;
constexpr int SureFloatDigits = 7;

using Integer = boost::multiprecision::int256_t;

Integer PowerOfTen(int exponent) { return boost::multiprecision::pow(Integer(10), exponent); }

int CountDigits(const Integer& value) { return value == 0 ? 0 : static_cast<int>(abs(value).str().size()); }

Integer DivideHalfToEven(const Integer& value, const Integer& divisor) {
  Integer quotient, remainder;
  divide_qr(value, divisor, quotient, remainder);
  const Integer twice = abs(remainder) * 2;
  if (twice > divisor || (twice == divisor && quotient % 2 != 0)) quotient += value < 0 ? -1 : 1;
  return quotient;
}

}  // namespace

// An intermediate result, before it is rounded to 28 digits.
struct Decimal::Wide {
  Integer digits;
  int decimals;

  explicit Wide(const Decimal& value) : digits(value.digits), decimals(value.decimals) {}
  Wide(Integer digits, int decimals) : digits(std::move(digits)), decimals(decimals) {}

  Wide WithDecimals(int wanted) const { return {digits * PowerOfTen(wanted - decimals), wanted}; }

  Decimal Narrow() const {
    const int surplus = std::max(CountDigits(digits), decimals) - MaxDigits;
    if (surplus > decimals) throw ArgumentOutOfRange("decimal");
    if (surplus > 0) return Wide(DivideHalfToEven(digits, PowerOfTen(surplus)), decimals - surplus).Narrow();
    Decimal result;
    result.digits = static_cast<__int128>(digits);
    result.decimals = decimals;
    return result;
  }
};

Decimal::Decimal(float value) {
  if (!(std::abs(value) < 1e28f)) throw ArgumentOutOfRange("value");
  char text[32];
  const auto end = std::to_chars(text, std::end(text), value, std::chars_format::scientific, SureFloatDigits - 1).ptr;
  const std::string_view all(text, end);
  const size_t mark = all.find('e');
  const int exponent = std::stoi(std::string(all.substr(mark + 1)));
  Integer sure = 0;
  for (const char c : all.substr(0, mark))
    if (c >= '0' && c <= '9') sure = sure * 10 + (c - '0');
  if (value < 0) sure = -sure;
  const int wanted = SureFloatDigits - 1 - exponent;
  *this = wanted < 0 ? Wide(sure * PowerOfTen(-wanted), 0).Narrow() : Wide(sure, wanted).Narrow();
}

int64_t Decimal::Truncate() const {
  const Integer whole = Integer(digits) / PowerOfTen(decimals);
  using Limits = std::numeric_limits<int64_t>;
  return static_cast<int64_t>(std::clamp<Integer>(whole, Limits::min(), Limits::max()));
}

std::string Decimal::ToString(std::string_view pattern) const {
  const std::string all = abs(Integer(digits)).str();
  return DecimalDigits(all, static_cast<int>(all.size()) - decimals, digits < 0).ToString(pattern);
}

Decimal Decimal::operator-() const {
  Decimal result = *this;
  result.digits = -digits;
  return result;
}

Decimal operator+(const Decimal& a, const Decimal& b) {
  const int decimals = std::max(a.decimals, b.decimals);
  using Wide = Decimal::Wide;
  return Wide(Wide(a).WithDecimals(decimals).digits + Wide(b).WithDecimals(decimals).digits, decimals).Narrow();
}

Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }

Decimal operator*(const Decimal& a, const Decimal& b) {
  return Decimal::Wide(Integer(a.digits) * Integer(b.digits), a.decimals + b.decimals).Narrow();
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
  const int decimals = std::max(a.decimals, b.decimals);
  const int order =
      Decimal::Wide(a).WithDecimals(decimals).digits.compare(Decimal::Wide(b).WithDecimals(decimals).digits);
  return order <=> 0;
}

}  // namespace engine
