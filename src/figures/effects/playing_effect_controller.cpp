/*
 * Gives one playback of a pooled copy its own adjustments and takes them back afterwards. The
 * constructor saves the copy's values, and the setters check Instance(), which compares play ids,
 * before they touch the copy. Restore writes the saved values back; it runs from Stop, from
 * RequestStopTrigger and from the callback that Create registers for the end of the playback.
 */
#include "figures/effects/playing_effect_controller.h"

#include "engine/loop/frame_loop.h"
#include "figures/effects/effect.h"

namespace figures {

using engine::SceneObject;
using engine::VfxHandling;
using engine::VfxInstance;

namespace {

// One row for each VfxTransformType.
constexpr struct {
  // Rows follow the enum's order, because its value is the index: IgnoreScale is 3 and gives
  // rotation Complete, scaling IgnoreXYZ.
  VfxHandling rotation, scaling;
} kHandlings[] = {
    {VfxHandling::Complete, VfxHandling::Complete},   {VfxHandling::IgnoreXYZ, VfxHandling::Complete},
    {VfxHandling::IgnoreZX, VfxHandling::Complete},   {VfxHandling::Complete, VfxHandling::IgnoreXYZ},
    {VfxHandling::IgnoreXYZ, VfxHandling::IgnoreXYZ}, {VfxHandling::IgnoreZX, VfxHandling::IgnoreZX},
};

}  // namespace

// Must run before the copy is adjusted, since Restore writes back the values read here. The copy
// needs an EffectInstance, as play is dereferenced at once for the id.
PlayingEffectController::PlayingEffectController(VfxInstance& copy)
    : instance(copy),
      play(copy.Object().Get<EffectInstance>()),
      playId(play->PlayId()),
      effectName(copy.Object().Name()),
      rotationBase(copy.rotationHandling),
      scalingBase(copy.scalingHandling),
      ignoreTransformBase(copy.ignoresTransform),
      colorBase(copy.color) {}

PlayingEffectPtr PlayingEffectController::Create(VfxInstance& copy, int trigger, int stopTrigger,
                                                 bool isContinueStateChange) {
  const PlayingEffectPtr controller(new PlayingEffectController(copy));
  controller->trigger = trigger;
  controller->stopTrigger = stopTrigger;
  controller->isContinueStateChange = isContinueStateChange;
  // The callback holds the shared pointer, so the controller lives on without another owner. It
  // passes the ended copy itself, so Restore doesn't depend on Instance().
  controller->play->OnStopped([controller](VfxInstance& ended) { controller->Restore(ended); });
  return controller;
}

VfxInstance* PlayingEffectController::Instance() const {
  // If this handle holds id 7 and the copy now plays as 8, the result is null although the copy
  // still exists.
  return play && play->PlayId() == playId ? instance.Get() : nullptr;
}

template <class Kind>
Kind* PlayingEffectController::ReplaceFollower() {
  // The old follower goes first, or two would set the same transform.
  ResetFollow();
  if (!Instance()) return nullptr;
  Kind& added = instance->Object().Add<Kind>();
  follower = added;
  return &added;
}

void PlayingEffectController::SetFollow(SceneObject& target, bool isFixedY, float height) {
  if (auto* follow = ReplaceFollower<FollowPosition>())
    follow->Follow(target, isFixedY ? std::optional(height) : std::nullopt);
}

void PlayingEffectController::SetFollowTSR(SceneObject& target, const FollowOffsets& offsets) {
  if (auto* follow = ReplaceFollower<FollowPositionTSR>()) follow->Follow(target, offsets);
}

void PlayingEffectController::SetFollowPositionAnglesSeparate(SceneObject& positionTarget,
                                                              const glm::vec3& positionOffset,
                                                              SceneObject& anglesTarget,
                                                              const glm::vec3& anglesOffset) {
  if (auto* follow = ReplaceFollower<FollowPositionAngles>())
    follow->Follow(positionTarget, anglesTarget, {positionOffset, anglesOffset});
}

void PlayingEffectController::ResetFollow() {
  if (follower) follower->Destroy();
}

void PlayingEffectController::SetCustomPrefabParameter(VfxTransformType type, bool ignoreTransform) {
  if (!Instance()) return;
  const size_t index = static_cast<size_t>(type);
  // An index beyond the table falls back to row 0, Complete. The cast to size_t makes a negative
  // value huge, so it ends there too.
  const auto& handling = kHandlings[index < std::size(kHandlings) ? index : 0];
  instance->ignoresTransform = ignoreTransform;
  instance->rotationHandling = handling.rotation;
  instance->scalingHandling = handling.scaling;
}

void PlayingEffectController::SetCustomPrefabParameter(const engine::Color& color) {
  if (Instance()) instance->color = color;
}

void PlayingEffectController::SetCustomBinderPrefab(std::string_view senderName, SceneObject& sender,
                                                    std::string_view receiverName, SceneObject& receiver) {
  if (!Instance()) return;
  if (auto* point = Effect::GetAttachPoint(instance->senderBindPoints, senderName)) point->target = sender;
  if (auto* point = Effect::GetAttachPoint(instance->receiverBindPoints, receiverName)) point->target = receiver;
}

void PlayingEffectController::RequestUpdatePlaySpeed(std::function<float()> speed) {
  subscriptions << engine::FrameLoop::Current().Every(engine::Phase::Update, [this, speed = std::move(speed)] {
    if (Instance()) instance->playSpeed = speed();
  });
}

void PlayingEffectController::Stop() {
  if (Instance()) Restore(*instance);
}

void PlayingEffectController::Restore(VfxInstance& copy) {
  // Comes before the speed is reset, or the next update could overwrite the 1. Bind targets are
  // cleared at the end rather than put back, as no earlier ones were saved.
  subscriptions.Dispose();
  ResetFollow();
  copy.playSpeed = 1;  // with the speed 0 of a frozen character, the ending would never complete
  copy.rotationHandling = rotationBase;
  copy.scalingHandling = scalingBase;
  copy.ignoresTransform = ignoreTransformBase;
  copy.color = colorBase;
  for (auto& point : copy.senderBindPoints) point.target = nullptr;
  for (auto& point : copy.receiverBindPoints) point.target = nullptr;
}

void PlayingEffectController::RequestStopTrigger() {
  VfxInstance* const copy = Instance();
  if (!copy) return;
  // Reverting first lets the ending run at speed 1 and without a follower.
  Restore(*copy);
  // With stopTrigger 2, the first call kicks it and returns if that succeeds; a second call finds
  // the flag set and stops the copy. With -1 or a failed kick, the first call already stops it.
  const bool isFirstRequest = !std::exchange(isStopTriggerKicked, true);
  if (isFirstRequest && stopTrigger != -1 && copy->KickTrigger(stopTrigger)) return;
  Effect::Instance().Stop(*copy);
}

}  // namespace figures
