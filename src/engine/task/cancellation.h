// Cooperative cancellation. A token is checked where the work can stop; the source needn't know its listeners.

#pragma once

#include "engine/errors.h"
#include "engine/rx/subject.h"

namespace engine {

class CancelToken {
 public:
  CancelToken() = default;  // never cancelled
  explicit CancelToken(std::shared_ptr<rx::ReplaySubject<rx::Unit>> signal) : signal(std::move(signal)) {}

  bool IsCancelled() const { return signal && signal->IsEnded(); }
  void ThrowIfCancelled() const {
    if (IsCancelled()) throw Cancelled();
  }
  // Emits once, at once if already cancelled.
  rx::Observable<rx::Unit> ObserveCancelled() const { return signal ? signal->Observe() : rx::Observable<rx::Unit>(); }

 private:
  std::shared_ptr<rx::ReplaySubject<rx::Unit>> signal;
};

class CancelSource {
 public:
  CancelToken Token() const { return CancelToken(signal); }
  bool IsCancelled() const { return signal->IsEnded(); }
  void Cancel() const {
    const auto keep = signal;
    if (keep->IsEnded()) return;
    keep->OnNext({});
    keep->OnCompleted();
  }

 private:
  std::shared_ptr<rx::ReplaySubject<rx::Unit>> signal = std::make_shared<rx::ReplaySubject<rx::Unit>>(1);
};

}  // namespace engine
