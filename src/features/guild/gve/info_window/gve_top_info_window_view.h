// The contest's information window: a header with the dates or the battle, the guild's boosts and assault order, the
// player's and the guild's points, and the leaders' message.

#pragma once

#include "engine/rx/property.h"
#include "features/guild/gve/info_window/gve_top_info_window_headers.h"
#include "features/guild/gve/rules/gve_entry.h"
#include "features/guild/gve/rules/gve_pt_boosts.h"

namespace proto {
// A declaration is enough here, since the header only takes a reference to the message.
class GuildDetail;
}

namespace guild {

// The icon of one running boost; a tap opens a popup that describes it. The window's list hands
// boosts to its icons at every update, so an icon can't rely on keeping the same one.
class GvETopPtBoostIconView : public engine::Component {
 public:
  void SetData(const GvEPtBoost& value);

 private:
  void Created() override;

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> image{this, "image"};
  engine::Ref<engine::Text> boostName{this, "boostName"}, remainingTime{this, "remainingTime"};
  // Not owned. It is null until the first SetData, which later compares it to notice a change of
  // boost.
  const pmaster::Boost* boost = nullptr;
  // Holds the popup of the latest tap; assigning a new one disposes the one before.
  rx::SerialDisposable popup;
};

// A rank with the points of today and in total. The window has one for the player and one for the
// guild.
class GvETopContributionStatusView : public engine::Component {
 public:
  void Set(uint64_t rank, uint64_t pointToday, uint64_t pointTotal);

 private:
  engine::Ref<engine::Text> textRank{this, "textRank"}, textPointToday{this, "textPointToday"},
      textPointTotal{this, "textPointTotal"};
};

// The schedule given to UpdateTimer must already hold a response, because the points and the
// assault order are read from it directly.
class GvETopInfoWindowView : public engine::Component {
 public:
  void UpdateHeader(const GvESchedule& schedule);  // call it when the status or the round has changed
  // Calls UpdateHeader itself if the schedule yields another header. A change within one header,
  // such as from Matching to Battle, isn't noticed here and needs the caller's own UpdateHeader.
  void UpdateTimer(const GvESchedule& schedule);
  void UpdateOperationBoard(const proto::GuildDetail& detail);

 private:
  void Created() override;
  void ShowHeader();
  void ShowBoosts();
  void ShowAssaultOrder(const proto::GveTopResponse& response);
  void UpdateContributionStatus(const proto::GveTopResponse& response);

  engine::Ref<GvETopInfoWindowPreView> headerPreparation{this, "headerPreparation"};
  engine::Ref<GvETopInfoWindowBattleView> headerBattle{this, "headerBattle"};
  engine::Ref<GvETopInfoWindowResultView> headerResult{this, "headerResult"};
  engine::Ref<engine::Text> textOperationBoardTitle{this, "textOperationBoardTitle"},
      textOperationBoard{this, "textOperationBoard"};
  engine::Ref<engine::Button> buttonOpenGuildBoard{this, "buttonOpenGuildBoard"};
  // Shown in place of the icons while no boost is running.
  engine::Ref<engine::SceneObject> boostEmpty{this, "boostEmpty"};
  engine::Nested<ui::RecyclePrefab<GvETopPtBoostIconView>> boosts{this, "boosts"};
  engine::Ref<engine::SceneObject> rootAssultOrder{this, "rootAssultOrder"};
  engine::Ref<engine::Text> rootAssultOrderRemainingTime{this, "rootAssultOrderRemainingTime"};
  engine::Ref<GvETopContributionStatusView> contributionStatusPersonal{this, "contributionStatusPersonal"},
      contributionStatusGuild{this, "contributionStatusGuild"};

  // The header that UpdateHeader applied last. UpdateTimer compares the schedule with it to notice
  // a change.
  GvEHeader header = GvEHeader::None;
  bool isScheduleChecked = false;  // the player has opened the dates during the battle
  // Kept between updates so that a tap on a reward button has a response to show.
  rx::ReactiveProperty<GvESchedule::Response> response;
  rx::SerialDisposable rewardDialog;
};

}  // namespace guild
