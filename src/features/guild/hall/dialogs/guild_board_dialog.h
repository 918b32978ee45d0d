// The guild's boards. The leader and the deputies can edit them.

#pragma once

#include "features/guild/hall/dialogs/guild_board_node_view.h"
#include "ui/dialogs/closable_dialog.h"

namespace engine {
class ScrollArea;
}

namespace guild {

class GuildBoardDialogView : public ui::ClosableDialogView<> {
 public:
  // Loads the guild and opens the dialog.
  static engine::Task<> Open();

  GuildBoardDialogView();
  ~GuildBoardDialogView() override;

 private:
  void Created() override;
  void Setup();
  engine::Task<> Exit();
  engine::Task<> SaveText(GuildBoardNodeView& node, GuildBoardNodeView::Text kind);
  engine::Task<> ChangePlace(GuildBoardNodeView& node, GuildBoardNodeView::Place place);

  engine::Ref<engine::ScrollArea> scrollArea{this, "scrollArea"};
  engine::RefList<GuildBoardNodeView> boards;
  engine::Ref<engine::SceneObject> notEditMessage{this, "notEditMessage"};
  engine::Ref<engine::SceneObject> guildAnnouncementUpdateNote{this, "guildAnnouncementUpdateNote"};
};

}  // namespace guild
