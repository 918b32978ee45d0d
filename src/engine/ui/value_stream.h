// The stream of a control's value: the current one, then every change.

#pragma once

#include "engine/rx/sources.h"
#include "engine/rx/subject.h"
#include "engine/scene/weak.h"

namespace engine {

template <class T>
class ValueStream {
 public:
  // `life` are the control's subscriptions, with which the stream ends.
  explicit ValueStream(rx::CompositeDisposable& life) {
    life << [changes = changes]() mutable { changes.OnCompleted(); };
  }

  void Tell(const T& value) const { changes.OnNext(value); }

  template <class Control>
  rx::Observable<T> Observe(const Control& control, T (*current)(const Control&)) const {
    return rx::Defer<T>([control = Weak<const Control>(&control), current, changes = changes] {
      return control ? changes.Observe().StartWith(current(*control)) : rx::Empty<T>();
    });
  }

 private:
  rx::Subject<T> changes;
};

}  // namespace engine
