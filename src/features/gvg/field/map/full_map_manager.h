// The map of the whole field. In edit mode it covers the screen, with the side's pins and facilities; in view mode it
// is translucent and the player can go on playing.

#pragma once

#include <array>

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/text.h"
#include "features/gvg/field/map/map_view.h"

namespace gvg {

class FullMapPin : public engine::Widget,
                   public engine::DragHandler,
                   public engine::EndDragHandler,
                   public engine::PointerClickHandler {
 public:
  void SetPinNumber(int number);
  // Emits the pin's position on the screen, and whether it was dropped there.
  rx::Observable<std::pair<glm::vec2, bool>> ObserveDrag() const { return drags; }
  rx::Observable<rx::Unit> ObserveClick() const { return clicks; }

 private:
  void OnDrag(engine::PointerEvent& event) override { drags.OnNext({event.position, false}); }
  void OnEndDrag(engine::PointerEvent& event) override { drags.OnNext({event.position, true}); }
  void OnPointerClick(engine::PointerEvent&) override { clicks.OnNext({}); }

  engine::Ref<engine::Image> pinImage{this, "pinImage"};
  engine::Ref<engine::Text> pinNumberText{this, "pinNumberText"};
  rx::Subject<std::pair<glm::vec2, bool>> drags;
  rx::Subject<rx::Unit> clicks;
};

class FullMapManager : public engine::Component {
 public:
  // Call it once the own player is known. A translucent map that was open before a battle opens again.
  void Initialize();
  void ShowMap() { Show(eShowMapType::Edit); }
  void ShowTranslucentMap() { Show(eShowMapType::Translucent); }
  void HideMap();
  engine::Button& CloseButton() const { return *closeButton; }

 private:
  void Show(eShowMapType type);
  void Update() override;
  void ShowPins(const Team& team);
  float BeatOf(size_t pin);
  void ShowCounts(const War& war, eTeam own);
  void DragPin(int number, glm::vec2 point, bool isDropped);
  void TakePinAway(int number);
  static engine::Task<> Surrender();

  engine::Ref<MapView> map{this, "map"};
  engine::Ref<engine::CanvasGroup> fullMapCanvasGroup{this, "fullMapCanvasGroup"};
  engine::Ref<engine::SceneObject> backdrop{this, "backdrop"}, sidePanel{this, "sidePanel"};
  engine::RefList<FullMapPin> pins{this, "pins", 4}, pinButtons{this, "pinButtons", 4};
  engine::Ref<FullMapPin> draggedPin{this, "draggedPin"};
  engine::RefList<engine::Text> buildingNums{this, "buildingNums", 4};
  engine::Ref<engine::Image> fortressHp{this, "fortressHp"};
  engine::Ref<engine::Button> closeButton{this, "closeButton"};
  engine::Ref<engine::Button> surrenderButton{this, "surrenderButton"};  // only for the master of the side

  std::array<double, 4> newUntil{};  // by pin: until when a new pin pulses, in game seconds
  rx::SerialDisposable backKey;      // taken over while the map covers the field
};

}  // namespace gvg
