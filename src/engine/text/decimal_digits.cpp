#include "engine/text/decimal_digits.h"

#include <charconv>
#include <cmath>
#include <vector>

#include "engine/errors.h"
#include "engine/text/pattern_reader.h"

namespace engine {
namespace {

// The digits that a section of a pattern describes.
struct Places {
  int whole = 0, wholeAlways = 0;  // places before the point, and how many of them always show a digit
  int decimals = 0, decimalsAlways = 0;
  int scale = 0;  // the power of ten by which the shown number is multiplied
  bool grouped = false;
};

Places CountPlaces(std::string_view section) {
  Places places;
  bool behindPoint = false;
  int commas = 0;
  for (PatternReader reader(section); reader.Next();) {
    if (reader.IsLiteral()) continue;
    const char c = reader.Current();
    if (c == '0' || c == '#') {
      if (behindPoint) {
        ++places.decimals;
        if (c == '0') places.decimalsAlways = places.decimals;
      } else {
        ++places.whole;
        if (c == '0' || places.wholeAlways) ++places.wholeAlways;
        places.grouped |= commas > 0;
        commas = 0;
      }
    } else if (c == ',' && places.whole && !behindPoint) {
      ++commas;
    } else if (c == '.') {
      behindPoint = true;
    } else if (c == '%') {
      places.scale += 2;
    }
  }
  places.scale -= 3 * commas;  // each comma at the end of the whole places divides by a thousand
  return places;
}

std::vector<std::string_view> SplitSections(std::string_view pattern) {
  std::vector<std::string_view> sections;
  auto begin = pattern.begin();
  for (PatternReader reader(pattern); reader.Next();) {
    if (!reader.Is(';')) continue;
    const auto next = reader.Rest().begin();
    sections.emplace_back(begin, next - 1);
    begin = next;
  }
  sections.emplace_back(begin, pattern.end());
  return sections;
}

// Converts "D3", "F2" and similar names to the patterns that they stand for.
std::string Spelled(std::string_view pattern) {
  const std::string_view count = pattern.substr(1);
  const bool isShort = std::isalpha(static_cast<unsigned char>(pattern[0])) && count.size() <= 2 &&
                       count.find_first_not_of("0123456789") == std::string_view::npos;
  if (!isShort) return std::string(pattern);

  const int digits = count.empty() ? -1 : std::stoi(std::string(count));
  const int decimals = digits < 0 ? 2 : digits;
  const std::string fraction = decimals ? "." + std::string(decimals, '0') : "";
  switch (pattern[0]) {
    case 'D':
    case 'd':
      return std::string(std::max(digits, 1), '0');
    case 'F':
    case 'f':
      return "0" + fraction;
    case 'N':
    case 'n':
      return "#,0" + fraction;
    case 'P':
    case 'p':
      return "#,0" + fraction + "%";
    default:
      throw FormatError("\"" + std::string(pattern) + "\" is no pattern for this number.");
  }
}

template <class T>
DecimalDigits Dissect(T value, int sureDigits) {
  char text[64];
  const bool isGreat = std::abs(value) >= std::pow(T(10), sureDigits);
  const auto end = isGreat
                       ? std::to_chars(text, std::end(text), value, std::chars_format::scientific).ptr
                       : std::to_chars(text, std::end(text), value, std::chars_format::scientific, sureDigits - 1).ptr;
  const std::string_view all(text, end);
  const size_t mark = all.find('e');
  std::string digits;
  for (const char c : all.substr(0, mark))
    if (c >= '0' && c <= '9') digits += c;
  int exponent = 0;
  std::from_chars(text + mark + (all[mark + 1] == '+' ? 2 : 1), end, exponent);
  return {std::move(digits), exponent + 1, std::signbit(value)};
}

}  // namespace

DecimalDigits::DecimalDigits(std::string digits, int point, bool negative)
    : digits(std::move(digits)), point(point), negative(negative) {
  Trim();
}

DecimalDigits::DecimalDigits(uint64_t value)
    : digits(std::to_string(value)), point(static_cast<int>(digits.size())), negative(false) {
  Trim();
}
DecimalDigits::DecimalDigits(int64_t value) : DecimalDigits(value < 0 ? -uint64_t(value) : uint64_t(value)) {
  negative = value < 0;
}
DecimalDigits::DecimalDigits(double value) : DecimalDigits(Dissect(value, 15)) {}
DecimalDigits::DecimalDigits(float value) : DecimalDigits(Dissect(value, 7)) {}

void DecimalDigits::Trim() {
  digits.erase(digits.find_last_not_of('0') + 1);
  const size_t leading = std::min(digits.find_first_not_of('0'), digits.size());
  digits.erase(0, leading);
  point = digits.empty() ? 0 : point - static_cast<int>(leading);
  negative = negative && !digits.empty();
}

char DecimalDigits::DigitAt(int power) const {
  const int index = point - 1 - power;
  return index >= 0 && index < static_cast<int>(digits.size()) ? digits[index] : '0';
}

void DecimalDigits::RoundTo(int decimals) {
  const int kept = point + decimals;
  if (kept >= static_cast<int>(digits.size())) return;
  const bool up = kept >= 0 && digits[kept] >= '5';
  digits.resize(std::max(kept, 0));
  if (up) {
    while (!digits.empty() && digits.back() == '9') digits.pop_back();
    if (digits.empty()) {
      digits = "1";
      ++point;
    } else {
      ++digits.back();
    }
  }
  Trim();
}

std::string DecimalDigits::ToString() const {
  std::string text(negative ? "-" : "");
  for (int power = std::max(point, 1) - 1; power >= 0; --power) text += DigitAt(power);
  const int decimals = static_cast<int>(digits.size()) - point;
  if (decimals > 0) text += '.';
  for (int i = 1; i <= decimals; ++i) text += DigitAt(-i);
  return text;
}

std::string DecimalDigits::ToString(std::string_view pattern) const {
  if (pattern.empty()) return ToString();
  const std::string spelled = Spelled(pattern);
  const auto sections = SplitSections(spelled);
  const auto sectionFor = [&](size_t index) { return index < sections.size() && !sections[index].empty() ? index : 0; };

  DecimalDigits shown = *this;
  size_t section = sectionFor(IsZero() ? 2 : negative ? 1 : 0);
  const Places places = CountPlaces(sections[section]);
  shown.point += IsZero() ? 0 : places.scale;
  shown.RoundTo(places.decimals);
  if (shown.IsZero() && sectionFor(2) == 2) return shown.WriteSection(sections[2]);
  if (section == 1) shown.negative = false;  // this section has its own sign
  return shown.WriteSection(sections[section]);
}

std::string DecimalDigits::WriteSection(std::string_view section) const {
  const Places places = CountPlaces(section);
  std::string text(negative ? "-" : "");
  int wholeLeft = std::max(point, places.wholeAlways);
  int placesLeft = places.whole;
  const auto writeWhole = [&](int upTo) {
    for (; wholeLeft >= upTo; --wholeLeft) {
      const int power = wholeLeft - 1;
      text += DigitAt(power);
      if (places.grouped && power > 0 && power % 3 == 0) text += ',';
    }
  };
  const int decimals = std::max(places.decimalsAlways, static_cast<int>(digits.size()) - point);
  int decimal = 0;
  bool behindPoint = false;
  for (PatternReader reader(section); reader.Next();) {
    const char c = reader.Current();
    if (reader.IsLiteral()) {
      text += c;
    } else if (c == '0' || c == '#') {
      if (!behindPoint)
        writeWhole(placesLeft--);
      else if (++decimal <= decimals)
        text += DigitAt(-decimal);
    } else if (c == '.') {
      if (behindPoint) continue;
      behindPoint = true;
      writeWhole(1);
      if (decimals > 0) text += '.';
    } else if (c != ',') {
      text += c;
    }
  }
  return text;
}

}  // namespace engine
