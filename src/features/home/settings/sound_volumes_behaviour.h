// The sliders for the volume of sound effects, music and voices. Changes are audible at once.

#pragma once

#include "engine/scene/component.h"

namespace home {

class ConfigurationItemBySlider;

class SoundVolumesBehaviour : public engine::Component {
 public:
  SoundVolumesBehaviour();
  ~SoundVolumesBehaviour() override;

 protected:
  void Created() override;

 private:
  void Apply() const;

  engine::Ref<ConfigurationItemBySlider> se{this, "se"}, bgm{this, "bgm"}, voices{this, "voices"};
};

}  // namespace home
