// Measures the main thread's time for a thousand small requests, one after another, without the wait for the replies.

#include <benchmark/benchmark.h>

#include <thread>

#include "app/build_information/build_information.h"
#include "loopback/http_host.h"
#include "net/call.h"
#include "net/web_config.h"
#include "proto/nocontent.pb.h"
#include "support/fake_error_dialogs.h"
#include "support/fake_services.h"
#include "support/record.h"
#include "support/temporary_folder.h"

namespace net {
namespace {

void SendSmallRequest(benchmark::State& state) {
  const support::TemporaryFolder folder;
  const support::FakeServices services;
  engine::FrameLoop loop;
  loopback::HttpHost server;
  const auto reply = Record<proto::Nocontent>("stored_data: { generation: 7 player: { id: 3 dodo: 100 } }");
  server.On("/shop/buy", {.body = schema::Encode(reply), .headers = {{"X-Kelpa-Date", "1700000000"}}});
  support::FakeErrorDialogs::Use();
  ProtoHttpConfig::ChangeWorld({.domain = server.Url()});

  for (auto _ : state) {
    bool isAnswered = false;
    const Call<proto::Nocontent> call = Post("/shop/buy", {{"id", 5}, {"count", 1}});
    const auto sent = call.Subscribe([&](const auto&) { isAnswered = true; });
    while (!isAnswered) {
      state.PauseTiming();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      state.ResumeTiming();
      loop.Step(0.001);
    }
  }
  app::Hanger::ResetProcessState();
}
BENCHMARK(SendSmallRequest)->Iterations(1000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace net
