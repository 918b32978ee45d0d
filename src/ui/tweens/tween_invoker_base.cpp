#include "ui/tweens/tween_invoker_base.h"

#include "engine/errors.h"

namespace ui {
namespace {

class DelayedTween : public ITween {
 public:
  DelayedTween(SerializableTweenBuilder builder, engine::SceneObject& owner, engine::Component* target)
      : builder(std::move(builder)), owner(owner), target(target) {}

  float Duration() const override { return Get().Duration(); }
  bool IsPlaying() const override { return Get().IsPlaying(); }
  void Rewind() override { Get().Rewind(); }
  void Pause() override { Get().Pause(); }
  void Skip() override { Get().Skip(); }
  engine::Task<> Play() override { return Get().Play(); }

 private:
  ITween& Get() const {
    if (!tween) tween = builder.Build(owner.Get(), target.Get());
    return *tween;
  }

  SerializableTweenBuilder builder;
  engine::Weak<engine::SceneObject> owner;
  engine::Weak<engine::Component> target;
  mutable ITweenPtr tween;
};

engine::Task<> RunAfter(engine::Task<> awake, std::function<engine::Task<>()> run) {
  co_await awake;
  co_await run();
}

}  // namespace

engine::Task<> TweenInvokerBase::WhenAwake(std::function<engine::Task<>()> run) const {
  auto task = RunAfter(awake.GetTask(), std::move(run));
  task.Forget();
  return task;
}

TweenInvokerBase::~TweenInvokerBase() {
  if (!awake.IsDone()) awake.SetError(std::make_exception_ptr(engine::Cancelled()));
}

ITweenPtr TweenInvokerBase::BuildTweenDelayed(const SerializableTweenBuilder& builder, engine::Component* instead) {
  engine::Component* part = target->Find(&Object());
  const bool isPreset = builder.GetMode() == SerializableTweenBuilder::Mode::Preset;
  if (!part && isPreset && !builder.Preset().target.Find(&Object())) part = instead;
  return std::make_shared<DelayedTween>(builder, Object(), part);
}

}  // namespace ui
