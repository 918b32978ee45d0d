// The badge of the chosen difficulty in the header. Hidden for a difficulty that has none, such as 0.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace common {

class ContentDifficultyView : public engine::Component {
 public:
  ContentDifficultyView();
  ~ContentDifficultyView() override;

  // 1 (easy) to 5 (expert), as all enumerations of difficulties count.
  void SetDifficulty(uint32_t difficulty);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> nameView{this, "nameView"};
};

}  // namespace common
