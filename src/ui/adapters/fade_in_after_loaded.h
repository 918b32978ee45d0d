// Fades in pictures that are still loading, and shows those that are already loaded at once:
//
//   loading = FadeInAfterLoaded(icons.Load(path), AsOpacityWritable(*image)).Subscribe(…);

#pragma once

#include "engine/loop/frame_loop.h"
#include "engine/rx/observable.h"
#include "ui/adapters/opacity.h"

namespace ui {

// The fade starts after the subscriber has received the asset, and ends with the subscription.
template <class T>
rx::Observable<T> FadeInAfterLoaded(const rx::Observable<T>& loading, OpacityWritable target) {
  return rx::Observable<T>::Create([loading, target = std::move(target)](const rx::SinkPtr<T>& sink) {
    const auto frame = [] { return engine::FrameLoop::Current().Time().frame; };
    sink->Owns(loading.Subscribe(sink->template Feed<T>([sink, target, frame, asked = frame()](const T& loaded) {
      sink->OnNext(loaded);
      if (sink->IsEnded() || frame() == asked) return;
      const Fade fade = FadeIn(target, engine::TimeSpan::FromSeconds(0.3));
      sink->Owns(rx::Disposable([fade] { fade.Dispose(); }));
    })));
  });
}

}  // namespace ui
