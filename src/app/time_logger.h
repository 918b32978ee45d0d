// Measures the steps of a longer operation, to find out what makes a screen slow to open:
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

  // Measures one step until it is destroyed, even if its task is cancelled.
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
  // One line for each step: its end, its duration, and its share of the whole as a bar. Empty without steps.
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
