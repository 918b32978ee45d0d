// Where the player goes when a battle has ended.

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

// `args` are those of the result scene. `done` leaves the battle by its default route.
class IBattleResultTransition {
 public:
  using Done = std::function<void()>;
  virtual ~IBattleResultTransition() = default;

  virtual void Win(scene::SceneArgPtr args) = 0;
  virtual void WinSkip(const Done& done) = 0;  // when the result screen is skipped
  virtual void Lose(const Done& done, scene::SceneArgPtr args) = 0;
};

// A win leads to the result. Arena and treasure battles show it after a loss too; hero battles go on to their next
// stage.
std::unique_ptr<IBattleResultTransition> CreateResultTransition(proto::ContentsType_Enum contents,
                                                                const StageData& stage);

struct BattleResultTextureCreator {
  // A copy of the battle's last picture for the result scene; null for null.
  static engine::RenderTexturePtr Create(const engine::RenderTexturePtr& source);
  // What the camera sees now. Null where cameras draw nothing, as in most tests.
  static engine::RenderTexturePtr Capture(engine::Camera& camera);
};

}  // namespace battle
