/*
 * Estimates from above how long the lines of a path are, without flattening its curves. Read()
 * collects numbers behind a command letter until there are enough for one command, Draw() turns
 * them into corner points, and AddLine() adds their length and moves the pen. Relative commands
 * and reflected control points depend on the pen and control point that the command before left
 * behind, so commands must be handled in order.
 */
#include "engine/graphics/svg_path.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/vec2.hpp>
#include <numbers>
#include <utility>
#include <vector>

namespace engine {
namespace {

using Point = glm::dvec2;

struct Command {
  char letter;
  size_t numbers;
};
constexpr Command kCommands[] = {{'M', 2}, {'L', 2}, {'H', 1}, {'V', 1}, {'C', 6},
                                 {'S', 4}, {'Q', 4}, {'T', 2}, {'A', 7}};
constexpr size_t kLargeArc = 3, kArcEnd = 5;  // among the numbers of an arc

// The sum along both axes is never less than the straight distance: 3 across and 4 up count as 7,
// not 5.
double Distance(Point a, Point b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y); }

class PathReader {
 public:
  explicit PathReader(double longestLine) : longestLine(longestLine) {}

  SvgPathSize Read(std::string_view data) {
    char letter = 'L';  // of a polygon, which has only numbers
    std::vector<double> numbers;
    for (size_t at = 0; at < data.size();) {
      if (std::isalpha(static_cast<unsigned char>(data[at]))) {
        letter = data[at++];
        numbers.clear();
        if (letter == 'z' || letter == 'Z') AddLine(Distance(pen, start), {start});
        continue;
      }
      // The two flags of an arc are single digits that may touch what follows: in "a5 5 0 015 5"
      // they are 0 and 1, and the next number is 5. Hence only one character is read for each.
      const bool isFlag =
          std::toupper(letter) == 'A' && (numbers.size() == kLargeArc || numbers.size() == kLargeArc + 1);
      double number = 0;
      const char* const from = data.data() + at;
      const char* const rest = std::from_chars(from, isFlag ? from + 1 : data.data() + data.size(), number).ptr;
      if (rest == from) {  // a separator
        ++at;
        continue;
      }
      at += size_t(rest - from);
      numbers.push_back(std::isfinite(number) ? number : 0);
      const auto* const command = std::ranges::find(kCommands, char(std::toupper(letter)), &Command::letter);
      // Numbers behind an unknown letter or a "z" pile up without effect until the next letter
      // clears them.
      if (command == std::end(kCommands) || numbers.size() < command->numbers) continue;
      // Emptying the list lets a command repeat without its letter: "L1 1 2 2" draws two lines.
      Draw(letter, std::exchange(numbers, {}));
      // Further pairs behind a move are lines.
      if (letter == 'M') letter = 'L';
      if (letter == 'm') letter = 'l';
    }
    return size;
  }

 private:
  void Draw(char letter, const std::vector<double>& numbers) {
    const bool isRelative = std::islower(letter);
    const Point origin = isRelative ? pen : Point(0);
    const int kind = std::toupper(letter);
    std::vector<Point> corners;  // the curve stays between them
    // The first control point mirrors the last one. After a straight line that is the pen itself,
    // as AddLine() then puts both at the same place.
    if (kind == 'S' || kind == 'T') corners.push_back(2.0 * pen - control);
    if (kind == 'H') corners.emplace_back(origin.x + numbers[0], pen.y);
    if (kind == 'V') corners.emplace_back(pen.x, origin.y + numbers[0]);
    for (size_t i = kind == 'A' ? kArcEnd : 0; i + 1 < numbers.size(); i += 2)
      corners.push_back(origin + Point(numbers[i], numbers[i + 1]));
    if (kind == 'M') {
      start = pen = control = corners[0];
      return;
    }
    double length = 0;
    Point last = pen;
    for (const Point corner : corners) length += Distance(std::exchange(last, corner), corner);
    if (kind == 'A') {
      const double radius = std::max(std::abs(numbers[0]), std::abs(numbers[1]));
      // A small arc is at most half a circle over its chord. A large one may end close to its
      // start, so the chord alone would say little, and the diameter is added: with radius 5 and a
      // chord of 10, the result is 31.4 or 62.8.
      length = std::numbers::pi * (length + 2 * numbers[kLargeArc] * radius);
    }
    AddLine(length, corners);
  }

  void AddLine(double length, const std::vector<Point>& corners) {
    size.length += std::min(length, longestLine);
    ++size.lines;
    control = corners.size() > 1 ? corners[corners.size() - 2] : corners.back();
    pen = corners.back();
  }

  const double longestLine;
  SvgPathSize size;
  Point pen{0}, control{0}, start{0};  // the control point is that of the last curve
};

}  // namespace

SvgPathSize MeasureSvgPath(std::string_view data, double longestLine) { return PathReader(longestLine).Read(data); }

}  // namespace engine
