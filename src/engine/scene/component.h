// The base class of all behaviour on scene objects: views, widgets, followers.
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
// The constructor initialises the component, and Created() subscribes to its parts. Setters must work before Created().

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

  // Not available in constructors.
  SceneObject& Object() const {
    if (!object) ThrowMissing("The object of a component");
    return *object;
  }

  // The component's own flag. It is active if its object is active in the hierarchy, too.
  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool value);
  bool IsActiveAndEnabled() const;

  // Weak handles become null at once; the component is deleted at the end of the frame. Its object stays.
  void Destroy();

 protected:
  // Called when the component is added to an object, active or not. For a copy, the object gets all the original's
  // components.
  virtual void Attached([[maybe_unused]] bool isCopy) {}

  // The life cycle hooks in their order. Only the engine calls them, and never from a constructor. Exceptions are
  // logged.
  virtual void Created() {}  // once, when the object first becomes active in the hierarchy
  virtual void Enabled() {}  // each time the component becomes active and enabled
  virtual void Started() {}  // once before its first frame, after all Created hooks of a loaded scene
  virtual void Disabled() {}
  virtual void Destroyed() {}  // at the end of the frame in which it was destroyed; its parts are still valid

 private:
  // Hooks that run repeatedly. Overrides must not call the base class: its version tells the engine that the class
  // doesn't override the hook.
  virtual void Update();       // each frame, after Started
  virtual void LateUpdate();   // each frame, after all movements
  virtual void FixedUpdate();  // 50 times for each second of game time

  friend class SceneObject;
  friend class ComponentLife;
  friend class SceneWorld;
  friend class Cloning;

  SceneObject* object = nullptr;
  Kind* kind = nullptr;
  bool enabled = true;   // the component's own flag
  bool created = false;  // whether Created has run
  bool running = false;  // whether Enabled has run, and Disabled hasn't since
  bool started = false;
};

}  // namespace engine
