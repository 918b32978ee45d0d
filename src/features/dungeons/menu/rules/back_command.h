// Hands each back event to the innermost open view of a screen.

#pragma once

#include <functional>
#include <vector>

#include "engine/rx/observable.h"

namespace dungeons {

class BackCommandByObservable {
 public:
  explicit BackCommandByObservable(const rx::Observable<rx::Unit>& backEvents);

  // Calls `onBack` once, at the first back event after all scopes started later have ended. Disposing the result ends
  // the scope without a call.
  rx::Disposable StartScope(std::function<void()> onBack);

 private:
  struct Scope {
    rx::Disposable handle;
    std::function<void()> onBack;
  };

  void Back();

  std::vector<Scope> scopes;
  rx::CompositeDisposable subscriptions;
};

}  // namespace dungeons
