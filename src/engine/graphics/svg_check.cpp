#include "engine/graphics/svg_check.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>
#include <utility>
#include <vector>

#include "engine/errors.h"
#include "engine/graphics/svg_path.h"
#include "engine/text/blank.h"

namespace engine {
namespace {

// Memory and time grow with these. The game's own documents have up to 13 kB.
constexpr size_t kLargestDocument = 64 << 10, kMostLetters = 1000;
constexpr size_t kMostGroups = 100;  // inside each other, as the rasteriser ignores those beyond 128
// Products of numbers and scales overflow beyond these limits, and a gradient then reads outside its colours.
constexpr double kLargestNumber = 1e6, kLargestScale = 1e4, kSmallestView = 0.01;
constexpr size_t kLongestExponent = 3;  // "e12"
constexpr double kWidestStroke = 2;  // relative to the picture, as round joins of wide lines have thousands of corners
// How often the lines of a path may cross the picture, squared: in each row, those that it crosses are sorted.
constexpr double kMostCrossings = 3000 * 3000;
constexpr double kMostPasses = 3;    // of one line or curve through a row
constexpr double kLettersLines = 8;  // of the letter's height

constexpr std::string_view kBlanks = " \t\r\n\f\v";
// The attributes whose numbers the rasteriser uses. Others, such as ids and colours, may contain any digits.
constexpr std::string_view kNumeric =
    " d points transform gradientTransform viewBox x y width height rx ry cx cy r x1 y1 x2 y2 fx fy offset opacity "
    "font-size stroke-width stroke-dashoffset stroke-miterlimit ";

bool IsE(char letter) { return letter == 'e' || letter == 'E'; }

// Removes everything up to the separator, and returns it without that.
std::string_view Cut(std::string_view& text, std::string_view separators) {
  const size_t end = std::min(text.find_first_of(separators), text.size());
  const auto front = text.substr(0, end);
  text.remove_prefix(std::min(end + 1, text.size()));
  return front;
}

// Returns the absolute values of all numbers, whatever separates them.
std::vector<double> ReadNumbers(std::string_view text) {
  std::vector<double> numbers;
  const char* const end = text.data() + text.size();
  for (const char* at = text.data(); at != end;) {
    double value = 0;
    const auto [rest, error] = std::from_chars(at, end, value);
    if (rest == at || (error == std::errc() && !std::isfinite(value))) {  // no number, or the word "nan"
      ++at;
      continue;
    }
    // The rasteriser reads 0e999 as zero times infinity, and allows blanks before an exponent.
    const std::string_view exponent(std::find_if(at, rest, IsE), rest);
    const bool isApart = end - rest > 1 && IsE(*rest) && kBlanks.find(rest[1]) != kBlanks.npos;
    if (isApart || (exponent.size() > kLongestExponent && exponent[1] != '-'))
      throw FormatError("it has a number with a large exponent.");
    if (error == std::errc() && std::abs(value) > kLargestNumber)
      throw FormatError("it has a number beyond a million.");
    numbers.push_back(std::abs(value));
    at = rest;
  }
  return numbers;
}

// Returns by how much the functions of a transform may enlarge something; each of them counts as `least` or more.
double ScaleOf(std::string_view transform, double least) {
  double scale = 1;
  while (!transform.empty()) {
    const auto function = Cut(transform, "(");
    std::vector<double> given = ReadNumbers(Cut(transform, ")"));
    given.resize(std::max<size_t>(given.size(), 4));
    if (function.find("scale") != function.npos) scale *= std::max({given[0], given[1], least});
    if (function.find("matrix") != function.npos) scale *= std::max({given[0] + given[2], given[1] + given[3], least});
    if (function.find("skew") != function.npos) scale *= 1 + std::abs(std::tan(given[0] * std::numbers::pi / 180));
  }
  return scale;
}

// Reads tags exactly as the rasteriser does, which is more tolerant than XML.
class SvgReader {
 public:
  explicit SvgReader(double side) : view(side) {}

  double Read(std::string_view document) {
    while (!document.empty()) {
      const size_t text = Trim(Cut(document, "<")).size();
      letters += text;
      crossings += std::pow(kLettersLines * double(text) * fontSize, 2);
      ReadTag(Cut(document, ">"));
    }
    if (letters > kMostLetters) throw FormatError("it has too much text.");
    if (widestStroke > kWidestStroke * view) throw FormatError("it has a line that is wider than the picture.");
    if (crossings > kMostCrossings * view * view) throw FormatError("its lines cross the picture too often.");
    return layers;
  }

