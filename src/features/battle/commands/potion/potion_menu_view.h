// The menu for choosing the rank of potions and switching on their automatic use.

#pragma once

#include <deque>

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "features/battle/state/rules/commands/potion_menu_model.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace battle {

class CommandPopup;
class PotionIconDisplay;

class PotionMenuItemDisplay : public engine::Component {
 public:
  PotionMenuItemDisplay();
  ~PotionMenuItemDisplay() override;

  void Setup(const PotionMenuItemModel& model, rx::CompositeDisposable& bindings);
  rx::Observable<rx::Unit> ObservableClicked() const;

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<PotionIconDisplay> icon{this, "icon"};
  engine::Ref<engine::Text> nameLabel{this, "nameLabel"}, countLabel{this, "countLabel"};
  engine::Ref<engine::SceneObject> glow{this, "glow"};
};

class PotionMenuView : public engine::Component {
 public:
  PotionMenuView();
  ~PotionMenuView() override;

  void Setup(const PotionMenuModel& model, rx::CompositeDisposable& bindings);

  rx::Observable<int32_t> ObservableRankChanged() const { return rankTapped; }  // doesn't emit for the current rank
  rx::Observable<rx::Unit> ObservableAutoClicked() const;
  rx::Observable<rx::Unit> ObservableCloseClicked() const;

 private:
  void SetOpen(bool open);

  engine::Ref<engine::Button> closeButton{this, "closeButton"}, autoButton{this, "autoButton"};
  engine::Ref<CommandPopup> menu{this, "menu"};
  engine::Ref<engine::SceneObject> autoMark{this, "autoMark"};
  engine::RefList<PotionMenuItemDisplay> itemDisplays{this, "itemDisplays", 3};
  rx::Subject<int32_t> rankTapped;
  rx::SerialDisposable backKey;  // closes the open menu
};

// Covers the whole battle screen, so that a touch outside an open menu closes it.
class PotionMenuViewController : public engine::Component {
 public:
  PotionMenuView& GetPotionMenuView(PotionType type) const;  // throws InvalidOperation for other types than HP potions

 private:
  engine::Ref<PotionMenuView> hpPotionMenuView{this, "hpPotionMenuView"};
};

}  // namespace battle
