// The interface of screen animations: each has a duration, and playing it can be awaited.

#pragma once

#include <memory>

#include "engine/task/task.h"

namespace engine {
class Component;
class SceneObject;
}  // namespace engine

namespace ui {

class ITween {
 public:
  virtual ~ITween() = default;

  virtual float Duration() const = 0;  // in seconds
  virtual bool IsPlaying() const = 0;
  virtual void Rewind() = 0;
  virtual void Pause() = 0;
  virtual void Skip() = 0;  // applies the end state without playing
  // Plays from the start. The animation continues without a reference to the task, and an unobserved failure is logged.
  virtual engine::Task<> Play() = 0;
};
using ITweenPtr = std::shared_ptr<ITween>;

class ITweenBuilder {
 public:
  virtual ~ITweenBuilder() = default;
  // Never returns null: if nothing can be built, it is a FakeTween. Both arguments may be null.
  virtual ITweenPtr Build(engine::SceneObject* owner, engine::Component* target) const = 0;
};

// An animation without content, which ends at once.
class FakeTween : public ITween {
 public:
  static const ITweenPtr& Instance();

  float Duration() const override { return 0; }
  bool IsPlaying() const override { return false; }
  void Rewind() override {}
  void Pause() override {}
  void Skip() override {}
  engine::Task<> Play() override { return engine::Finished(); }

 private:
  FakeTween() = default;
};

}  // namespace ui
