// What the field's screen shows beside the field: the time, the scores, the own side's materials, messages, and the
// buttons for building and dashing.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/gvg/field/rules/build_check.h"

namespace gvg {

// One kind of building, with its cost and how many more there may be.
class BuildButton : public engine::Component {
 public:
  void Show(const War& war, const Team& team, eMapObjType type);
  rx::Observable<rx::Unit> ObserveClick() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, remainCount{this, "remainCount"}, cost{this, "cost"};
};

class UIManager : public engine::Component {
 public:
  void Initialize();
  void SetCountDownLabel(std::string text) { countDownLabelText->SetText(std::move(text)); }
  // A request that may be tried: there are the materials, and for a wall a place.
  rx::Observable<eMapObjType> OnClickBuild() const { return builds; }
  rx::Observable<rx::Unit> OnClickShowFullMap() const { return mapButton->ObserveClick(); }
  void ShowTimeUp() { timeupEffect->SetActive(true); }
  rx::Observable<rx::Unit> OnClickDash() const { return dashButton->ObserveClick(); }

 private:
  void Update() override;
  void ShowTime(const War& war);
  void ShowSides(const War& war, eTeam own);
  void OnClickBuildButton(eMapObjType type);

  engine::Ref<engine::Text> countDownLabelText{this, "countDownLabelText"}, remainTimer{this, "remainTimer"};
  engine::Ref<engine::Text> playerScore{this, "playerScore"}, opponentScore{this, "opponentScore"};
  engine::RefList<engine::Text> materials{this, "materials", 6};
  engine::Ref<engine::Text> genericMessage{this, "genericMessage"};
  engine::RefList<BuildButton> buildButtons{this, "buildButtons", 4};
  engine::Ref<engine::Button> dashButton{this, "dashButton"}, mapButton{this, "mapButton"};
  engine::Ref<engine::SceneObject> newPinMark{this, "newPinMark"};
  engine::Ref<engine::Image> dashGauge{this, "dashGauge"};
  engine::Ref<engine::SceneObject> timeupEffect{this, "timeupEffect"};
  rx::Subject<eMapObjType> builds;
  double messageShownUntil = 0;
};

}  // namespace gvg
