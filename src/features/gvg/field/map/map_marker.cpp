#include "features/gvg/field/map/map_marker.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"

namespace gvg {

void MapMarker::ShowSymbol(std::string_view glyph, const engine::Color& color, float size) {
  Show(/*isName=*/false);
  icon->SetSprite(engine::Glyph(glyph));
  icon->SetColor(color);
  icon->Rectangle().SetSize(glm::vec2(size));
}

void MapMarker::ShowName(const std::string& name) {
  Show(/*isName=*/true);
  nameText->SetText(name);
}

void MapMarker::Show(bool isName) {
  icon->Object().SetActive(!isName);
  nameText->Object().SetActive(isName);
}

}  // namespace gvg
