// Interfaces to external services: crash reports, analytics, push messages, links. These defaults do nothing.

#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/rx/subject.h"
#include "engine/task/task.h"

namespace engine {

// Receives crashes and the log entries before them. It may be called on any thread.
class CrashReporter {
 public:
  virtual ~CrashReporter() = default;
  virtual void SetUserId(std::string_view /*id*/) {}
  virtual void SetKey(std::string_view /*key*/, std::string_view /*value*/) {}
  virtual void Log(std::string_view /*line*/) {}
  // Reports an error that didn't end the client.
  virtual void ReportError(std::string_view /*text*/, std::string_view /*stackTrace*/) {}
};

// Collects events of the player's behaviour.
class Analytics {
 public:
  using Parameters = std::vector<std::pair<std::string, int64_t>>;
  // Event and parameter names that analytics services predefine.
  static constexpr const char* LevelUpEvent = "level_up";
  static constexpr const char* LevelParameter = "level";

  virtual ~Analytics() = default;
  virtual void LogEvent(std::string_view /*name*/, const Parameters& /*parameters*/ = {}) {}
};

// Push messages to this installation, which a token identifies. Implementations publish on the main thread.
class PushMessages {
 public:
  virtual ~PushMessages() = default;
  // Returns the current token; empty if there is none.
  virtual Task<std::string> FetchToken() { return Finished(std::string()); }

  rx::Subject<std::string> tokenReceived;
  rx::Subject<std::string> messageReceived;
};

// Links from outside that open a certain screen of the client.
class DynamicLinks {
 public:
  virtual ~DynamicLinks() = default;
  // Forgets the link that started the app, so that it isn't reported again.
  virtual void ForgetLaunchLink() {}

  rx::Subject<std::string> received;
};

}  // namespace engine
