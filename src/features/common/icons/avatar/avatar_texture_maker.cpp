/*
 * Builds off-screen camera rigs and frames the model in them. Spawn gives each rig a place from a
 * shared counter and limits its camera to the avatar layer. ChangeShot applies a whole framing at
 * once, whereas MoveTo animates the position; both go through `moving`, so a rig has one camera
 * move at a time.
 */
#include "features/common/icons/avatar/avatar_texture_maker.h"

#include "engine/scene/build.h"
#include "engine/tween/tween.h"

namespace common {

AvatarTextureMaker& AvatarTextureMaker::Spawn() {
  // Rigs stand close together: models shake where coordinates get too large for a float.
  constexpr float kFirstHeight = 1000, kTextureMakerSpace = 20;
  constexpr int kMaxSpawnIndex = 100;
  static int spawnIndex = 0;

  auto& rig = engine::Build<AvatarTextureMaker>();
  // Index 0 stands at 1000, index 1 at 1020 and index 99 at 2980; the next rig starts again at
  // 1000.
  rig.Object().Transform().SetPosition({0, kFirstHeight + spawnIndex * kTextureMakerSpace, 0});
  spawnIndex = (spawnIndex + 1) % kMaxSpawnIndex;
  rig.avatarContainer->SetLayer(engine::Layer("MenuAvatar"));
  rig.avatarCamera->layers = engine::LayerMask({"MenuAvatar"});
  rig.avatarCamera->background = engine::kClear;
  return rig;
}

void AvatarTextureMaker::ChangeShot(Shot shot) {
  const ScreenSize& framing = shots[static_cast<size_t>(shot)];
  // A tween still running would overwrite the position set below.
  moving.Clear();
  avatarCamera->Object().Transform().SetLocalPosition(framing.position);
  avatarCamera->Object().Transform().SetLocalAngles(framing.rotation);
  avatarCamera->fieldOfView = framing.fieldOfView.Get();
}

void AvatarTextureMaker::MoveTo(Shot shot) {
  engine::Transform& camera = avatarCamera->Object().Transform();
  const auto place = [&camera](const glm::vec3& position) { camera.SetLocalPosition(position); };
  // Starting from the present position lets a move that interrupts another continue without a
  // jump.
  moving =
      engine::Tween::FromTo(camera.LocalPosition(), shots[static_cast<size_t>(shot)].position.Get(), duration, place)
          .SetEase(engine::Ease::InOutQuad)
          .Play()
          .Owned();
}

}  // namespace common
