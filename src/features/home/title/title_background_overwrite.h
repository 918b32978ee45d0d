// Replaces the title's own background by the picture that the master data names, if any.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class RawImage;
}

namespace home {

class TitleBackgroundOverwrite : public engine::Component {
 public:
  TitleBackgroundOverwrite();
  ~TitleBackgroundOverwrite() override;

  // Once the tables are there. Without such a picture nothing changes.
  engine::Task<> Overwrite();

 private:
  engine::Ref<engine::RawImage> imageBase{this, "imageBase"};
  engine::Ref<engine::RawImage> imageOverwrite{this, "imageOverwrite", engine::LaidOut{R"({ "@active": false })"}};
  engine::Setting<float> fadeSeconds{this, "fadeSeconds", 0.3f};
};

}  // namespace home
