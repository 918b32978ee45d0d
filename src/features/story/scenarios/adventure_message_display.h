// Shows one speaker's message: name, picture and text. Parts without content are hidden.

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

  // Shows the whole message at once.
  void Show(const TalkerMessage& message);
  // Shows the first `length` characters of the text; its lines break as in the whole text.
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
