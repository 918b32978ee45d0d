// Formats values into texts, with the same notation in code, text tables and data: Format("{0:#,0} of {1}", count,
// name).
//
//   {0}  {0,8}  {0,-8}      the value's own text, padded on the left or on the right to a width
//   {0:PATTERN}             the value written by a pattern
//   {{  }}                  literal braces
//
// Patterns of numbers (shown digits are rounded, halves away from zero):
//   "0" a digit that is always shown, "#" one that may be missing, "," between them groups by thousands, "." the point,
//   "%" shows a fraction as a percentage, ";" separates the forms for positive, negative and zero,
//   D2 = "00", F2 = "0.00", N0 = "#,0", P1 = "#,0.0%", X8 = hexadecimal with eight digits.
// Patterns of dates: yyyy yy MMMM MMM MM M dddd ddd dd d HH H hh h mm m ss s f…fffffff tt.
// Patterns of time spans: d…, hh h mm m ss s f…fffffff.
// In every pattern "\" or quotes mark literal characters.
//
// The result doesn't depend on the locale: "," groups digits, "." is the decimal point, and names are English.

#pragma once

#include <concepts>
#include <functional>
#include <span>
#include <string>
#include <string_view>

namespace engine {

// A type with its own ToString function, with or without a pattern.
template <class T>
concept WritesByPattern = requires(const T& value, std::string_view pattern) {
  { value.ToString(pattern) } -> std::convertible_to<std::string>;
};
template <class T>
concept WritesItself = !WritesByPattern<T> && requires(const T& value) {
  { value.ToString() } -> std::convertible_to<std::string>;
};
template <class T>
concept Enumerator = std::is_enum_v<T>;

// A value to be formatted. It contains a copy, so it may be stored and formatted later.
class FormatValue {
 public:
  FormatValue(std::same_as<bool> auto value) : FormatValue(value ? "True" : "False") {}
  FormatValue(char value);
  FormatValue(int value);
  FormatValue(unsigned value);
  FormatValue(long value);
  FormatValue(unsigned long value);
  FormatValue(long long value);
  FormatValue(unsigned long long value);
  FormatValue(float value);
  FormatValue(double value);
  FormatValue(const char* value);
  FormatValue(std::string_view value);
  FormatValue(std::string value);
  FormatValue(Enumerator auto value) = delete;  // pass EnumName(value) or int(value) instead
  FormatValue(WritesByPattern auto value)
      : write([value](std::string_view pattern) { return value.ToString(pattern); }) {}
  FormatValue(WritesItself auto value) : write([value](std::string_view) { return value.ToString(); }) {}

  std::string ToString(std::string_view pattern = {}) const { return write(pattern); }

 private:
  std::function<std::string(std::string_view pattern)> write;
};

// Throws FormatError for an invalid placeholder or pattern, and for a placeholder without a value.
std::string FormatAll(std::string_view format, std::span<const FormatValue> values);

template <class... T>
std::string Format(std::string_view format, const T&... values) {
  const FormatValue all[] = {values...};
  return FormatAll(format, all);
}

// Formats a single value: ToString(1234, "#,0") returns "1,234".
inline std::string ToString(const FormatValue& value, std::string_view pattern = {}) { return value.ToString(pattern); }

}  // namespace engine
