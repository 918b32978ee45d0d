// A symbol on the map; the large map also shows its name.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace gvg {

class MapMarker : public engine::Widget {
 public:
  void Show(std::string_view glyph, const engine::Color& color, float size);
  void ShowName(const std::string& name);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
};

}  // namespace gvg
