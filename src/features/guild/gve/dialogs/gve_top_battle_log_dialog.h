// The past rounds of the player's guild in this contest.

#pragma once

#include "features/guild/gve/info_window/gve_battle_counter_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace proto {
class GveHistoryInfo;
}

namespace guild {

class GvETopBattleLogNodeView : public engine::Component {
 public:
  void Setup(const proto::GveHistoryInfo& entry);

 private:
  engine::Ref<engine::SceneObject> objectVictory{this, "objectVictory"}, objectLose{this, "objectLose"};
  engine::Ref<engine::Text> day{this, "day"}, ep{this, "ep"};
  engine::Ref<GvETopInfoWindowBattleCounterView> battleCounter{this, "battleCounter"};
};

class GvETopBattleLogDialogView : public ui::InformationDialogView {
 public:
  static engine::Task<> Open();  // completes when the dialog has closed

 private:
  engine::Ref<ui::VerticalScrollView> scrollList{this, "scrollList"};
};

}  // namespace guild
