#include <benchmark/benchmark.h>

#include <boost/graph/adjacency_list.hpp>
#include <boost/graph/astar_search.hpp>

#include "features/gvg/war/rules/map/spatial_a_star.h"
#include "support/sample_war.h"

namespace gvg {
namespace {

using Cell = SpatialAStar::Cell;

// Forty players half a minute into a war, all of them walking.
void StepOfAFullWar(benchmark::State& state) {
  const support::SampleWarTables tables;
  world::WarServer server(1, support::kWarStart, 40);
  for (int step = 0; step < 30 * kFrameRate; ++step) server.Step();
  War war([&] { return server.Now(); });
  war.Restore(server.Model().GetBytes());
  for (auto _ : state) {
    for (auto& player : war.players) {
      player->virtualStickAngle = (player->playerNo + war.frame / 100) % PosUtil::kVirtualStickDivideNum;
      player->targetPos = {};
    }
    benchmark::DoNotOptimize(war.OnUpdate());
  }
}
BENCHMARK(StepOfAFullWar);

// The worst route: every fourth row is a wall with a gap at alternating ends, so nearly all cells are visited.
bool IsOpen(Cell cell) { return cell.y % 4 != 2 || cell.x == (cell.y % 8 == 2 ? kFieldSize - 1 : 0); }
constexpr Cell kStart{0, 0}, kGoal{kFieldSize - 1, kFieldSize - 1};
Cell CellAt(size_t id) { return {static_cast<int>(id % kFieldSize), static_cast<int>(id / kFieldSize)}; }

void WorstRoute(benchmark::State& state) {
  SpatialAStar grid(kFieldSize, kFieldSize);
  for (int id = 0; id < kCellCount; ++id) grid.ReplaceNode(CellAt(id), IsOpen(CellAt(id)));
  for (auto _ : state) state.counters["cells"] = static_cast<double>(grid.Search(kStart, kGoal).size());
}
BENCHMARK(WorstRoute)->Unit(benchmark::kMillisecond);

void WorstRouteWithBoostGraph(benchmark::State& state) {
  using Graph = boost::adjacency_list<boost::vecS, boost::vecS, boost::directedS, boost::no_property,
                                      boost::property<boost::edge_weight_t, double>>;
  struct Found {};
  struct StopAtGoal : boost::default_astar_visitor {
    void examine_vertex(size_t id, const Graph&) const {
      if (CellAt(id) == kGoal) throw Found();
    }
  };

  Graph graph(kCellCount);
  for (int id = 0; id < kCellCount; ++id) {
    const Cell from = CellAt(id);
    for (int y = std::max(from.y - 1, 0); y <= std::min(from.y + 1, kFieldSize - 1); ++y) {
      for (int x = std::max(from.x - 1, 0); x <= std::min(from.x + 1, kFieldSize - 1); ++x) {
        if (Cell{x, y} != from && IsOpen({x, y}))
          add_edge(id, CellId(x, y), SpatialAStar::Heuristic(from, {x, y}), graph);
      }
    }
  }
  std::vector<size_t> cameFrom(kCellCount);
  const auto estimate = [](size_t id) { return SpatialAStar::Heuristic(CellAt(id), kGoal); };
  for (auto _ : state) {
    try {
      boost::astar_search(graph, 0, estimate, boost::predecessor_map(cameFrom.data()).visitor(StopAtGoal()));
    } catch (Found) {
    }
  }
}
BENCHMARK(WorstRouteWithBoostGraph)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace gvg
