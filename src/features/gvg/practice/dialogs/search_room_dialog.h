// Lists the rooms of other guilds. A player needs a room's password to challenge its guild.

#pragma once

#include "engine/ui/input_field.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/practice/requests/gvg_training.h"
#include "features/gvg/practice/training_args.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/lists/scroll_view.h"

namespace gvg {

class GvGTrainingSearchRoomDialogNodeView : public engine::Component {
 public:
  void Setup(const proto::GvgPracticeNominate& room);
  void UpdateRoomReminingTime();
  rx::Observable<rx::Unit> ObserveMatchRequest() const { return buttonMatchRequest->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveGuildTap() const { return guildSymbolIcon->ObserveOnTapButton(); }

 private:
  engine::Ref<common::GuildSymbolIconView> guildSymbolIcon{this, "guildSymbolIcon"};
  engine::Ref<engine::Text> roomName{this, "roomName"}, guildName{this, "guildName"},
      textRoomLimitTime{this, "textRoomLimitTime"};
  engine::Ref<engine::Text> conditions{this, "conditions"};
  engine::Ref<engine::Button> buttonMatchRequest{this, "buttonMatchRequest"};
  engine::DateTime roomValidDate;
};

class GvGTrainingSearchRoomDialogView : public ui::ClosableDialogView<> {
 public:
  // Restores the search that `arg` has kept, if there is one.
  static engine::Task<> Open(std::shared_ptr<GvGTraining> training, std::shared_ptr<GvGTrainingArg> arg);

 private:
  using Room = proto::GvgPracticeNominate;

  void Created() override;
  void Setup();
  void ShowRooms(glm::vec2 position);

  engine::Task<> Reload();
  engine::Task<> ChangeFilter();
  engine::Task<> RequestMatch(Room room);
  void Visit(uint64_t guildId);

  engine::Ref<engine::Text> textRoomNum{this, "textRoomNum"}, textWaitTime{this, "textWaitTime"};
  engine::Ref<engine::InputField> inputFieldSearchWord{this, "inputFieldSearchWord"};
  engine::Ref<engine::Button> buttonSearch{this, "buttonSearch"}, buttonConditionFilter{this, "buttonConditionFilter"},
      buttonReload{this, "buttonReload"};
  engine::Ref<engine::Text> conditions{this, "conditions"};
  engine::Ref<engine::SceneObject> rootEmptyList{this, "rootEmptyList"};
  engine::Ref<ui::VerticalScrollView> scrollList{this, "scrollList"};

  std::shared_ptr<GvGTraining> training;
  std::shared_ptr<GvGTrainingArg> arg;
  std::vector<Room> rooms;  // all rooms, without the filter
  GvGTrainingFilter filter;
  std::optional<ui::ScrollListController<GvGTrainingSearchRoomDialogNodeView, Room>> rows;
  rx::CompositeDisposable rowSubscriptions;  // disposed with the shown list
};

}  // namespace gvg
