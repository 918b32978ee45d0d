// The app's life cycle: moved to the background, resumed, ended.

#pragma once

#include "engine/rx/subject.h"

namespace engine {

class AppLife {
 public:
  // Requests the end of the app; the main loop stops after this frame.
  void Quit();
  bool IsQuitting() const { return isQuitting; }
  rx::Observable<rx::Unit> ObserveQuit() const { return quit; }

  // Emits true when the app goes to the background, false when it returns.
  rx::Observable<bool> ObservePause() const { return pause; }
  // To be called by the code that owns the window.
  void SetPaused(bool isPaused) { pause.OnNext(isPaused); }

 private:
  rx::Subject<rx::Unit> quit;
  rx::Subject<bool> pause;
  bool isQuitting = false;
};

}  // namespace engine
