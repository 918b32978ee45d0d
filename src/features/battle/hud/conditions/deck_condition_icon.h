// The condition icons and pop-ups of a deck's active character:
//
//   DeckConditionIcon icons(deck);
//   subscriptions << icons.ObserveChanged().Subscribe([&](auto) { view.SetCondition(icons.IconDatas()); });
//   subscriptions << icons.ObservePopup().Subscribe([&](const auto& icon) { view.PopCondition(icon); });

#pragma once

#include "features/battle/hud/conditions/condition_icon.h"

namespace battle {

class BattleCharacterData;
class BattleDeckData;

class DeckConditionIcon {
 public:
  explicit DeckConditionIcon(const BattleDeckData& deck);

  std::vector<ConditionIconData> IconDatas() const;
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }  // also emits after a switch
  rx::Observable<ConditionIconData> ObservePopup() const { return popups; }

 private:
  void Bind(const BattleCharacterData& character);

  std::map<uint8_t, ConditionIcon> conditionIcons;  // key: deck index
  uint8_t currentIndex = 0;
  rx::Subject<rx::Unit> changed;
  rx::Subject<ConditionIconData> popups;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
