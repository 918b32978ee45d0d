/*
 * Finds a route by taking the node with the lowest f from a binary heap and expanding its
 * neighbours until the goal itself is taken out. Search numbers its runs, and a node whose number
 * differs counts as untouched, whatever its other fields hold. The grid, heap and route buffers
 * are reused, so one object can't run two searches at once.
 */
#include "features/gvg/war/rules/map/spatial_a_star.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/errors.h"

namespace gvg {

SpatialAStar::SpatialAStar(int width, int height)
    : width(width), height(height), stride(width + 2), nodes(stride * (height + 2)) {
  // Opens the inner cells; the border keeps its default of blocked. A 3 by 2 grid has stride 5 and
  // 20 nodes, and cell (0, 0) is node 6.
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) ReplaceNode({x, y}, true);
  }
}

void SpatialAStar::ReplaceNode(Cell cell, bool isWalkable) { nodes[IndexOf(cell)].isWalkable = isWalkable; }

int SpatialAStar::IndexOf(Cell cell) const {
  if (cell.x < 0 || cell.y < 0 || cell.x >= width || cell.y >= height) throw engine::ArgumentOutOfRange("cell");
  return cell.x + 1 + (cell.y + 1) * stride;
}

double SpatialAStar::Heuristic(Cell from, Cell to) {
  const int dx = from.x - to.x, dy = from.y - to.y;
  return std::sqrt(dx * dx + dy * dy);
}

std::span<const SpatialAStar::Cell> SpatialAStar::Search(Cell start, Cell goal) {
  // Throws for a cell outside the grid before anything changes. A blocked start is still searched
  // from, but a blocked goal gives an empty route unless it equals the start.
  const int first = IndexOf(start), last = IndexOf(goal);
  ++search;
  queued = 0;
  open.clear();
  route.clear();

  nodes[first].g = 0;
  nodes[first].f = Heuristic(start, goal);
  Enqueue(first);
  while (!open.empty()) {
    const int best = Dequeue();
    if (best == last) {
      TraceRoute(first, last);
      break;
    }
    Expand(best, goal);
  }
  return route;
}

void SpatialAStar::Expand(int index, Cell goal) {
  static constexpr Cell kSteps[] = {{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}};
  nodes[index].isClosed = true;
  const Cell here = CellOf(index);
  for (const auto [dx, dy] : kSteps) {
    // Needs no bounds check: a step off the grid lands on the blocked border.
    const int next = index + dx + dy * stride;
    PathNode& node = nodes[next];
    const bool isNew = node.search != search;
    if (!node.isWalkable || (!isNew && node.isClosed)) continue;

    const double cost = nodes[index].g + (dx != 0 && dy != 0 ? std::numbers::sqrt2 : 1);
    // On equal cost the earlier predecessor stays; accepting ties would change routes.
    if (!isNew && cost >= node.g) continue;
    node.cameFrom = index;
    node.g = cost;
    node.f = cost + Heuristic({here.x + dx, here.y + dy}, goal);
    // An improved node keeps its place in the heap, as in the server's search.
    if (isNew) Enqueue(next);
  }
}

void SpatialAStar::TraceRoute(int start, int goal) {
  // The start is added separately because its cameFrom isn't set in this search and may be left
  // from an earlier one.
  for (int index = goal; index != start; index = nodes[index].cameFrom) route.push_back(CellOf(index));
  route.push_back(CellOf(start));
  std::ranges::reverse(route);
}

bool SpatialAStar::Precedes(int a, int b) const {
  return nodes[a].f < nodes[b].f || (nodes[a].f == nodes[b].f && nodes[a].id < nodes[b].id);
}

void SpatialAStar::Enqueue(int index) {
  nodes[index].search = search;
  nodes[index].isClosed = false;
  // Later nodes get higher ids, so of two nodes with equal f the one queued first leaves first.
  nodes[index].id = ++queued;
  open.push_back(index);
  for (size_t at = open.size() - 1; at > 0 && Precedes(open[at], open[(at - 1) / 2]); at = (at - 1) / 2) {
    std::swap(open[at], open[(at - 1) / 2]);
  }
}

int SpatialAStar::Dequeue() {
  const int best = open.front();
  // The last entry fills the root, then sinks below children that precede it. The heap must not be
  // empty.
  open.front() = open.back();
  open.pop_back();
  for (size_t at = 0; 2 * at + 1 < open.size();) {
    size_t child = 2 * at + 1;
    if (child + 1 < open.size() && Precedes(open[child + 1], open[child])) ++child;
    if (!Precedes(open[child], open[at])) break;
    std::swap(open[at], open[child]);
    at = child;
  }
  return best;
}

}  // namespace gvg
