// Chooses the scene after a battle.

#pragma once

#include <functional>
#include <memory>

#include "engine/graphics/render_texture.h"
#include "scene/navigation/transition.h"

namespace engine {
class Camera;
}
namespace proto {
enum ContentsType_Enum : int;
}

namespace battle {

struct StageData;

// `args` is the argument of the result scene. `done` leaves the battle by its default route.
class IBattleResultTransition {
 public:
  using Done = std::function<void()>;
  virtual ~IBattleResultTransition() = default;

  virtual void Win(scene::SceneArgPtr args) = 0;
  virtual void WinSkip(const Done& done) = 0;  // the player skips the result screen
  virtual void Lose(const Done& done, scene::SceneArgPtr args) = 0;
};

// A victory leads to the result. Arena and treasure battles also show it after a defeat, and hero battles continue with
// the next stage.
std::unique_ptr<IBattleResultTransition> CreateResultTransition(proto::ContentsType_Enum contents,
                                                                const StageData& stage);

struct BattleResultTextureCreator {
  // Returns a copy of the battle's last picture for the result scene, or null for null.
  static engine::RenderTexturePtr Create(const engine::RenderTexturePtr& source);
  // Returns the current picture of the camera, or null if cameras don't draw, as in most tests.
  static engine::RenderTexturePtr Capture(engine::Camera& camera);
};

}  // namespace battle
