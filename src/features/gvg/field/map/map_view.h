// The battle field from above, with marks for what the own side sees and for what has always stood there.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "features/gvg/field/rules/sight.h"
#include "ui/images/asset_bundle_image.h"

namespace gvg {

class MapView : public engine::Component {
 public:
  // Once the own player is known.
  void Initialize();
  const engine::RectTransform& Area() const { return markers->Rectangle(); }

 private:
  void Update() override;
  void ShowMarker(Pos pos, std::string_view glyph, const engine::Color& color, float size);

  engine::Ref<ui::AssetBundleImage> fullMap{this, "fullMap"};
  engine::Ref<engine::Widget> markers{this, "markers"};
  engine::Template<engine::Image> marker{this, "marker"};
  engine::Setting<float> markerScale{this, "markerScale", 1};
  std::vector<engine::Weak<engine::Image>> shownMarkers;
  size_t markerCount = 0;  // of this frame
};

}  // namespace gvg
