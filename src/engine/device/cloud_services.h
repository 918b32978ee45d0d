// Services of outside companies that hear of the client's life or talk to it. These have nobody behind them.

#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/rx/subject.h"
#include "engine/task/task.h"

namespace engine {

// Hears of crashes and of what led to them. Any thread may report.
class CrashReporter {
 public:
  virtual ~CrashReporter() = default;
  virtual void SetUserId(std::string_view /*id*/) {}
  virtual void SetKey(std::string_view /*key*/, std::string_view /*value*/) {}
  virtual void Log(std::string_view /*line*/) {}
  // An error that did not end the client.
  virtual void ReportError(std::string_view /*text*/, std::string_view /*stackTrace*/) {}
};

// Counts what players do.
class Analytics {
 public:
  using Parameters = std::vector<std::pair<std::string, int64_t>>;
  // Names that such services know by themselves.
  static constexpr const char* LevelUpEvent = "level_up";
  static constexpr const char* LevelParameter = "level";

  virtual ~Analytics() = default;
  virtual void LogEvent(std::string_view /*name*/, const Parameters& /*parameters*/ = {}) {}
};

// Messages that reach this installation by its token. Whoever stands behind it publishes on the main thread.
class PushMessages {
 public:
  virtual ~PushMessages() = default;
  // The current token; empty if there is none.
  virtual Task<std::string> FetchToken() { return Finished(std::string()); }

  rx::Subject<std::string> tokenReceived;
  rx::Subject<std::string> messageReceived;
};

// Links from outside that open the client at a certain place.
class DynamicLinks {
 public:
  virtual ~DynamicLinks() = default;
  // So that the link which started the app is not told again.
  virtual void ForgetLaunchLink() {}

  rx::Subject<std::string> received;
};

}  // namespace engine
