// The events of a finished war in order of time. A touch on one shows its details.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/war/rules/protocol/war_result.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_list_controller.h"

namespace gvg {

// One event: its time since the start, and which side was ahead. The own side is on the left.
class GvGTimelineView : public engine::Component {
 public:
  using Moment = std::pair<int32_t, ResultTimeline>;
  void Setup(const Moment& moment);
  rx::Observable<rx::Unit> ObserveClick() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> time{this, "time"}, playerScore{this, "playerScore"}, opponentScore{this, "opponentScore"};
  engine::Ref<engine::Image> playerGauge{this, "playerGauge"}, opponentGauge{this, "opponentGauge"};
};

class TimelineEventView : public engine::Component {
 public:
  void Setup(const Timeline& event);

 private:
  engine::Ref<engine::Text> description{this, "description"};
};

class GvgTimelineDialog : public ui::ClosableDialogView<> {
 public:
  static void Open(const WarResult& result);

 private:
  void Created() override;
  void Setup(const WarResult& result);
  void ViewTimelineDetail(const GvGTimelineView::Moment& moment);
  void ShowList(bool isShown);

  engine::Ref<common::GuildSymbolIconView> playerGuild{this, "playerGuild"}, opponentGuild{this, "opponentGuild"};
  engine::Ref<ui::VerticalScrollView> timelineScrollView{this, "timelineScrollView"};
  engine::Ref<engine::SceneObject> timelineDetail{this, "timelineDetail"};
  engine::Ref<GvGTimelineView> timelineView{this, "timelineView"};
  engine::Ref<ui::VerticalScrollView> events{this, "events"};
  engine::Ref<engine::Button> detailCloseButton{this, "detailCloseButton"};
  std::optional<ui::ScrollListController<GvGTimelineView, GvGTimelineView::Moment>> moments;
  std::optional<ui::ScrollListController<TimelineEventView, Timeline>> details;
  rx::CompositeDisposable clicks;
};

}  // namespace gvg
