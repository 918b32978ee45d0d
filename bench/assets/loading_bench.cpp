// Measures requests for assets that are already loaded, as the rows of a list make them while scrolling.

#include <benchmark/benchmark.h>

#include "assets/loaders/asset_loader.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/loop/frame_loop.h"
#include "support/fake_services.h"

namespace assets {
namespace {

struct Client {
  Client() {
    loop.StepUntil([&] { return icon.IsExistData(); });
  }
  ~Client() { app::Hanger::ResetProcessState(); }

  const support::FakeServices services;
  engine::FrameLoop loop;
  const AssetRequest wanted{
      .dataPath = "commonresources", .names = {"classicon_01"}, .option = Option::FromStreamingAssets};
  const AsyncLoadingRequest icon = AsyncLoadingManager::Instance().Request(wanted);
};

void RequestCached(benchmark::State& state) {
  const Client client;
  for (auto _ : state) {
    const auto request = AsyncLoadingManager::Instance().Request(client.wanted);
    benchmark::DoNotOptimize(request.GetData<engine::Sprite>());
    request.Dispose();
  }
}
BENCHMARK(RequestCached);

void LoadCached(benchmark::State& state) {
  const Client client;
  const AssetLoader<engine::Sprite> loader(client.wanted);
  const AssetPath path("commonresources", "classicon_01");
  rx::SerialDisposable loading;
  for (auto _ : state) {
    loading = loader.Load(path).Subscribe([](const engine::SpritePtr& icon) { benchmark::DoNotOptimize(icon.get()); });
  }
}
BENCHMARK(LoadCached);

}  // namespace
}  // namespace assets
