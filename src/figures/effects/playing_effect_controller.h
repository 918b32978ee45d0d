// A handle to one play of an effect. It moves and adjusts the copy and undoes that before the copy returns to the pool.
// Once the play has ended every call does nothing, whoever uses the copy by then.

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
  // For a copy that Effect::Play has just returned. The play keeps the controller alive.
  static PlayingEffectPtr Create(engine::VfxInstance& copy, int trigger = 0, int stopTrigger = -1,
                                 bool isContinueStateChange = false);

  engine::VfxInstance* Instance() const;  // null once the play has ended
  const std::string& EffectName() const { return effectName; }
  int Trigger() const { return trigger; }

  // Each replaces the one before.
  void SetFollow(engine::SceneObject& target, bool isFixedY = false, float height = 0);
  void SetFollowTSR(engine::SceneObject& target, const FollowOffsets& offsets);
  void SetFollowPositionAnglesSeparate(engine::SceneObject& positionTarget, const glm::vec3& positionOffset,
                                       engine::SceneObject& anglesTarget, const glm::vec3& anglesOffset);
  void ResetFollow();

  void SetCustomPrefabParameter(VfxTransformType type, bool ignoreTransform);
  void SetCustomPrefabParameter(const engine::Color& color);
  void SetCustomBinderPrefab(std::string_view senderName, engine::SceneObject& sender, std::string_view receiverName,
                             engine::SceneObject& receiver);
  void RequestUpdatePlaySpeed(std::function<float()> speed);  // asked every frame

  // Ends with Stop().
  rx::CompositeDisposable& GetDisposer() { return subscriptions; }

  // Undoes all of the above; the effect plays on.
  void Stop();
  // Plays the effect's ending. Without one, or the second time, it is stopped outright.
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
