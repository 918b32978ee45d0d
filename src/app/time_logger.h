// How long the steps of something took, for finding what makes a screen slow to open:
//
//   TimeLogger logger;
//   { const auto step = logger.Trace("Load scene"); … }
//   engine::LogInfo(logger.Report());

#pragma once

#include <chrono>
#include <functional>
#include <string>
#include <vector>

namespace app {

class TimeLogger {
 public:
  using Duration = std::chrono::nanoseconds;
  using Clock = std::function<Duration()>;

  // Ends its step when it goes, be it in the middle of a task.
  class [[nodiscard]] Tracing {
   public:
    Tracing(TimeLogger& logger, size_t step) : logger(logger), step(step) {}
    ~Tracing() { logger.End(step); }
    Tracing(const Tracing&) = delete;
    Tracing& operator=(const Tracing&) = delete;

   private:
    TimeLogger& logger;
    size_t step;
  };

  explicit TimeLogger(Clock clock = [] { return std::chrono::steady_clock::now().time_since_epoch(); });

  Tracing Trace(std::string name);
  Duration Elapsed() const { return clock() - start; }
  // A line for each step: when it ended, how long it took, and its share of the whole as a bar. Empty without steps.
  std::string Report() const;

 private:
  struct Step {
    std::string name;
    Duration begin, end;
    bool isRunning = true;
  };
  void End(size_t step);

  Clock clock;
  Duration start;
  std::vector<Step> steps;
};

}  // namespace app
