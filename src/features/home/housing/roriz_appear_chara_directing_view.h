// Introduces new visitors, one summon item after the other.

#pragma once

#include "engine/effects/vfx_instance.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"

namespace home {

class RorizRoom;
class RorizSummonItem;

class RorizAppearCharaDirectingView : public engine::Component {
 public:
  // When it ends, the room shows all visitors again.
  engine::Task<> StartAppear(RorizRoom& room);

 private:
  void Created() override;
  // Returns false if the player skips the rest.
  engine::Task<bool> Present(RorizRoom& room, engine::Weak<RorizSummonItem> item, bool isFirst);
  rx::Disposable MoveCamera(RorizRoom& room, const RorizSummonItem& item, bool zoomsIn) const;
  void SetName(const std::vector<std::string>& names) const;

  engine::Ref<engine::SceneObject> board{this, "board"};
  engine::Ref<engine::Button> buttonNext{this, "buttonNext"}, buttonSkip{this, "buttonSkip"};
  engine::RefList<engine::Text> charaNames{this, "charaNames", 3};
  engine::Ref<engine::CanvasGroup> fadeEffect{this, "fadeEffect"};
  engine::Template<engine::VfxInstance> appearEffect{this, "appearEffect"};
  // relative to the slot
  engine::Setting<glm::vec3> offsetCameraPosition{this, "offsetCameraPosition", {0.5f, 2, -5.6f}};
  engine::Setting<glm::vec3> offsetAimTarget{this, "offsetAimTarget", {0, 0.75f, 0}};
  engine::Setting<float> fieldOfView{this, "fieldOfView", 32}, startOffsetFov{this, "startOffsetFov", 16};
  engine::Setting<float> startFovAnimationSeconds{this, "startFovAnimationSeconds", 0.8f};
};

}  // namespace home
