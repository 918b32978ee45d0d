// Counts finished loads, and shows the progress to a player who has to wait.

#pragma once

#include <vector>

#include "engine/rx/property.h"
#include "engine/task/task.h"

namespace battle {

struct ProgressValue {
  float Rate() const { return max < 1 ? 0 : static_cast<float>(current) / static_cast<float>(max); }
  bool IsCompleted() const { return current == max; }
  bool operator==(const ProgressValue&) const = default;

  int current = 0;
  int max = 0;
};

class PreloadProgress {
 public:
  // Replaces the earlier steps. A failed step counts as finished, because the battle loads the file again and reports
  // the error.
  void Start(std::vector<engine::Task<>> steps);
  rx::Observable<ProgressValue> Observe() const { return value; }

  // Shows the loading gauge while steps are unfinished.
  engine::Task<> WaitUntilCompleted() const;

 private:
  engine::Task<> Count(std::vector<engine::Task<>> steps);

  rx::ReactiveProperty<ProgressValue> value;
  rx::SerialDisposable counting;
};

}  // namespace battle
