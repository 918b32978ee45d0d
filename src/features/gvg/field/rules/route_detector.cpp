/*
 * Walks a line in equal steps along its longer axis and lets the other coordinate follow the
 * slope. Each overload fills its own static vector and returns a view of it, so callers share the
 * storage, and two threads must not use the same overload at once.
 */
#include "features/gvg/field/rules/route_detector.h"

#include <cmath>

#include "engine/values/rounding.h"

namespace gvg {
namespace {

int SignOf(int value) { return value < 0 ? -1 : 1; }
float Rounded(float value) { return static_cast<float>(engine::RoundHalfEven(value)); }

}  // namespace

std::span<const Cell> RouteDetector::SearchRoute(Cell start, Cell end) {
  static std::vector<Cell> route;
  route = {start};
  const int dx = end.x - start.x, dy = end.y - start.y;
  if (std::abs(dy) > std::abs(dx)) {
    const float slope = static_cast<float>(dx) / static_cast<float>(std::abs(dy));
    float x = static_cast<float>(start.x);
    for (int y = start.y + SignOf(dy); y != end.y; y += SignOf(dy)) {
      x += slope;
      route.push_back({static_cast<int>(Rounded(x)), y});
    }
  } else if (dx != 0) {
    // From (0, 0) to (4, 2) the slope is 0.5 and the route is (0, 0), (1, 0), (2, 1), (3, 2), (4,
    // 2). Halves go to the even number, and `y` itself stays unrounded so that errors don't add
    // up.
    const float slope = static_cast<float>(dy) / static_cast<float>(std::abs(dx));
    float y = static_cast<float>(start.y);
    for (int x = start.x + SignOf(dx); x != end.x; x += SignOf(dx)) {
      y += slope;
      route.push_back({x, static_cast<int>(Rounded(y))});
    }
  }
  // Added even if it equals the start, so a route has at least two entries.
  route.push_back(end);
  return route;
}

// The direction is rounded to half cells, so that a nearly straight line becomes straight.
std::span<const Pos> RouteDetector::SearchRoute(Pos start, Pos end) {
  static std::vector<Pos> route;
  const auto halfCells = [](float difference) {
    // If a cell were 30 long, a difference of (100, 10) would become (6, 0), and the line would
    // run straight along x.
    const int whole = engine::TruncateTo<int>(std::floor(difference)) / (kCellSize / 2);
    return static_cast<float>(whole);
  };
  const float qx = halfCells(end.x - start.x), qy = halfCells(end.y - start.y);
  const bool isAlongY = std::abs(qy) > std::abs(qx);
  const float longer = std::max(1.f, std::abs(isAlongY ? qy : qx));
  // The longer part of the step is one cell length. If both differences round to 0, the first step
  // already passes the end, and the route is just start and end.
  const Pos step = qx == 0 && qy == 0 ? Pos{kCellSize, 0} : Pos{qx / longer, qy / longer} * kCellSize;

  route = {start};
  const auto isBeforeEnd = [&](Pos point) {
    // Multiplying by the step makes one comparison work in both directions. Only the longer axis
    // counts, because the rounded direction can miss the end sideways.
    return isAlongY ? (end.y - point.y) * step.y > 0 : (end.x - point.x) * step.x > 0;
  };
  for (Pos point = start + step; isBeforeEnd(point); point = point + step) {
    const bool isStraight = step.x == 0 || step.y == 0;
    route.push_back(isStraight ? point : isAlongY ? Pos{Rounded(point.x), point.y} : Pos{point.x, Rounded(point.y)});
  }
  route.push_back(end);
  return route;
}

}  // namespace gvg
