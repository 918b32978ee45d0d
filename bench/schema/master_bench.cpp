// Decodes the largest message of the game: the master data, 255 tables in one reply.

#include <benchmark/benchmark.h>
#include <google/protobuf/arena.h>

#include "pmaster/all.pb.h"
#include "schema/record.h"
#include "support/record.h"

namespace schema {

// Sample master data with 800 records in each table.
const std::string& MasterBytes() {
  static const std::string bytes = [] {
    pmaster::All master;
    FillRecord(master);
    const std::string oneRowEach = Encode(master);
    std::string rows;
    for (int i = 0; i < 800; ++i) rows += oneRowEach;
    return rows;
  }();
  return bytes;
}

void DecodeMaster(benchmark::State& state) {
  const std::string& bytes = MasterBytes();
  for (auto _ : state) benchmark::DoNotOptimize(Decode<pmaster::All>(bytes));
  state.SetBytesProcessed(state.iterations() * bytes.size());
}
BENCHMARK(DecodeMaster)->Unit(benchmark::kMillisecond);

// The baseline to compare with: protobuf's own parser with an arena.
void ParseMasterOnAnArena(benchmark::State& state) {
  const std::string& bytes = MasterBytes();
  for (auto _ : state) {
    google::protobuf::Arena arena;
    auto* master = google::protobuf::Arena::CreateMessage<pmaster::All>(&arena);
    benchmark::DoNotOptimize(master->ParseFromString(bytes));
  }
  state.SetBytesProcessed(state.iterations() * bytes.size());
}
BENCHMARK(ParseMasterOnAnArena)->Unit(benchmark::kMillisecond);

}  // namespace schema
