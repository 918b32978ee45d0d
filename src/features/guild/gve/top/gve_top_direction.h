// Full-screen announcements of the contest, shown one after another. A tap closes one.

#pragma once

#include <deque>

#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/guild/gve/rules/gve_announcements.h"
#include "ui/dialogs/open_closable.h"

namespace guild {

class GvEAnnouncementView : public ui::InformationDialogView {
 public:
  void Setup(GvEAnnouncement announcement, int round);  // `round`: the round with that result

 private:
  engine::Ref<engine::SceneObject> resultVictory{this, "resultVictory"}, resultLose{this, "resultLose"},
      assultOrderAlly{this, "assultOrderAlly"}, assultOrderEnemy{this, "assultOrderEnemy"};
  engine::Ref<engine::SceneObject> resultOf{this, "resultOf"};
  engine::Ref<common::GuildSymbolIconView> guildIcon{this, "guildIcon"};
  engine::Ref<engine::Text> day{this, "day"};
  engine::Ref<engine::Text> textDescription{this, "textDescription"};  // the effect of the guild's own assault order
};

class GvETopDirection : public engine::TaskOwner {
 public:
  void UpdateTimer(const GvESchedule& schedule);

 private:
  engine::Task<> PlayAll(int lastRound);

  std::deque<GvEAnnouncement> queue;
  bool isPlaying = false;
};

}  // namespace guild
