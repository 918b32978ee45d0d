// Components that change a graphic's material.

#pragma once

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"
#include "engine/ui/graphic.h"

namespace ui {

// Shows the graphic on the same object in grey or in colour.
class GraphicGrayScale : public engine::Component {
 public:
  void ChangeGrayScale();
  void ChangeDefault();

 private:
  engine::Graphic& Target() const;

  engine::MaterialPtr targetMaterial;
};

struct MaterialAnimeProperty : engine::Block {
  enum class Mode { Float, Color };
  engine::Setting<Mode> propertyType{this, "propertyType"};
  engine::Setting<std::string> propertyName{this, "propertyName"};
  engine::Setting<float> maxVal{this, "maxVal", 1};
  engine::Setting<engine::Curve> curve{this, "curve", engine::Curve::Constant(1)};
  engine::Setting<engine::Gradient> color{this, "color"};
};

// Animates values in a copy of a material, which all targets share.
class UIMaterialAnime : public engine::Component {
 public:
  enum class Mode { None, Loop };

  void UpdateMaterial(float share);

 private:
  void Started() override;
  void Enabled() override;
  void Update() override;
  engine::MaterialPtr FindSharedCopy() const;

  engine::Setting<bool> multipleUIMaterialAnime{this,
                                                "multipleUIMaterialAnime"};  // shares the copy with other animators
  engine::Setting<Mode> endMode{this, "endMode"};
  engine::Setting<float> startTime{this, "startTime"}, animeTime{this, "animeTime", 1};
  engine::Setting<engine::MaterialPtr> material{this, "material"};
  engine::Blocks<MaterialAnimeProperty> properties{this, "properties"};
  engine::RefList<engine::Graphic> targetObjects{this, "targetObjects", engine::InChildren};

  engine::MaterialPtr copy;
  double elapsed = 0;
  bool isFinished = false;
};

}  // namespace ui
