// The user interface of the war field: time, scores, materials, messages, a small map, and the buttons for building and
// dashing.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "features/gvg/field/hud/build_button.h"
#include "features/gvg/field/hud/count_down_timer.h"
#include "features/gvg/field/hud/generic_message.h"
#include "features/gvg/field/hud/power_balance_gauge.h"
#include "features/gvg/field/map/map_view.h"

namespace gvg {

class UIManager : public engine::Component {
 public:
  // Also joins the war's chat.
  void Initialize();
  void SetCountDownLabel(std::string text) { countDownTimer->SetLabel(std::move(text)); }
  // Emits a building that the side can afford and, for a wall, that has a place.
  rx::Observable<eMapObjType> OnClickBuild() const { return builds; }
  rx::Observable<rx::Unit> OnClickShowFullMap() const { return mapButton->ObserveClick(); }
  rx::Observable<rx::Unit> OnClickMiniMap() const { return miniMapButton->ObserveClick(); }
  void ShowTimeUp() { timeupEffect->SetActive(true); }
  rx::Observable<rx::Unit> OnClickDash() const { return dashButton->ObserveClick(); }

 private:
  void Update() override;
  void ShowTime(const War& war);
  void ShowMaterials(const War& war, eTeam own);
  void ShowDash(const Player& player);
  void OnClickBuildButton(eMapObjType type);

  engine::Ref<PowerBalanceGauge> powerBalanceGauge{this, "powerBalanceGauge"};
  engine::Ref<CountDownTimer> countDownTimer{this, "countDownTimer"};
  engine::Ref<GenericMessage> genericMessage{this, "genericMessage"};
  engine::Ref<engine::Text> remainTimer{this, "remainTimer"};
  engine::RefList<engine::Text> materials{this, "materials", 6};
  engine::RefList<BuildButton> buildButtons{this, "buildButtons", 4};
  engine::Ref<engine::SceneObject> miniMap{this, "miniMap"};
  engine::Ref<MapView> miniMapView{this, "miniMapView"};
  engine::Ref<engine::Text> miniMapGridPosition{this, "miniMapGridPosition"};
  engine::Ref<engine::Button> mapButton{this, "mapButton"}, miniMapButton{this, "miniMapButton"};
  engine::Ref<engine::SceneObject> newPinMark{this, "newPinMark"};
  engine::Ref<engine::CanvasGroup> dashButtonGroup{this, "dashButtonGroup"};
  engine::Ref<engine::Button> dashButton{this, "dashButton"};
  engine::Ref<engine::Image> dashGauge{this, "dashGauge"};
  engine::Ref<engine::SceneObject> dashGlow{this, "dashGlow"};
  engine::Ref<engine::SceneObject> timeupEffect{this, "timeupEffect"};
  rx::Subject<eMapObjType> builds;
};

}  // namespace gvg
