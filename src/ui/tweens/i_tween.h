// An animation of a screen as the screen sees it: whatever plays it, it has a length, and its play can be awaited.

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
  virtual void Skip() = 0;  // to its end, without playing
  // From the beginning. It plays on if nobody keeps the task, and a failure nobody awaits is logged.
  virtual engine::Task<> Play() = 0;
};
using ITweenPtr = std::shared_ptr<ITween>;

class ITweenBuilder {
 public:
  virtual ~ITweenBuilder() = default;
  // Never none: where nothing can be built, the fake tween. Both may be missing.
  virtual ITweenPtr Build(engine::SceneObject* owner, engine::Component* target) const = 0;
};

// Stands in where there is nothing to play: it is over at once.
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
