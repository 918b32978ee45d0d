// The timing of the possession display during a release: it waits for the first effect, then for the animation of the
// icons.

#pragma once

#include "engine/rx/subject.h"

namespace battle {

class PossessionController {
 public:
  enum class ReleaseState { None, Standby, Running };

  bool IsPlaying() const { return releaseState != ReleaseState::None; }
  void Invoke(float standbySeconds);  // throws InvalidOperation during a release
  void Update(float dt);              // in seconds of battle logic
  void Reset();                       // reports completion in any case

  rx::Observable<rx::Unit> ObservePlay() const { return played; }
  rx::Observable<rx::Unit> ObserveComplete() const { return completed; }

 private:
  ReleaseState releaseState = ReleaseState::None;
  float remainSeconds = 0;
  rx::Subject<rx::Unit> played, completed;
};

}  // namespace battle
