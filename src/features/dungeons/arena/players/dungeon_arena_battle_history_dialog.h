// The player's latest battles, on one tab those that they began, on the other those that opponents began.

#pragma once

#include "features/dungeons/arena/players/dungeon_arena_player_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/tab_button_group.h"

namespace dungeons {

class DungeonArenaBattleHistoryView : public engine::Component {
 public:
  void Show(const DungeonArenaBattleHistory& battle);

 private:
  engine::Ref<engine::SceneObject> winObject{this, "winObject"}, loseObject{this, "loseObject"};
  engine::Ref<engine::Text> textDate{this, "textDate"};
  engine::Ref<DungeonArenaPlayerView> player{this, "player"};
};

class DungeonArenaBattleHistoryDialog : public ui::InformationDialogView {
 public:
  static rx::Disposable Open();

 private:
  using Battles = std::vector<DungeonArenaBattleHistory>;

  void Setup();
  engine::Task<> Load();
  void ShowList();

  engine::Ref<ui::TabButtonGroup> tabs{this, "tabs"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};

  std::shared_ptr<const Battles> attacks, defences;  // null before the answer
  bool showsAttacks = true;
};

}  // namespace dungeons
