// Points of the war field, ten units to a cell. Server and clients must get the same bits, so the choice of float or
// double in each function is part of the rules.

#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <optional>
#include <string>

namespace gvg {

struct Pos {
  float x = 0, y = 0;

  bool operator==(const Pos&) const = default;
  Pos operator+(Pos other) const { return {x + other.x, y + other.y}; }
  Pos operator-(Pos other) const { return {x - other.x, y - other.y}; }
  Pos operator*(float factor) const { return {x * factor, y * factor}; }
  Pos operator/(float divisor) const { return {x / divisor, y / divisor}; }

  static float Distance(Pos start, Pos end);
  // Counter-clockwise about the origin, to whole numbers.
  void Rotate(double degree);
  std::string ToString() const;
};

class PosUtil {
 public:
  static constexpr int kVirtualStickDivideNum = 16;

  // In whole units.
  static int Distance(Pos from, Pos to);
  static bool ChackRangeDistance(Pos from, Pos to, float length);  // strictly inside
  // Near enough to count as the same place.
  static bool Compare(Pos a, Pos b);

  static double Radian(Pos from, Pos to);
  static double Degree(Pos from, Pos to);
  static Pos Offset(double radian, float length);
  // May overshoot `to`.
  static Pos MovedPos(Pos from, Pos to, float speed) { return from + Offset(Radian(from, to), speed); }
  static Pos CenterPos(Pos a, Pos b) { return (a + b) * 0.5f; }
  static Pos Lerp(Pos start, Pos end, float t);
  // One cell from the target, on the side that faces `myPos`.
  static Pos GetAdjacentPos(Pos myPos, Pos targetPos);

  // As long as the field is wide. 0 points along +y; the others follow clockwise.
  static Pos VirtualStickMoveStep(int index);
};

// Touching at an end counts; parallel segments don't meet.
std::optional<Pos> LineSegmentsIntersection(Pos p1, Pos p2, Pos p3, Pos p4);
// The same in whole numbers up to a billion: decided exactly, and the point is the nearest.
std::optional<glm::ivec2> LineSegmentsIntersectionInt(glm::ivec2 p1, glm::ivec2 p2, glm::ivec2 p3, glm::ivec2 p4);

}  // namespace gvg
