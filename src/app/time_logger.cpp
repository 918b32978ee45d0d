/*
 * Records named steps on a replaceable clock and prints them as aligned text. Trace opens a step
 * and returns a guard whose destructor calls End; Report may run while steps are still open.
 */
#include "app/time_logger.h"

#include <algorithm>
#include <cmath>

#include "engine/text/format.h"

namespace app {
namespace {

double Milliseconds(TimeLogger::Duration duration) {
  return std::chrono::duration<double, std::milli>(duration).count();
}

}  // namespace

// Calls the member, since the parameter has been moved from; this needs clock to be declared
// before start.
TimeLogger::TimeLogger(Clock clock) : clock(std::move(clock)), start(this->clock()) {}

TimeLogger::Tracing TimeLogger::Trace(std::string name) {
  steps.push_back({std::move(name), clock(), {}});
  // An index stays valid when the vector grows; a reference to the step would not.
  return {*this, steps.size() - 1};
}

void TimeLogger::End(size_t step) {
  steps[step].end = clock();
  steps[step].isRunning = false;
}

std::string TimeLogger::Report() const {
  if (steps.empty()) return "";
  const auto total = Elapsed();
  const auto longest = std::ranges::max(steps, {}, [](const Step& step) { return step.name.size(); }).name.size();
  std::string report;
  for (const auto& [name, begin, end, isRunning] : steps) {
    report += "[" + name + std::string(longest - name.size(), ' ') + "] ";
    if (isRunning) {
      report += "running now...\n";
      continue;
    }
    // A step of 50 ms in a total of 200 ms has the share 0.25, which gives 10 plus signs.
    const double share = total.count() > 0 ? Milliseconds(end - begin) / Milliseconds(total) : 0;
    report += engine::Format("{0:0,000.000}(ms) {1:0,000.000}(ms) ({2:00.00%}) ", Milliseconds(end - start),
                             Milliseconds(end - begin), share) +
              std::string(static_cast<size_t>(std::lround(share * 40)), '+') + "\n";
  }
  return report + engine::Format("(Total: {0:0.###}ms)", Milliseconds(total));
}

}  // namespace app
