// What gives a scene object its behaviour: views, widgets, followers.
//
//   class LevelView : public engine::Component {
//    public:
//     LevelView();                       // = default in the source, where the parts' headers are included
//     void ShowLevel(uint32_t level);
//     rx::Observable<rx::Unit> ObserveClosed() const { return close->ObserveClick(); }
//
//    private:
//     engine::Ref<engine::Button> close{this, "close"};
//     engine::Ref<engine::Text> level{this, "level", engine::Optional};
//   };
//
// The constructor makes the component's state; Created() wires it. Setters must work before that.

#pragma once

#include "engine/scene/fields.h"
#include "engine/scene/weak.h"

namespace engine {

class SceneObject;
struct Kind;

class Component : public Entity, public FieldOwner {
 public:
  Component();
  ~Component() override;

  // Not yet in constructors.
  SceneObject& Object() const {
    if (!object) ThrowMissing("The object of a component");
    return *object;
  }

  // Its own flag; it is active when its object is active in the hierarchy too.
  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool value);
  bool IsActiveAndEnabled() const;

  // Handles to it are null at once; it is deleted at the end of the frame. Its object stays.
  void Destroy();

 protected:
  // When it is added to its object, active or not. A copy's object gets all that the original's has.
  virtual void Attached([[maybe_unused]] bool isCopy) {}

  // In this order. Each is called by the engine only, never from a constructor. An exception is logged.
  virtual void Created() {}  // once, when the object is first active in the hierarchy
  virtual void Enabled() {}  // each time it becomes active and enabled
  virtual void Started() {}  // once, before its first frame; every creation of a loaded scene comes before
  virtual void Disabled() {}
  virtual void Destroyed() {}  // at the end of the frame in which it was destroyed; its parts are still valid

 private:
  // Override these like the hooks above. They are private because an override must not call them: they tell the engine
  // that the class needs no such call.
  virtual void Update();       // each frame, after Started
  virtual void LateUpdate();   // each frame, when everything has moved
  virtual void FixedUpdate();  // 50 times a game second

  friend class SceneObject;
  friend class ComponentLife;
  friend class SceneWorld;
  friend class Cloning;

  SceneObject* object = nullptr;
  Kind* kind = nullptr;
  bool enabled = true;   // its own flag
  bool created = false;  // the hooks that have run: Created, …
  bool running = false;  // … Enabled and not yet Disabled, …
  bool started = false;
};

}  // namespace engine
