// Callbacks that run in the order they came and may add or end each other while they run.

#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/rx/disposable.h"

namespace engine {

class CallbackList {
 public:
  rx::Disposable Add(std::function<void()> run);
  // What is added meanwhile waits for the next time. Errors are logged.
  void Run();

 private:
  struct Entry {
    std::function<void()> run;
    bool active = true;
  };
  std::vector<std::shared_ptr<Entry>> entries;
};

// Runs it and logs what it throws.
void RunContained(const std::function<void()>& run);

}  // namespace engine
