// The map of the battle field, with markers for landmarks and for everything that the own side sees.

#pragma once

#include "engine/ui/rect_transform.h"
#include "features/gvg/field/map/map_marker.h"
#include "features/gvg/field/rules/sight.h"
#include "ui/images/asset_bundle_image.h"

namespace gvg {

class MapView : public engine::Component {
 public:
  // Call it once the own player is known.
  void Initialize();
  const engine::RectTransform& Area() const { return markers->Rectangle(); }

 private:
  void Update() override;
  MapMarker& NextMarker(Pos pos);
  void ShowSymbol(Pos pos, std::string_view glyph, const engine::Color& color, float size);
  void ShowFacilities(const War& war, const Sight& sight);
  void ShowNames(const War& war);

  engine::Ref<ui::AssetBundleImage> fullMap{this, "fullMap"};
  engine::Ref<engine::Widget> markers{this, "markers"};
  engine::Template<MapMarker> marker{this, "marker"};
  engine::Setting<float> markerScale{this, "markerScale", 1};
  engine::Setting<bool> hasNames{this, "hasNames", false};
  std::vector<engine::Weak<MapMarker>> shownMarkers;
  size_t markerCount = 0;  // markers used in this frame
};

}  // namespace gvg
