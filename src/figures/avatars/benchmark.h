// A developer's timer for what happens again and again, such as building avatars: the averages of labelled steps.
// app::TimeLogger has the single steps of one thing.
//
//   Benchmark benchmark;
//   const auto avatar = benchmark.Run([&] { return Build(parts); }, "Build");
//   engine::LogInfo(benchmark.Dump());

#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <vector>

#include "app/time_logger.h"
#include "engine/task/task.h"

namespace figures {

class Benchmark {
 public:
  explicit Benchmark(app::TimeLogger::Clock clock = [] { return std::chrono::steady_clock::now().time_since_epoch(); });

  // A step that returns a task lasts until that is done.
  template <std::invocable F>
  auto Run(F&& step, std::string label) {
    if constexpr (std::is_same_v<std::invoke_result_t<F>, engine::Task<>>) {
      return RunTask(std::forward<F>(step), std::move(label));
    } else {
      const Measuring measuring(*this, std::move(label));
      return step();
    }
  }

  // One line, which begins with "o" if the average is below the expected time, else with "x". An unknown label is
  // logged, and gives an empty text.
  std::string Dump(const std::string& label, double expectedMilliseconds, bool clears = false);
  // A line for each label, in the order in which they came first.
  std::string Dump(bool clears = false);
  void Clear() { list.clear(); }

 private:
  struct KeyValue {
    std::string key;
    double milliseconds = 0;
    int64_t frameCount = 0;  // the first and the last one included
    int64_t memory = 0;      // bytes by which the heap has grown
  };
  class Measuring {
   public:
    Measuring(Benchmark& benchmark, std::string label);
    ~Measuring();
    Measuring(const Measuring&) = delete;
    Measuring& operator=(const Measuring&) = delete;

   private:
    Benchmark& benchmark;
    std::string label;
    int64_t memory;
    uint64_t frame;
    app::TimeLogger::Duration start;
  };

  engine::Task<> RunTask(std::function<engine::Task<>()> step, std::string label);

  app::TimeLogger::Clock clock;
  std::vector<KeyValue> list;
};

}  // namespace figures
