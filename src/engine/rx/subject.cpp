/*
 * Keeps the listeners of a subject and calls them in the order they were added, while they may
 * add, dispose or end during a call. Disposal turns a listener off at once, but its removal waits
 * until no emission is running. Ending closes the list for good, and a listener added later is
 * told the outcome directly.
 */
#include "engine/rx/subject.h"

namespace engine::rx {

Disposable Listeners::Add(std::shared_ptr<Listener> listener) {
  if (ended) {
    error ? listener->OnError(error) : listener->OnCompleted();
    return Disposable();
  }
  listeners.push_back(listener);
  listener->handle = Disposable([all = weak_from_this(), listener = std::weak_ptr(listener)] {
    if (const auto gone = listener.lock()) gone->active = false;
    if (const auto from = all.lock()) from->Sweep();
  });
  return listener->handle;
}

// Listeners aren't removed during an emission, as they may be running.
void Listeners::Sweep() {
  stale = publishing > 0;
  if (stale) return;
  // Destroyed at the end of the function, as their destructors may call back.
  std::vector<std::shared_ptr<Listener>> gone;
  for (auto& each : listeners) {
    if (!each->active) gone.push_back(std::move(each));
  }
  std::erase(listeners, nullptr);
}

void Listeners::Publish(const void* value) {
  if (ended || listeners.empty()) return;
  struct Telling {
    std::shared_ptr<Listeners> all;
    explicit Telling(std::shared_ptr<Listeners> listeners) : all(std::move(listeners)) { ++all->publishing; }
    ~Telling() {
      if (--all->publishing == 0 && all->stale) all->Sweep();
    }
  } telling(shared_from_this());
  // Listeners added during the loop lie beyond `count` and miss this value.
  const size_t count = listeners.size();
  for (size_t i = 0; i < count; ++i) {
    const Listener& listener = *listeners[i];
    if (listener.active) listener.OnNext(value);
  }
}

void Listeners::End(std::exception_ptr problem) {
  if (std::exchange(ended, true)) return;
  error = problem;
  const auto keep = shared_from_this();
  // A running emission still indexes into `listeners`, so the list is then copied instead of
  // emptied.
  const auto last = publishing > 0 ? listeners : std::exchange(listeners, {});
  for (const auto& listener : last) {
    // Skips listeners that an earlier one's callback has disposed.
    if (!std::exchange(listener->active, false)) continue;
    listener->handle.Dispose();
    problem ? listener->OnError(problem) : listener->OnCompleted();
  }
}

}  // namespace engine::rx
