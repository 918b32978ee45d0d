// All ranks side by side: what they take, what they raise, and which of them the player has reached.

#pragma once

#include "engine/ui/canvas.h"
#include "features/dungeons/arena/ranks/dungeon_arena_rank_icon_view.h"
#include "features/dungeons/arena/rules/dungeon_arena_rank_model.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace dungeons {

// One status and how much a rank raises it, as a row on the card of that rank.
class DungeonArenaRankBuffStatusView : public engine::Component {
 public:
  void Show(const DungeonArenaRankBuffStatus& buff);

 private:
  engine::Ref<engine::Image> statusIcon{this, "statusIcon"};
  engine::Ref<engine::Text> statusNameText{this, "statusNameText"}, statusValueText{this, "statusValueText"};
};

// The card of one rank. Its look depends on the player's own rank too, so Show takes both, and a
// change of the current rank means showing the cards again.
class DungeonArenaRankDetailView : public engine::Component {
 public:
  void Show(const DungeonArenaRankDetail& rank, uint32_t currentRank);

 private:
  engine::Ref<engine::CanvasGroup> lockedCanvasGroup{this, "lockedCanvasGroup"};
  engine::Ref<DungeonArenaRankIconView> rankIcon{this, "rankIcon"};
  engine::Ref<engine::Text> rankNumberNameText{this, "rankNumberNameText"};
  engine::Ref<engine::Text> requiredPointText{this, "requiredPointText"};
  engine::RefList<DungeonArenaRankBuffStatusView> buffStatusList{this, "buffStatusList", 8};
  engine::Ref<engine::SceneObject> activeCover{this, "activeCover"};
  // Opacity of ranks above the player's. With the default and a current rank of 7, rank 8 is drawn
  // at 0.4 and rank 7 at 1.
  engine::Setting<float> lockedAlpha{this, "lockedAlpha", 0.4f};
};

class DungeonArenaRankDialog : public ui::InformationDialogView {
 public:
  static rx::Disposable Open(const DungeonArenaRankModel& model);

 private:
  // Returns early if the model has no current rank, which leaves the list unfilled.
  void Show(const DungeonArenaRankModel& model);

  engine::Ref<ui::HorizontalScrollView> scrollView{this, "scrollView"};
};

}  // namespace dungeons
