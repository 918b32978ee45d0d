// The release clock of the possession display: it waits for the release's first effect, then for the icons' animation.

#pragma once

#include "engine/rx/subject.h"

namespace battle {

class PossessionController {
 public:
  enum class ReleaseState { None, Standby, Running };

  bool IsPlaying() const { return releaseState != ReleaseState::None; }
  void Invoke(float standbySeconds);  // an InvalidOperation while it is playing
  void Update(float dt);              // battle-logic seconds
  void Reset();                       // always reports completion

  rx::Observable<rx::Unit> ObservePlay() const { return played; }
  rx::Observable<rx::Unit> ObserveComplete() const { return completed; }

 private:
  ReleaseState releaseState = ReleaseState::None;
  float remainSeconds = 0;
  rx::Subject<rx::Unit> played, completed;
};

}  // namespace battle
