// One slot of a command panel: a skill's button, or an empty slot.

#pragma once

#include "engine/graphics/sprite.h"
#include "engine/rx/observable.h"
#include "engine/scene/component.h"
#include "engine/ui/button.h"

namespace engine {
class Image;
class RawImage;
class Text;
}  // namespace engine

namespace ui {
class ViewThinner;
}

namespace battle {

class CommandGlow;
class SkillModel;

// A skill button that keeps almost no state of its own: what it shows follows from the last events
// of the bound model.
class CommandSkillView : public engine::Component {
 public:
  CommandSkillView();
  ~CommandSkillView() override;

  void Initialize(int mp, int lv, const engine::TexturePtr& texture);  // `texture` may be null
  // The subscriptions capture this view, so `bindings` must be disposed of before the view is
  // destroyed, and before it is bound to a different model.
  void BindTo(const SkillModel& model, rx::CompositeDisposable& bindings);

  engine::Button& Button() const { return *button; }
  rx::Observable<rx::Unit> ObserveClick() const;
  rx::Observable<bool> ObserveLongPress() const;

 private:
  void SetEnabled(bool enabled);
  // Takes the position in the queue of reservations, or 0 for none.
  void SetReserveNumber(int number);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::ViewThinner> thinner{this, "thinner"};
  engine::Ref<engine::RawImage> icon{this, "icon"};
  // Parent of the cost display, hidden as a whole for skills that cost 0.
  engine::Ref<engine::SceneObject> mpRoot{this, "mpRoot"};
  engine::Ref<engine::Text> mpCost{this, "mpCost"}, level{this, "level"}, reservedNumber{this, "reservedNumber"};
  // Its fill amount falls from 1 to 0 during the cool time.
  engine::Ref<engine::Image> coolTimeView{this, "coolTimeView"};
  engine::Ref<CommandGlow> castGlow{this, "castGlow"};
  engine::Ref<CommandGlow> chargedGlow{this, "chargedGlow"};
  engine::Ref<CommandGlow> executeGlow{this, "executeGlow"};
  // A plain object switched on and off, unlike the glows above, which are animated.
  engine::Ref<engine::SceneObject> canReserveGlow{this, "canReserveGlow"};
  engine::Ref<engine::SceneObject> reservedNumberRoot{this, "reservedNumberRoot"};
  engine::Ref<engine::SceneObject> seal{this, "seal"};
  // The last value given to `SetEnabled`. Casting and reserving change the button but not this
  // field.
  bool isEnabled = true;
};

// Has no button and no model; the lock icon is its only variable part.
class CommandSkillEmptyView : public engine::Component {
 public:
  void Initialize(bool isLock);

 private:
  engine::Ref<engine::SceneObject> lockIcon{this, "lockIcon"};
};

}  // namespace battle