 private:
  struct Style {
    double scale = 1, strokeWidth = 1;
    double size = 1;              // the scale, or less if shapes were also made smaller
    double fill = 1, stroke = 0;  // what they cost: zero if there is none
  };

  void ReadTag(std::string_view tag) {
    SkipBlanks(tag);
    const auto name = Cut(tag, kBlanks);
    if (name == "/g" && groups.size() > 1) groups.pop_back();
    if (name.empty() || name.find_first_of("/?!") == 0) return;
    Style style = groups.back();
    path = {};
    fontSize = 0;
    for (SkipBlanks(tag); !tag.empty() && tag[0] != '/'; SkipBlanks(tag)) {
      const auto attribute = Cut(tag, " \t\r\n\f\v=");
      const size_t start = std::min(tag.find_first_of("\"'"), tag.size());
      const std::string_view quote = tag.substr(start, 1);
      tag.remove_prefix(start + quote.size());
      ReadAttribute(attribute, Cut(tag, quote), style);
    }
    if (style.scale > kLargestScale) throw FormatError("it enlarges its shapes too much.");
    if (style.stroke > 0) widestStroke = std::max(widestStroke, style.strokeWidth * style.scale);
    if (name == "g" && tag.empty()) groups.push_back(style);
    if (groups.size() > kMostGroups) throw FormatError("its groups are nested too deeply.");
    if (name != "g") AddShape(style);
  }

  void AddShape(const Style& style) {
    layers += style.fill + style.stroke;
    fontSize *= style.size;
    // Both edges of a line are drawn, and a join at each end.
    const double joins = 8 * style.strokeWidth * double(path.lines);
    if (style.fill > 0) crossings += std::pow(2 * path.length * style.size, 2);
    if (style.stroke > 0) crossings += std::pow((2 * path.length + joins) * style.size, 2);
  }

  void ReadAttribute(std::string_view name, std::string_view value, Style& style) {
    if (name == "style") {
      while (!value.empty()) {
        auto setting = Cut(value, ";");
        const auto key = Trim(Cut(setting, ":"));
        if (key != "style") ReadAttribute(key, Trim(setting), style);
      }
    }
    if (name == "fill") style.fill = CostOf(value);
    if (name == "stroke") style.stroke = CostOf(value);
    // A line may be divided into any number of dashes.
    if (name == "stroke-dasharray" && value != "none") throw FormatError("it has a dashed line.");
    if (kNumeric.find(' ' + std::string(name) + ' ') == kNumeric.npos) return;
    const std::vector<double> numbers = ReadNumbers(value);
    if (name == "d" || name == "points") path = MeasureSvgPath(value, kMostPasses * view);
    if (name.ends_with("ransform")) {
      style.scale *= ScaleOf(value, 1);
      style.size *= ScaleOf(value, 0);
    }
    if (name == "font-size") fontSize = std::max(fontSize, numbers.empty() ? 0 : numbers[0]);
    if (name == "stroke-width" && !numbers.empty()) style.strokeWidth = numbers[0];
    if (name == "viewBox" && numbers.size() == 4) {
      const double side = std::min(numbers[2], numbers[3]);
      if (side < kSmallestView) throw FormatError("its viewBox is too small.");
      view = std::exchange(hasViewBox, true) ? std::min(view, side) : side;
    }
  }

  // A gradient takes about twice as long as a colour.
  static double CostOf(std::string_view paint) { return paint == "none" ? 0 : paint.starts_with("url") ? 2 : 1; }

  static void SkipBlanks(std::string_view& text) {
    text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
  }

  std::vector<Style> groups = {{}};  // that are open, with the document's own
  size_t letters = 0;                // outside tags
  SvgPathSize path;                  // of the current tag
  double fontSize = 0;               // of the current tag
  double widestStroke = 0, crossings = 0, layers = 0;
  double view;  // the shorter side, as a picture may be stretched
  bool hasViewBox = false;
};

}  // namespace

double CheckSvg(std::string_view document, double side) {
  if (document.size() > kLargestDocument) throw FormatError("it is larger than 64 kB.");
  return SvgReader(side).Read(document);
}

}  // namespace engine
