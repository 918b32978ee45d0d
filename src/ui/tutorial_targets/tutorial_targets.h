// Components that mark a control as a tutorial target in layouts. Each is registered while its object is active:
//
//   { "@part": "quest", "@components": [ { "@type": "TutorialClickTarget", "code": "Field_QuestButton" } ] }

#pragma once

#include "engine/ui/widget.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace ui {

class TutorialEventTarget : public engine::Widget {
 protected:
  virtual std::shared_ptr<ITutorialEvent> CreateEvent() const = 0;

 private:
  void Enabled() override;
  void Disabled() override { registration.Clear(); }

  engine::Setting<std::string> code{this, "code", "None"};
  rx::SerialDisposable registration;
};

// Marks the button on its object, or else the first button below it.
class TutorialClickTarget final : public TutorialEventTarget {
  std::shared_ptr<ITutorialEvent> CreateEvent() const override;

  engine::Setting<bool> isIgnoreClick{this, "isIgnoreClick"};
};

// Marks its object as something to look at.
class TutorialPointTarget final : public TutorialEventTarget {
  std::shared_ptr<ITutorialEvent> CreateEvent() const override;
};

// A hint marker above its object. It is hidden for some time when the player touches another control.
class TutorialGuideTarget : public engine::Widget, public ITutorialGuide {
 public:
  void Play() override;

 protected:
  virtual bool IsValid() const { return true; }
  void Created() override { Stop(); }
  void Stop();

 private:
  void Enabled() override;
  void Disabled() override { registration.Clear(); }
  void Update() override;
  void ShowMarker(bool isShown);

  engine::Setting<std::string> code{this, "code", "None"};
  engine::Weak<engine::SceneObject> marker;  // created on demand
  engine::Weak<engine::SceneObject> lastSelected;
  rx::SerialDisposable registration;
  double delay = 0;  // seconds until the marker is shown again
  bool isPlaying = false;
  bool isValid = false;
};

// Marks a button while it is interactable, until it is clicked.
class TutorialGuideButton final : public TutorialGuideTarget {
  bool IsValid() const override;
  void Created() override;
};

}  // namespace ui
