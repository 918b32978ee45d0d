// The main screen of the deck scene.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "features/character/decks/views/deck_bonus_view.h"
#include "features/character/decks/views/main_deck_view.h"
#include "features/character/stats/combat_power_value_view.h"
#include "ui/controls/indicator_group.h"
#include "ui/touch/graphic_dragger.h"

namespace character {

class MainDeckEditView : public engine::Component {
 public:
  MainDeckView& DeckView() const { return *deckView; }

  void SetDeck(const MainDeck& deck, const MainDeckLock& lock);  // with its name, job, bonuses and potion setting
  void SetGroupName(const std::string& name) { groupNameText->SetText(name); }
  void SetPower(uint32_t power) { powerView->SetValue(power); }
  void SetSubDeckButton(bool isUnlocked, bool hasBadge);  // a locked one still reports its tap
  void ToggleCopyAndPaste(bool offersCopy);
  // The deck slides in from the left (-1) or from the right (+1).
  void PlaySwitchDeckAnimation(int side);

  rx::Observable<rx::Unit> ObserveCopyClicked() const { return copyButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObservePasteClicked() const { return pasteButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveSwitchDeckGroupClicked() const { return switchDeckGroupButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveEditNameClicked() const { return editNameButton->ObserveClick(); }
  rx::Observable<int> ObservePageTurned() const;  // -1 or +1, by an arrow or a swipe
  rx::Observable<rx::Unit> ObserveClassMenuClicked() const { return classMenuButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveBattleSettingClicked() const { return battleSettingButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveRecommendDeckClicked() const { return recommendDeckButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveReleaseAllClicked() const { return releaseAllButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveSubDeckClicked() const { return subDeckButton->ObserveClick(); }

 private:
  engine::Ref<engine::Button> classMenuButton{this, "classMenuButton"};
  engine::Ref<engine::Image> jobIconImage{this, "jobIconImage"};
  engine::Ref<engine::Button> switchDeckGroupButton{this, "switchDeckGroupButton"},
      editNameButton{this, "editNameButton"};
  engine::Ref<engine::Text> groupNameText{this, "groupNameText"}, deckNameText{this, "deckNameText"};
  engine::Ref<ui::IndicatorGroup> indicatorGroup{this, "indicatorGroup"};
  engine::Ref<engine::Button> copyButton{this, "copyButton"}, pasteButton{this, "pasteButton"};
  engine::Ref<CombatPowerValueView> powerView{this, "powerView"};

  engine::Ref<engine::Button> leftButton{this, "leftButton"}, rightButton{this, "rightButton"};
  engine::Ref<ui::GraphicDragger> slider{this, "slider"};
  engine::Ref<MainDeckView> deckView{this, "deckView"};

  engine::Ref<DeckBonusView> bonusView{this, "bonusView"};
  engine::Ref<engine::Button> battleSettingButton{this, "battleSettingButton"};
  engine::Ref<engine::Text> autoHpAmount{this, "autoHpAmount"}, potionOrder{this, "potionOrder"};
  engine::Ref<engine::Button> releaseAllButton{this, "releaseAllButton"}, subDeckButton{this, "subDeckButton"};
  engine::Ref<engine::SceneObject> subDeckButtonLock{this, "subDeckButtonLock"};
  engine::Ref<engine::SceneObject> subDeckButtonBadge{this, "subDeckButtonBadge"};
  engine::Ref<engine::Button> recommendDeckButton{this, "recommendDeckButton"};
  rx::SerialDisposable sliding;
};

}  // namespace character
