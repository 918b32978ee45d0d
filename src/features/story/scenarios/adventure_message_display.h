// One speaker's message: name plate, picture and words. Parts without content are hidden.

#pragma once

#include <string>

#include "engine/graphics/texture.h"
#include "engine/scene/component.h"

namespace engine {
class RawImage;
class Text;
}  // namespace engine

namespace story {

struct TalkerMessage {
  std::string name, body;
  engine::TexturePtr graphic = nullptr;
};

class AdventureMessageDisplay : public engine::Component {
 public:
  AdventureMessageDisplay();
  ~AdventureMessageDisplay() override;

  // Shows all of it at once.
  void Show(const TalkerMessage& message);
  // Shows only so many characters of the body; the lines break as they do for the whole.
  void SetLengthOfView(size_t length);
  void Complete();
  void ShowWaitArrow(bool isShown);
  void PutPictureOnTheRight();

 private:
  engine::Ref<engine::RawImage> picture{this, "picture", engine::Optional};
  engine::Ref<engine::SceneObject> namePlate{this, "namePlate"};
  engine::Ref<engine::Text> talkerName{this, "talkerName"}, body{this, "body"};
  engine::Ref<engine::SceneObject> waitArrow{this, "waitArrow"};
};

}  // namespace story
