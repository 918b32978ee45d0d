// Replaces the title's background with a picture from the master data.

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

  // Call it once the master data has loaded. Without a picture, the background stays.
  engine::Task<> Overwrite();

 private:
  engine::Ref<engine::RawImage> imageBase{this, "imageBase"};
  engine::Ref<engine::RawImage> imageOverwrite{this, "imageOverwrite", engine::LaidOut{R"({ "@active": false })"}};
  engine::Setting<float> fadeSeconds{this, "fadeSeconds", 0.3f};
};

}  // namespace home
