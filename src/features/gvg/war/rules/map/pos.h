// Positions on the war field, ten units per cell. Server and clients must calculate identical bits, so don't change
// float or double in any function.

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
  // Rotates counter-clockwise around the origin and rounds to whole numbers.
  void Rotate(double degree);
  std::string ToString() const;
};

class PosUtil {
 public:
  static constexpr int kVirtualStickDivideNum = 16;

  // The distance in whole units.
  static int Distance(Pos from, Pos to);
  static bool ChackRangeDistance(Pos from, Pos to, float length);  // true if the distance is less than `length`
  // Tells whether two positions are close enough to count as the same.
  static bool Compare(Pos a, Pos b);

  static double Radian(Pos from, Pos to);
  static double Degree(Pos from, Pos to);
  static Pos Offset(double radian, float length);
  // May overshoot `to`.
  static Pos MovedPos(Pos from, Pos to, float speed) { return from + Offset(Radian(from, to), speed); }
  static Pos CenterPos(Pos a, Pos b) { return (a + b) * 0.5f; }
  static Pos Lerp(Pos start, Pos end, float t);
  // The position one cell away from the target, on the side that faces `myPos`.
  static Pos GetAdjacentPos(Pos myPos, Pos targetPos);

  // A step as long as the field is wide. Index 0 points along +y; the others follow clockwise.
  static Pos VirtualStickMoveStep(int index);
};

// Segments that touch at an end intersect; parallel ones don't.
std::optional<Pos> LineSegmentsIntersection(Pos p1, Pos p2, Pos p3, Pos p4);
// For whole numbers up to a billion: the decision is exact, and the point is rounded to the nearest.
std::optional<glm::ivec2> LineSegmentsIntersectionInt(glm::ivec2 p1, glm::ivec2 p2, glm::ivec2 p3, glm::ivec2 p4);

}  // namespace gvg
