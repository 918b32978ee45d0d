// The rarity of a thing, as a small tag or as a row of stars. Both are hidden for rarity 0.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/plate.h"
#include "engine/ui/text.h"

namespace common {

engine::Color RarityColor(uint32_t rarity);  // `rarity` is a proto::Rarity::Enum

// "SR"
class RarityMarkViewLight : public engine::Plate {
 public:
  void SetRarity(uint32_t rarity);

 private:
  engine::Ref<engine::Text> label{this, "label"};
};

// One star for N, seven for LR.
class RarityMarkView : public engine::Component {
 public:
  void SetRarity(uint32_t rarity);

 private:
  engine::RefList<engine::Image> images{this, "images", 7};
};

}  // namespace common
