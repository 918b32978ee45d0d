#include "engine/text/format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/errors.h"
#include "engine/text/decimal_digits.h"
#include "engine/text/scanner.h"

namespace engine {
namespace {

constexpr int kWidest = 1000;  // for texts from tables, where another digit could take gigabytes

template <class T>
std::string WriteHexadecimal(T value, std::string_view pattern) {
  char digits[16];
  const auto end = std::to_chars(digits, std::end(digits), std::make_unsigned_t<T>(value), 16).ptr;
  size_t width = 0;
  std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), width);
  if (width > kWidest) throw FormatError("\"" + std::string(pattern) + "\" is too wide.");
  std::string text(digits, end);
  if (pattern[0] == 'X') std::ranges::transform(text, text.begin(), [](char c) { return std::toupper(c); });
  return text.size() < width ? std::string(width - text.size(), '0') + text : text;
}

template <class T>
std::string WriteInteger(T value, std::string_view pattern) {
  if (pattern.empty()) return std::to_string(value);
  if (pattern[0] == 'X' || pattern[0] == 'x') return WriteHexadecimal(value, pattern);
  using Widest = std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>;
  return DecimalDigits(Widest(value)).ToString(pattern);
}

template <class T>
std::string WriteFloating(T value, std::string_view pattern) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
  return DecimalDigits(value).ToString(pattern);
}

size_t CountCharacters(std::string_view text) {
  return std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; });
}

std::string Aligned(std::string text, size_t width, bool toTheLeft) {
  const size_t length = CountCharacters(text);
  if (length >= width) return text;
  const std::string padding(width - length, ' ');
  return toTheLeft ? text + padding : padding + text;
}

// Formats the content of a placeholder: INDEX[,WIDTH][:PATTERN].
std::string WritePlaceholder(std::string_view placeholder, std::span<const FormatValue> values) {
  Scanner scanner(placeholder);
  const auto index = scanner.Number();
  std::optional<int> width = 0;
  bool toTheLeft = false;
  if (scanner.Accept(',')) {
    scanner.SkipSpaces();
    toTheLeft = scanner.Accept('-');
    width = scanner.Number();
  }
  const bool hasPattern = scanner.Accept(':');
  if (!index || !width || *width > kWidest || !(hasPattern || scanner.AtEnd()))
    throw FormatError("{" + std::string(placeholder) + "} is no placeholder.");
  if (static_cast<size_t>(*index) >= values.size())
    throw FormatError("{" + std::string(placeholder) + "} has no value among the " + std::to_string(values.size()) +
                      " given.");
  return Aligned(values[*index].ToString(scanner.Rest()), *width, toTheLeft);
}

std::string Write(std::string_view format, std::span<const FormatValue> values) {
  std::string text;
  text.reserve(format.size() + 16);
  while (true) {
    const size_t brace = format.find_first_of("{}");
    text += format.substr(0, brace);
    if (brace == std::string_view::npos) return text;
    const char c = format[brace];
    format.remove_prefix(brace + 1);
    if (format.starts_with(c)) {
      text += c;
      format.remove_prefix(1);
      continue;
    }
    const size_t end = format.find('}');
    if (c == '}' || end == std::string_view::npos)
      throw FormatError("it has a single brace; write {{ or }} for a brace.");
    text += WritePlaceholder(format.substr(0, end), values);
    format.remove_prefix(end + 1);
  }
}

}  // namespace

FormatValue::FormatValue(char value) : FormatValue(std::string(1, value)) {}
FormatValue::FormatValue(int value) : write([=](std::string_view pattern) { return WriteInteger(value, pattern); }) {}
FormatValue::FormatValue(unsigned value)
    : write([=](std::string_view pattern) { return WriteInteger(value, pattern); }) {}
FormatValue::FormatValue(long value) : write([=](std::string_view pattern) { return WriteInteger(value, pattern); }) {}
FormatValue::FormatValue(unsigned long value)
    : write([=](std::string_view pattern) { return WriteInteger(value, pattern); }) {}
FormatValue::FormatValue(long long value) : FormatValue(static_cast<long>(value)) {}
FormatValue::FormatValue(unsigned long long value) : FormatValue(static_cast<unsigned long>(value)) {}
FormatValue::FormatValue(float value)
    : write([=](std::string_view pattern) { return WriteFloating(value, pattern); }) {}
FormatValue::FormatValue(double value)
    : write([=](std::string_view pattern) { return WriteFloating(value, pattern); }) {}
FormatValue::FormatValue(const char* value) : FormatValue(std::string_view(value ? value : "")) {}
FormatValue::FormatValue(std::string_view value) : FormatValue(std::string(value)) {}
FormatValue::FormatValue(std::string value) : write([value = std::move(value)](std::string_view) { return value; }) {}

std::string FormatAll(std::string_view format, std::span<const FormatValue> values) {
  try {
    return Write(format, values);
  } catch (const FormatError& error) {
    throw FormatError("Can't format \"" + std::string(format) + "\": " + error.what());
  }
}

}  // namespace engine
