#include "engine/rx/disposable.h"

#include <algorithm>

#include "engine/loop/callback_list.h"

namespace engine::rx {

void Disposable::Dispose() const {
  if (IsDisposed()) return;
  const auto keep = state;  // `dispose` may destroy the last copy of this object
  const auto end = std::exchange(*keep, nullptr);
  RunContained(end);
}

Guard& Guard::operator=(Guard&& other) noexcept {
  const Guard old(std::exchange(held, std::exchange(other.held, {})));
  return *this;
}

void CompositeDisposable::Add(Disposable item) {
  if (disposed) return item.Dispose();
  if (items.size() >= sweepAt) {  // removes completed entries, so that they don't accumulate in long-lived owners
    std::erase_if(items, [](const Disposable& held) { return held.IsDisposed(); });
    sweepAt = std::max<size_t>(16, items.size() * 2);
  }
  items.push_back(std::move(item));
}

void CompositeDisposable::Remove(const Disposable& item) {
  std::erase(items, item);
  item.Dispose();
}

void CompositeDisposable::Clear() {
  for (const auto& item : std::exchange(items, {})) item.Dispose();
}

void CompositeDisposable::Dispose() {
  disposed = true;
  Clear();
}

SerialDisposable& SerialDisposable::operator=(Disposable next) {
  std::exchange(item, disposed ? Disposable() : next).Dispose();
  if (disposed) next.Dispose();
  return *this;
}

void SerialDisposable::Dispose() {
  disposed = true;
  std::exchange(item, Disposable()).Dispose();
}

}  // namespace engine::rx
