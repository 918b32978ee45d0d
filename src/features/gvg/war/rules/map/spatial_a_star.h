// A* over a grid with eight neighbours. Every peer must find the same route, so the order of neighbours and the heap's
// exact moves are part of the rules; a library's search would break ties differently.

#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace gvg {

class SpatialAStar {
 public:
  struct Cell {
    int x, y;
    bool operator==(const Cell&) const = default;
  };

  // All cells are walkable.
  SpatialAStar(int width, int height);

  void ReplaceNode(Cell cell, bool isWalkable);
  bool IsWalkable(Cell cell) const { return nodes[IndexOf(cell)].isWalkable; }

  // From start to goal, both included; empty if there is no route. Only the entered cell must be walkable, so a route
  // may pass diagonally between two blocked ones. Valid until the next search.
  std::span<const Cell> Search(Cell start, Cell goal);

  static double Heuristic(Cell from, Cell to);

 private:
  struct PathNode {
    double g = 0, f = 0;
    int id = 0;  // order of queueing, which breaks ties
    int cameFrom = 0;
    uint32_t search = 0;  // in which it was last opened; saves resetting all nodes
    bool isClosed = false;
    bool isWalkable = false;
  };

  int IndexOf(Cell cell) const;
  Cell CellOf(int index) const { return {index % stride - 1, index / stride - 1}; }
  void Expand(int index, Cell goal);
  void TraceRoute(int start, int goal);

  bool Precedes(int a, int b) const;
  void Enqueue(int index);
  int Dequeue();

  int width, height;
  int stride;  // a border of blocked nodes saves the bounds checks
  std::vector<PathNode> nodes;
  std::vector<int> open;  // a binary heap
  std::vector<Cell> route;
  uint32_t search = 0;
  int queued = 0;
};

}  // namespace gvg
