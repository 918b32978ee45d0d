// The world's web server. It answers requests for files at once, on its own threads and without a session. All other
// requests wait for the world's next step.

#pragma once

#include <atomic>
#include <functional>
#include <future>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "loopback/http_host.h"
#include "world/game_world.h"
#include "world/server/notice_pages.h"
#include "world/server/resources.h"

namespace world {

class HttpFrontend {
 public:
  struct Contents {
    const Resources& resources;
    std::filesystem::path notices;
    std::string etc;  // a proto.Etc: the addresses of the other services
  };
  HttpFrontend(Contents contents, std::function<int64_t()> unixNow, uint16_t port);
  ~HttpFrontend();

  // Answers the waiting calls, on the main thread. A call for which `answer` returns nothing keeps waiting.
  void AnswerWaiting(const std::function<std::optional<loopback::HttpAnswer>(const loopback::HttpCall&)>& answer);

  void SetMaintenance(bool isUnderWay) { isUnderMaintenance = isUnderWay; }
  void ChangeAnswers(const std::string& path, GameWorld::Change change);
  loopback::HttpHost& Host() { return http; }

 private:
  loopback::HttpAnswer Answer(const loopback::HttpCall& call);
  loopback::HttpAnswer WaitForAnswer(const loopback::HttpCall& call);
  std::optional<loopback::HttpAnswer> Changed(const loopback::HttpCall& call);
  loopback::HttpAnswer IsClosed(const std::string& message) const;
  std::optional<loopback::HttpAnswer> RefuseOtherVersion(const loopback::HttpCall& call) const;
  loopback::HttpAnswer ResourceList() const;

  const Resources& resources;
  const NoticePages notices;
  const std::string etc;
  const std::function<int64_t()> unixNow;
  std::atomic<bool> isUnderMaintenance = false;

  std::mutex guard;  // protects the next three
  std::map<std::string, GameWorld::Change> changes;
  std::vector<std::pair<loopback::HttpCall, std::promise<loopback::HttpAnswer>>> waiting;
  bool isClosed = false;

  loopback::HttpHost http;  // last, since it answers at once
};

}  // namespace world
