// Buttons of the hub that update themselves.

#pragma once

#include "engine/rx/observable.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
namespace ui {
class AssetBundleImage;
}

namespace home {

// The mark on the quest button while a dungeon has an event.
class FieldQuestEventBadge : public engine::Component {
 public:
  FieldQuestEventBadge();
  ~FieldQuestEventBadge() override;

 private:
  void Created() override;

  engine::Ref<engine::SceneObject> eventBadge{this, "eventBadge"};
};

// Opens the event portal and advertises the current event.
class FieldEventButtonView : public engine::Component {
 public:
  FieldEventButtonView();
  ~FieldEventButtonView() override;

  rx::Observable<rx::Unit> ObserveClick() const;

 private:
  void Created() override;

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::SceneObject> rootDefaultIcon{this, "rootDefaultIcon"};
  engine::Ref<ui::AssetBundleImage> eventImage{this, "eventImage"};
  engine::Ref<engine::Text> textNotice{this, "textNotice"};
};

// Opens the guide for beginners. It is hidden for experienced players and if the player has switched it off.
class FieldButtonBeginnerGuideView : public engine::Component {
 public:
  FieldButtonBeginnerGuideView();
  ~FieldButtonBeginnerGuideView() override;

 private:
  void Created() override;

  engine::Ref<engine::Button> button{this, "button"};
};

}  // namespace home
