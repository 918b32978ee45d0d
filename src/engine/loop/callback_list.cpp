#include "engine/loop/callback_list.h"

#include "engine/log.h"

namespace engine {

void RunContained(const std::function<void()>& run) {
  try {
    run();
  } catch (...) {
    LogException(std::current_exception());
  }
}

rx::Disposable CallbackList::Add(std::function<void()> run) {
  const auto entry = std::make_shared<Entry>(Entry{std::move(run), true});
  entries.push_back(entry);
  return rx::Disposable([weak = std::weak_ptr(entry)] {
    if (const auto gone = weak.lock()) gone->active = false;
  });
}

void CallbackList::Run() {
  const size_t count = entries.size();
  bool stale = false;
  for (size_t i = 0; i < count; ++i) {
    const auto entry = entries[i];
    if (entry->active) RunContained(entry->run);
    stale = stale || !entry->active;
  }
  if (stale) std::erase_if(entries, [](const auto& entry) { return !entry->active; });
}

}  // namespace engine
