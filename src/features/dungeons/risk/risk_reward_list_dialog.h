// The rewards of an area's stages at each risk.

#pragma once

#include "engine/ui/text.h"
#include "features/dungeons/stages/detail/dungeon_bonus_list_scroll_view.h"
#include "ui/dialogs/open_closable.h"

namespace pmaster {
class RiskDungeon;
}

namespace dungeons {

class RiskRewardListNodeView : public engine::Component {
 public:
  void Setup(const pmaster::Stage& stage, const pmaster::RiskDungeon& row);

 private:
  engine::Ref<engine::Text> riskText{this, "riskText"};
  engine::Ref<DungeonBonusListScrollView> bonusListScrollView{this, "bonusListScrollView"};
};

class RiskRewardListDialog : public ui::InformationDialogView {
 public:
  // The dialog closes when the result is disposed.
  static rx::Disposable Open(const pmaster::Stage& stage);

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

}  // namespace dungeons
