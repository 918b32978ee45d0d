// A* search on a grid with eight neighbours. Server and clients must find the same route, so don't change the order of
// the neighbours or the heap's operations; a library's search would break ties differently.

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

  // Creates a grid of walkable cells.
  SpatialAStar(int width, int height);

  void ReplaceNode(Cell cell, bool isWalkable);
  bool IsWalkable(Cell cell) const { return nodes[IndexOf(cell)].isWalkable; }

  // Returns the route including start and goal; empty if there is none. A route may pass diagonally between two blocked
  // cells. Valid until the next search.
  std::span<const Cell> Search(Cell start, Cell goal);

  static double Heuristic(Cell from, Cell to);

 private:
  struct PathNode {
    double g = 0, f = 0;
    int id = 0;  // the order of queueing, which breaks ties
    int cameFrom = 0;
    uint32_t search = 0;  // the search that last opened this node, so that nodes needn't be reset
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
  int stride;  // includes a border of blocked nodes, which saves bounds checks
  std::vector<PathNode> nodes;
  std::vector<int> open;  // a binary heap
  std::vector<Cell> route;
  uint32_t search = 0;
  int queued = 0;
};

}  // namespace gvg
