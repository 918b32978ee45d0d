// Several rewards as icons.

#pragma once

#include "engine/scene/instantiate.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/common/rewards/rules/receive_bonus.h"

namespace ui {
class ScrollView;
}

namespace common {

// A short row of icons without scrolling. A layout sizes its icons with `"icon": { "@size": 96 }`.
class BonusIconListView : public engine::Component {
 public:
  struct Tap {
    engine::RectTransform* icon;
    Bonus bonus;
  };

  void SetBonuses(const Bonuses& bonuses);
  void SetReceiveBonus(const ReceiveBonus& block) { SetBonuses(block.bonusList); }

  // Call OpenDetailsOnTap, so that a tap opens the bonus's popup, or subscribe to the taps instead.
  void OpenDetailsOnTap();
  rx::Observable<Tap> OnTapItem() const { return onTapItem; }

 private:
  engine::Template<BonusIconView> icon{this, "icon"};
  engine::Ref<engine::SceneObject> content{this, "content"};
  std::vector<engine::Weak<BonusIconView>> icons;
  rx::Subject<Tap> onTapItem;
  bool opensDetails = false;
};

// Fills a scrolling list of any length with icons that open their details. Its style is "bonusGrid" or "bonusStrip".
void ShowBonusList(ui::ScrollView& list, Bonuses bonuses, BonusDetails details = BonusDetails::Popup);

}  // namespace common
