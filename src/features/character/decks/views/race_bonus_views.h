// A deck's bonus if several of its fronts and rears share a race. All of these take the master record that
// MainDeck::GetSpecialEffectRaceBonus gives, which is empty without a bonus.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/plate.h"
#include "engine/ui/text.h"
#include "features/common/icons/race_mark_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/recycle_prefab.h"

namespace pmaster {
class SpecialEffectRaceBonus;
}  // namespace pmaster

namespace character {

// A glow in the race's colour, the stronger the more pieces share it.
class SpecialEffectRaceBonusEffect : public engine::Plate {
 public:
  void SetEffect(const pmaster::SpecialEffectRaceBonus& bonus);
};

class SpecialEffectRaceBonusButtonView : public engine::Component {
 public:
  void SetBonus(const pmaster::SpecialEffectRaceBonus& bonus);
  rx::Observable<rx::Unit> OnClicked() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<SpecialEffectRaceBonusEffect> effect{this, "effect"};
  engine::Ref<common::RaceMarkView> raceView{this, "raceView"};
  engine::Ref<engine::Text> bonusText{this, "bonusText"};
};

class RaceBonusElementView : public engine::Component {
 public:
  void Show(const pmaster::SpecialEffectRaceBonus& step, bool isReached);

 private:
  engine::Ref<engine::Text> equipmentCountText{this, "equipmentCountText"}, effectBonusText{this, "effectBonusText"};
  engine::Ref<engine::SceneObject> reached{this, "reached"};
};

class SpecialEffectRaceBonusDialogView : public ui::InformationDialogView {
 public:
  static rx::Disposable Open(const pmaster::SpecialEffectRaceBonus& bonus);

 private:
  void Show(const pmaster::SpecialEffectRaceBonus& bonus);

  engine::Ref<common::RaceMarkView> achievedRace{this, "achievedRace"};
  engine::Ref<engine::Text> achievedNameText{this, "achievedNameText"}, achievedValueText{this, "achievedValueText"};
  engine::Nested<ui::RecyclePrefab<RaceBonusElementView>> steps{this, "steps"};
};

}  // namespace character
