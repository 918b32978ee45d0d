// The state of the player's guild: its next battle, its own room, or why it can't apply now.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/practice/requests/gvg_training.h"

namespace gvg {

class GvGTrainingInformationOnGuildView : public engine::Component {
 public:
  void Setup(const proto::GuildSummary& guild);
  rx::Observable<rx::Unit> ObserveTap() const { return guildSymbolIcon->ObserveOnTapButton(); }

 private:
  engine::Ref<common::GuildSymbolIconView> guildSymbolIcon{this, "guildSymbolIcon"};
  engine::Ref<engine::Text> textGuildName{this, "textGuildName"}, textGuildLv{this, "textGuildLv"},
      textGuildRank{this, "textGuildRank"};
};

class GvGTrainingInformationView : public engine::Component {
 public:
  void Setup(std::shared_ptr<GvGTraining> training);
  void UpdateWindow();
  void UpdateTimer();

 private:
  void ShowBattle();
  void ShowRoom();
  void ShowStatus();
  engine::Task<> CancelEntry();

  engine::Ref<engine::Text> title{this, "title"}, textTimer{this, "textTimer"};

  engine::Ref<engine::SceneObject> rootBattle{this, "rootBattle"};
  engine::Ref<GvGTrainingInformationOnGuildView> myGuildInfo{this, "myGuildInfo"},
      rivalGuildInfo{this, "rivalGuildInfo"};
  engine::Ref<engine::Text> conditions{this, "conditions"};  // the conditions of the battle or room

  engine::Ref<engine::Text> textInformation{this, "textInformation"};  // the room's name, or an explanation
  engine::Ref<engine::Button> buttonCancel{this, "buttonCancel"};

  std::shared_ptr<GvGTraining> training;
  const char* timerLabel = nullptr;  // null if there is no countdown
  engine::DateTime timerTargetDate;
};

}  // namespace gvg
