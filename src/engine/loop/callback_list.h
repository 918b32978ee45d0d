// A list of callbacks that run in the order of their addition. They may add and remove callbacks while running.

#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/rx/disposable.h"

namespace engine {

class CallbackList {
 public:
  rx::Disposable Add(std::function<void()> run);
  // Callbacks that are added during a run wait for the next one. Exceptions are logged.
  void Run();

 private:
  struct Entry {
    std::function<void()> run;
    bool active = true;
  };
  std::vector<std::shared_ptr<Entry>> entries;
};

// Calls the function and logs its exception, if any.
void RunContained(const std::function<void()>& run);

}  // namespace engine
