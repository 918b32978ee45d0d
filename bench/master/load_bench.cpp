// Measures loading the last run's file up to the first look-up, with tables as large as a real game's: 204,000 rows.

#include <benchmark/benchmark.h>

#include <random>

#include "app/bytes/encryption.h"
#include "app/singleton.h"
#include "engine/io/files.h"
#include "master/cache_file.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/all.pb.h"
#include "pmaster/item.pb.h"
#include "schema/record.h"

namespace master {
namespace {

pmaster::All MakeTables() {
  std::mt19937 random(1);
  pmaster::All all;
  for (uint32_t id = 1; id <= 60'000; ++id) {
    auto& text = *all.add_text_lang();
    text.set_id(id);
    text.set_text(std::string(50 + random() % 74, 'a' + random() % 26));
  }
  for (uint32_t id = 1; id <= 44'000; ++id) {
    auto& reward = *all.add_reward();
    reward.set_id(id / 2);
    reward.set_seq_id(id % 2);
    reward.set_target_type(random() % 25);
    reward.set_target_id(random() % 100'000);
    reward.set_quantity(random() % 1000);
    auto& group = *all.add_reward_group();
    group.set_id(id);
    group.set_reward_id(random() % 22'000);
  }
  for (uint32_t id = 1; id <= 50'000; ++id) {
    auto& monster = *all.add_wave_monster();
    monster.set_wave_id(id / 5);
    monster.set_seq_id(id % 5);
    monster.set_monster_id(random() % 3000);
    monster.set_wave_monster_reward_id(random() % 5000);
  }
  for (uint32_t id = 1; id <= 6'000; ++id) {
    auto& item = *all.add_item();
    item.set_id(id * 7);
    item.set_text_name(id);
    item.set_type(random() % 42);
    all.add_achievement()->set_id(id);
  }
  all.add_target_param()->set_id(1);
  return all;
}

struct Sample {
  CacheFile file{std::filesystem::temp_directory_path() / "master_bench.cache",
                 {.key = std::string(32, 'k'), .iv = std::string(16, 'v')}};
  std::string encoded = schema::Encode(MakeTables());
  std::string encrypted = app::Encrypt(encoded, file.cipher.iv, file.cipher.key);

  Sample() { file.Write(MakeTables()); }
  ~Sample() { std::filesystem::remove(file.path); }
  static const Sample& Instance() {
    static const Sample sample;
    return sample;
  }
};

void FromFileToFirstAnswer(benchmark::State& state) {
  const auto& sample = Sample::Instance();
  for (auto _ : state) {
    MasterRepository::Set(std::make_shared<MasterData>(sample.file.Read()));
    benchmark::DoNotOptimize(master::Find<pmaster::Item>(7));
    state.PauseTiming();
    app::Hanger::ResetProcessState();
    MasterRepository::Set(std::make_shared<MasterData>(schema::Decode<pmaster::All>("")));
    state.ResumeTiming();
  }
  state.counters["MB"] = static_cast<double>(sample.encoded.size()) / 1e6;
}
BENCHMARK(FromFileToFirstAnswer)->Unit(benchmark::kMillisecond);

void OnlyDecrypt(benchmark::State& state) {
  const auto& sample = Sample::Instance();
  for (auto _ : state)
    benchmark::DoNotOptimize(app::Decrypt(sample.encrypted, sample.file.cipher.iv, sample.file.cipher.key));
}
BENCHMARK(OnlyDecrypt)->Unit(benchmark::kMillisecond);

void OnlyParse(benchmark::State& state) {
  const auto& sample = Sample::Instance();
  for (auto _ : state) {
    auto all = std::make_unique<pmaster::All>();
    all->ParseFromString(sample.encoded);
    state.PauseTiming();
    all.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(OnlyParse)->Unit(benchmark::kMillisecond);

void WarmUp(benchmark::State& state) {
  const auto tables = Sample::Instance().file.Read();
  for (auto _ : state) {
    const MasterData data(tables);
    MasterCache::Build(data);
  }
}
BENCHMARK(WarmUp)->Unit(benchmark::kMillisecond);

void IndexedQuery(benchmark::State& state) {
  MasterRepository::Set(std::make_shared<MasterData>(Sample::Instance().file.Read()));
  std::mt19937 random(2);
  std::vector<uint32_t> ids(4096);
  for (auto& id : ids) id = 7 * (1 + random() % 6'000);
  size_t next = 0;
  for (auto _ : state) benchmark::DoNotOptimize(master::Find<pmaster::Item>(ids[next++ % ids.size()]));
}
BENCHMARK(IndexedQuery);

}  // namespace
}  // namespace master
