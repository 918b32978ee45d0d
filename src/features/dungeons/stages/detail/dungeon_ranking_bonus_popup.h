// The rewards of a ranked stage, a row for each range of ranks.

#pragma once

#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_ranking_bonus.h"
#include "ui/dialogs/popup_view.h"
#include "ui/lists/scroll_view.h"

namespace dungeons {

class DungeonRankingBonusListView : public engine::Component {
 public:
  void Show(const DungeonRankingBonus& band);

 private:
  engine::Ref<engine::Text> bonusNameText{this, "bonusNameText"};
  engine::Ref<common::BonusIconListView> bonusListView{this, "bonusListView"};
};

class DungeonRankingBonusPopup : public ui::PopupView {
 public:
  // The popup closes when the result is disposed.
  static rx::Disposable Create(engine::RectTransform& target, const std::string& title,
                               const std::vector<DungeonRankingBonus>& bands);

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<ui::VerticalScrollView> list{this, "list"};
};

}  // namespace dungeons
