// A handle to one playback of an effect. It moves and adjusts the copy, and restores it before it returns to the pool.
// After the end of the playback, all functions do nothing, even if the copy is used again.

#pragma once

#include <memory>

#include "engine/effects/vfx_instance.h"
#include "figures/effects/effect_settings.h"
#include "figures/effects/followers.h"

namespace figures {

class PlayingEffectController;
using PlayingEffectPtr = std::shared_ptr<PlayingEffectController>;

class PlayingEffectController {
 public:
  // For a copy that Effect::Play has just returned. The playback keeps the controller alive.
  static PlayingEffectPtr Create(engine::VfxInstance& copy, int trigger = 0, int stopTrigger = -1,
                                 bool isContinueStateChange = false);

  engine::VfxInstance* Instance() const;  // null after the end of the playback
  const std::string& EffectName() const { return effectName; }
  int Trigger() const { return trigger; }

  // Each of these replaces the previous one.
  void SetFollow(engine::SceneObject& target, bool isFixedY = false, float height = 0);
  void SetFollowTSR(engine::SceneObject& target, const FollowOffsets& offsets);
  void SetFollowPositionAnglesSeparate(engine::SceneObject& positionTarget, const glm::vec3& positionOffset,
                                       engine::SceneObject& anglesTarget, const glm::vec3& anglesOffset);
  void ResetFollow();

  void SetCustomPrefabParameter(VfxTransformType type, bool ignoreTransform);
  void SetCustomPrefabParameter(const engine::Color& color);
  void SetCustomBinderPrefab(std::string_view senderName, engine::SceneObject& sender, std::string_view receiverName,
                             engine::SceneObject& receiver);
  void RequestUpdatePlaySpeed(std::function<float()> speed);  // `speed` is called every frame

  // These subscriptions end with Stop().
  rx::CompositeDisposable& GetDisposer() { return subscriptions; }

  // Reverts all adjustments; the effect continues.
  void Stop();
  // Plays the effect's ending. If it has none, or at the second call, it stops at once.
  void RequestStopTrigger();
  bool IsEnding() const { return isStopTriggerKicked; }

  int stopTrigger = -1;
  bool isContinueStateChange = false;

 private:
  explicit PlayingEffectController(engine::VfxInstance& copy);
  template <class Kind>
  Kind* ReplaceFollower();
  void Restore(engine::VfxInstance& copy);

  engine::Weak<engine::VfxInstance> instance;
  engine::Weak<class EffectInstance> play;
  uint64_t playId = 0;
  std::string effectName;
  int trigger = 0;
  bool isStopTriggerKicked = false;

  engine::VfxHandling rotationBase, scalingBase;
  bool ignoreTransformBase;
  engine::Color colorBase;
  engine::Weak<Follower> follower;
  rx::CompositeDisposable subscriptions;
};

}  // namespace figures
