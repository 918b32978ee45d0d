// What becomes of the running app: sent to the background, called back, ended.

#pragma once

#include "engine/rx/subject.h"

namespace engine {

class AppLife {
 public:
  // Asks for the end; whoever runs the frames stops after this one.
  void Quit();
  bool IsQuitting() const { return isQuitting; }
  rx::Observable<rx::Unit> ObserveQuit() const { return quit; }

  // True when the app goes to the background, false when it comes back.
  rx::Observable<bool> ObservePause() const { return pause; }
  // For whoever owns the window.
  void SetPaused(bool isPaused) { pause.OnNext(isPaused); }

 private:
  rx::Subject<rx::Unit> quit;
  rx::Subject<bool> pause;
  bool isQuitting = false;
};

}  // namespace engine
