/*
 * Does the plane geometry of the war field: distances, directions, steps along a direction and
 * crossings of segments. Radian measures an angle from +x towards +y, and Offset turns such an
 * angle back into a step, so the two together move a position towards another. Nothing is kept
 * between calls except the table of stick steps, which is built on first use.
 */
#include "features/gvg/war/rules/map/pos.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/ext/vector_int2_sized.hpp>
#include <numbers>

#include "engine/checked.h"
#include "engine/text/format.h"
#include "engine/values/rounding.h"
#include "features/gvg/war/rules/constants.h"

namespace gvg {

using std::numbers::pi;

float Pos::Distance(Pos start, Pos end) {
  const Pos d = start - end;
  return std::sqrt(d.x * d.x + d.y * d.y);
}

void Pos::Rotate(double degree) {
  // Both coordinates are calculated from the old x and y before the assignment; setting x first
  // would spoil y. (10, 0) turned by 90 degrees becomes (0, 10).
  const double angle = degree * 2 * pi / 360;
  *this = {static_cast<float>(engine::RoundHalfEven(x * std::cos(angle) - y * std::sin(angle))),
           static_cast<float>(engine::RoundHalfEven(x * std::sin(angle) + y * std::cos(angle)))};
}

std::string Pos::ToString() const { return engine::Format("({0}, {1})", x, y); }

int PosUtil::Distance(Pos from, Pos to) {
  const double dx = to.x - from.x, dy = to.y - from.y;
  // Truncates, so (0, 0) to (3, 3) gives 4, not 4.24.
  return engine::TruncateTo<int>(std::sqrt(dx * dx + dy * dy));
}

bool PosUtil::ChackRangeDistance(Pos from, Pos to, float length) {
  const Pos d = to - from;
  // Comparing squares saves the root. A distance of exactly `length` is outside.
  return d.x * d.x + d.y * d.y < length * length;
}

bool PosUtil::Compare(Pos a, Pos b) { return std::abs(a.x - b.x) < 3 && std::abs(a.y - b.y) < 3; }

double PosUtil::Radian(Pos from, Pos to) { return std::atan2(double{to.y - from.y}, double{to.x - from.x}); }
double PosUtil::Degree(Pos from, Pos to) { return Radian(from, to) * 180 / pi; }

Pos PosUtil::Offset(double radian, float length) {
  return {static_cast<float>(std::cos(radian) * length), static_cast<float>(std::sin(radian) * length)};
}

Pos PosUtil::Lerp(Pos start, Pos end, float t) {
  // A vertical line would divide by zero below, where y is derived from the x already reached.
  if (start.x == end.x) return {start.x, start.y + (end.y - start.y) * t};
  const float x = start.x + (end.x - start.x) * t;
  return {x, start.y + (end.y - start.y) * (x - start.x) / (end.x - start.x)};
}

Pos PosUtil::GetAdjacentPos(Pos myPos, Pos targetPos) {
  const double degree = Degree(targetPos, myPos);
  // Sector 0 is within 45 degrees of +x and sector 3 or more is at least 135 degrees away from it;
  // between them the sign picks +y or -y. Equal positions give degree 0 and thus the +x side.
  const int sector = engine::TruncateTo<int>(std::abs(degree) / 45);
  if (sector == 0) return targetPos + Pos{kCellSize, 0};
  if (sector >= 3) return targetPos - Pos{kCellSize, 0};
  return degree > 0 ? targetPos + Pos{0, kCellSize} : targetPos - Pos{0, kCellSize};
}

Pos PosUtil::VirtualStickMoveStep(int index) {
  static const auto steps = [] {
    std::array<Pos, kVirtualStickDivideNum> table;
    // Index 0 is 90 degrees, index 4 is 0 (+x) and index 8 is -90.
    for (int i = 0; i < kVirtualStickDivideNum; ++i)
      table[i] = Offset((4 - i) * 22.5 * pi / 180, kFieldSize * kCellSize);
    return table;
  }();
  return engine::At(steps, index);
}

std::optional<Pos> LineSegmentsIntersection(Pos p1, Pos p2, Pos p3, Pos p4) {
  const Pos d1 = p2 - p1, d2 = p4 - p3, between = p3 - p1;
  const float denominator = d1.x * d2.y - d1.y * d2.x;
  if (denominator == 0) return std::nullopt;
  // u is the share of the way from p3 to p4, t the one from p1 to p2; both must lie within 0 to 1.
  const float u = (d1.y * between.x - d1.x * between.y) / denominator;
  const float t = (between.x * d2.y - between.y * d2.x) / denominator;
  if (u < 0 || u > 1 || t < 0 || t > 1) return std::nullopt;
  return p1 + d1 * t;
}

std::optional<glm::ivec2> LineSegmentsIntersectionInt(glm::ivec2 p1, glm::ivec2 p2, glm::ivec2 p3, glm::ivec2 p4) {
  using Wide = glm::i64vec2;
  const auto cross = [](Wide a, Wide b) { return a.x * b.y - a.y * b.x; };
  // Widened before subtracting: differences reach 2 billion and a cross product 8e18, which still
  // fits 64 bits.
  const Wide d1 = Wide(p2) - Wide(p1), d2 = Wide(p4) - Wide(p3), between = Wide(p3) - Wide(p1);
  const int64_t denominator = cross(d1, d2);
  if (denominator == 0) return std::nullopt;
  const auto isWithin = [denominator](int64_t numerator) {
    // Compares numerators instead of dividing, which keeps the decision exact; a negative
    // denominator reverses the range.
    return denominator > 0 ? 0 <= numerator && numerator <= denominator : denominator <= numerator && numerator <= 0;
  };
  const int64_t t = cross(between, d2);
  if (!isWithin(t) || !isWithin(cross(between, d1))) return std::nullopt;
  const double share = static_cast<double>(t) / static_cast<double>(denominator);
  return p1 + glm::ivec2(glm::round(glm::dvec2(d1) * share));
}

}  // namespace gvg
