// Lies over a row or a button: a veil with the unlock condition while the lock is closed, and the release when the
// player taps one that is unlockable.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "features/common/unlocks/rules/lock.h"

namespace engine {
class CanvasGroup;
class Image;
class Text;
}  // namespace engine

namespace common {

class LockView : public engine::Component {
 public:
  LockView();
  ~LockView() override;

  const LockPtr& Lock() const { return lock; }
  void SetLock(LockPtr value);
  engine::Button& Button() const { return *lockObj; }  // for tutorials
  // Does what a tap on the lock does.
  void ShowLockAnimation();

  rx::Observable<rx::Unit> LockObservable() const { return tappedClosed; }  // a tap on a lock that stays closed
  rx::Observable<rx::Unit> LockDeletedAsObservable() const { return broken; }
  rx::Observable<rx::Unit> UnlockObservable() const { return released; }  // the release has finished

 protected:
  void Created() override;

 private:
  void Tap();
  engine::Task<> Release();

  engine::Ref<engine::Button> lockObj{this, "lockObj"};
  engine::Ref<engine::CanvasGroup> opacity{this, "opacity", engine::OnSelf};
  engine::Ref<engine::Image> mark{this, "mark"};
  engine::Ref<engine::SceneObject> unlockableTweenObj{this, "unlockableTweenObj", engine::Optional};
  engine::Ref<engine::Text> conditionText{this, "conditionText", engine::Optional};

  LockPtr lock;
  bool isReleased = false;  // the release is being shown after a tap
  rx::Subject<rx::Unit> tappedClosed, broken, released;
  rx::SerialDisposable releasing;
};

// Tells the player what opens a locked dungeon, chapter or stage. An empty condition means that it is closed now.
void ShowLockCondition(const std::string& name, const std::string& condition);

}  // namespace common
