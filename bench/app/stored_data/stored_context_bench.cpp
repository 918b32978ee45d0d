#include "app/stored_data/stored_context.h"

#include <benchmark/benchmark.h>

#include "proto/stored_data.pb.h"
#include "schema/record.h"

namespace app {
namespace {

std::shared_ptr<const proto::StoredData> Equipments(uint64_t first, int count, bool whole) {
  proto::StoredData data;
  auto& table = *data.mutable_equipment();
  for (uint64_t id = first; id < first + count; ++id) {
    auto& equipment = (whole ? *table.mutable_list() : *table.mutable_add())[id];
    equipment.set_id(id);
    equipment.set_equipment_id(static_cast<uint32_t>(id % 1000));
  }
  return schema::Decode<proto::StoredData>(schema::Encode(data));
}

void MergeLogin(benchmark::State& state) {
  const auto delta = Equipments(1, 20'000, true);
  for (auto _ : state) {
    StoredContext stored;
    stored.Merge(delta);
  }
}
BENCHMARK(MergeLogin)->Unit(benchmark::kMillisecond);

void MergeDelta(benchmark::State& state) {
  StoredContext stored;
  stored.Merge(Equipments(1, 20'000, true));
  const auto delta = Equipments(10'000, 10, false);
  for (auto _ : state) stored.Merge(delta);
}
BENCHMARK(MergeDelta)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace app
