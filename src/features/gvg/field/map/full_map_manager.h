// The map of the whole field, with the buildings that the own side holds and four numbered pins that it shares. A pin
// is dragged onto the map from its button.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/text.h"
#include "engine/ui/widget.h"
#include "features/gvg/war/rules/war.h"
#include "ui/images/asset_bundle_image.h"

namespace gvg {

class FullMapPin : public engine::Widget, public engine::DragHandler, public engine::EndDragHandler {
 public:
  void SetPinNumber(int number);
  // Where it is on the screen; whether it was let go there.
  rx::Observable<std::pair<glm::vec2, bool>> ObserveDrag() const { return drags; }

 private:
  void OnDrag(engine::PointerEvent& event) override { drags.OnNext({event.position, false}); }
  void OnEndDrag(engine::PointerEvent& event) override { drags.OnNext({event.position, true}); }

  engine::Ref<engine::Image> pinImage{this, "pinImage"};
  engine::Ref<engine::Text> pinNumberText{this, "pinNumberText"};
  rx::Subject<std::pair<glm::vec2, bool>> drags;
};

class FullMapManager : public engine::Component {
 public:
  // Once the own player is known.
  void Initialize();
  void ShowMap() { Object().SetActive(true); }
  // What was new on it is no longer.
  void HideMap();
  engine::Button& CloseButton() const { return *closeButton; }

 private:
  void Update() override;
  void ShowMarkers(const War& war, const Player& own);
  void ShowMarker(Pos pos, std::string_view glyph, const engine::Color& color, float size);
  void ShowPins(const Team& team);
  void ShowCounts(const War& war, eTeam own);
  void DragPin(int number, glm::vec2 point, bool isDropped);

  engine::Ref<ui::AssetBundleImage> fullMap{this, "fullMap"};
  engine::Ref<engine::Widget> markers{this, "markers"};
  engine::Template<engine::Image> marker{this, "marker"};
  engine::RefList<FullMapPin> pins{this, "pins", 4}, pinButtons{this, "pinButtons", 4};
  engine::Ref<FullMapPin> draggedPin{this, "draggedPin"};
  engine::RefList<engine::Text> buildingNums{this, "buildingNums", 4};
  engine::Ref<engine::Image> fortressHp{this, "fortressHp"};
  engine::Ref<engine::Button> surrenderButton{this, "surrenderButton"}, closeButton{this, "closeButton"};
  std::vector<engine::Weak<engine::Image>> shownMarkers;
  size_t markerCount = 0;  // of this frame
};

}  // namespace gvg
