#include "features/dungeons/menu/rules/back_command.h"

#include <utility>

namespace dungeons {

BackCommandByObservable::BackCommandByObservable(const rx::Observable<rx::Unit>& backEvents) {
  subscriptions << backEvents.Subscribe([this](auto) { Back(); });
}

rx::Disposable BackCommandByObservable::StartScope(std::function<void()> onBack) {
  scopes.push_back({rx::Disposable([] {}), std::move(onBack)});
  return scopes.back().handle;
}

void BackCommandByObservable::Back() {
  std::erase_if(scopes, [](const Scope& scope) { return scope.handle.IsDisposed(); });
  if (scopes.empty()) return;
  const auto innermost = std::move(scopes.back());
  scopes.pop_back();
  innermost.onBack();
}

}  // namespace dungeons
