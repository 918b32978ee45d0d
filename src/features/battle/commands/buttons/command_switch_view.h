// The button that switches a waiting character in.

#pragma once

#include "engine/rx/property.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
}

namespace ui {
class ViewThinner;
}

namespace battle {

class SwitchModel;

class CommandSwitchView : public engine::Component {
 public:
  CommandSwitchView();
  ~CommandSwitchView() override;

  // The view gets `model` by reference, so the model has to live as long as `bindings`.
  // CommandViewController passes its own members for both.
  void BindTo(const SwitchModel& model, rx::CompositeDisposable& bindings);
  // The command bar calls this when the deck's active index changes. With three panels and active
  // index 1, panel 1 gets true and panels 0 and 2 get false.
  void SetInFront(bool isInFront);

  rx::Observable<rx::Unit> ObserveClick() const;
  // The property is a member, so it can be observed before BindTo has run.
  rx::Observable<bool> ObserveReserved() const { return reserved; }

 private:
  void Show(bool isEnabled, bool isReserved);
  void ShowLabel();

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::ViewThinner> thinner{this, "thinner"};
  engine::Ref<engine::SceneObject> switchLabel{this, "switchLabel"};
  engine::Ref<engine::SceneObject> frontLabel{this, "frontLabel"};
  engine::Ref<engine::SceneObject> reserveIcon{this, "reserveIcon"};
  engine::Ref<engine::SceneObject> reserveFrame{this, "reserveFrame"};
  rx::ReactiveProperty<bool> reserved;
  bool inFront = false;
};

}  // namespace battle
