// A symbol or a name on the map.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace gvg {

class MapMarker : public engine::Widget {
 public:
  void ShowSymbol(std::string_view glyph, const engine::Color& color, float size);
  void ShowName(const std::string& name);

 private:
  void Show(bool isName);

  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
};

}  // namespace gvg
