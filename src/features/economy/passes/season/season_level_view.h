// The gauge of the season's experience.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace economy {

class SeasonLevelView : public engine::Component {
 public:
  SeasonLevelView();
  ~SeasonLevelView() override;

  void SetLevel(uint32_t level);
  void SetExp(double current, uint32_t max);
  void SetMaxLevel();  // a full gauge

 private:
  engine::Ref<engine::Text> levelText{this, "levelText"}, expText{this, "expText"};
  engine::Ref<engine::Image> gauge{this, "gauge"};
};

}  // namespace economy
