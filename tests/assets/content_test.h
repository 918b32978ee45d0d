// A fixture with a server that offers resources for download.

#pragma once

#include "app/bytes/md5.h"
#include "app/save_data/save_data.h"
#include "assets/downloads/game_path.h"
#include "assets/downloads/storage.h"
#include "engine/io/files.h"
#include "net/api_test.h"
#include "net/data_versions.h"

namespace assets {

struct ContentTest : net::ApiTest {
  ContentTest() { Start(); }

  // Starts the client up to the point where it needs the resources.
  void Start() {
    net::ProtoHttpConfig::ChangeWorld({.domain = server.Url()});
    GamePath::ContentServer() = server.Url();
    const auto loading = app::SaveData::Instance().LoadAsync();
    ASSERT_TRUE(StepUntil([&] { return loading.IsDone(); }));
    net::DataVersions::Instance().resource.wanted = version;
  }
  void Restart() {
    app::Hanger::ResetProcessState();
    Start();
  }

  // Adds a file to the content server and the list, and returns its hash.
  std::string Offer(uint32_t id, const std::string& content, const std::string& folder = "android") {
    const auto hash = app::Md5().Add(content).Digest();
    auto& info = (*list.mutable_resource())[id];
    info.set_hash(hash);
    info.set_size(static_cast<uint32_t>(content.size()));
    server.On("/" + folder + "/" + hash, loopback::Answers(content));
    return hash;
  }
  // Makes all added files the server's current list.
  void Publish(int64_t newVersion) { Publish(newVersion, list, list.resource().size()); }
  void Publish(int64_t newVersion, const pcommon::Resources& record, int count) {
    version = net::DataVersions::Instance().resource.wanted = newVersion;
    auto answer = net::Replies(record);
    answer.headers["X-Kelpa-App-Resource-Cnt"] = std::to_string(count);
    server.On("/resource/list/android", answer);
  }
  bool LoadList(bool isForced = false) {
    const auto loading = Storage::Instance().RequestResourceList(isForced);
    EXPECT_TRUE(StepUntil([&] { return loading.IsDone(); }));
    return loading.Get();
  }

  // Returns the number of requests for a path.
  int CallsOf(const std::string& path) const {
    return static_cast<int>(std::ranges::count(server.Calls(), path, &loopback::HttpCall::path));
  }
  std::filesystem::path File(const std::string& name) const { return folder / "Assets" / name; }

  int64_t version = 0;
  pcommon::Resources list;
  const engine::LogCapture log;
};

}  // namespace assets
