// The opponents whom the player may fight now. The list stays until the player asks for another one, or leaves the
// arena.

#pragma once

#include "engine/rx/property.h"
#include "engine/task/task.h"
#include "features/dungeons/arena/players/dungeon_arena_player_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace dungeons {

// Keeps the rivals and the running request apart from the dialog, so both can outlast it. A load
// replaces the list as a whole; the elements are const and are not edited in place.
class DungeonArenaRivalSelectModel {
 public:
  // Only the reply to the latest request is used.
  void RequestRivalList();
  // True before the first answer and also after an answer without rivals.
  bool IsRivalListEmpty() const { return !rivalList.Value() || rivalList.Value()->empty(); }

  using RivalList = std::shared_ptr<const std::vector<DungeonArenaRival>>;
  rx::Observable<RivalList> ObserveRivalList() const { return rivalList; }  // null before the first answer

 private:
  engine::Task<> Load();

  rx::ReactiveProperty<RivalList> rivalList;
  // Holds the running load. It is declared after rivalList and so destroyed before it, which ends
  // the load while the list it would write to still exists.
  rx::SerialDisposable request;
};

// One rival in the list. OnSelected must have been given a handler before the button is clicked,
// as calling an empty std::function throws.
class DungeonArenaRivalView : public engine::Component {
 public:
  void Show(const DungeonArenaRival& value);
  void OnSelected(std::function<void(const DungeonArenaRival&)> handler) { onSelected = std::move(handler); }

 private:
  void Created() override;

  engine::Ref<engine::Text> rankText{this, "rankText"};
  engine::Ref<DungeonArenaPlayerView> player{this, "player"};
  engine::Ref<engine::Button> selectButton{this, "selectButton"};

  // Empty until the first Show. A click dereferences it, so a cell must have been shown before it
  // can be chosen.
  std::optional<DungeonArenaRival> rival;
  std::function<void(const DungeonArenaRival&)> onSelected;
};

// The result is optional because the player may close the dialog without choosing a rival.
class DungeonArenaRivalSelectDialogView : public ui::ClosableDialogView<std::optional<DungeonArenaRival>> {
 public:
  struct Self {
    uint32_t order;  // in the season's ranking; 0: none
    uint32_t combatPower;
  };
  void Setup(const std::shared_ptr<DungeonArenaRivalSelectModel>& model, const Self& self);

 private:
  void ResetRivalList(const DungeonArenaRivalSelectModel::RivalList& list);

  engine::Ref<engine::Text> rankText{this, "rankText"};
  engine::Ref<common::CPView> combatPower{this, "combatPower"};
  engine::Ref<engine::Button> reloadButton{this, "reloadButton"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};

  // Set at the start of Setup, before the reload button is subscribed, since the button's handler
  // calls through it.
  std::shared_ptr<DungeonArenaRivalSelectModel> model;
};

struct DungeonArenaRivalSelectDialog {
  static rx::Disposable Open(const std::shared_ptr<DungeonArenaRivalSelectModel>& model,
                             const DungeonArenaRivalSelectDialogView::Self& self,
                             std::function<void(const DungeonArenaRival&)> onSelected);
};

}  // namespace dungeons
