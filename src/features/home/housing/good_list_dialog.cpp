/*
 * Shows who sent goods to the player and who received them, and lets the player open a profile or
 * visit a room from the list. OpenGoodList fetches the whole history before the dialog opens. Both
 * tabs draw on this one reply, so changing the tab calls ResetList without another request. The
 * list then fills its cells through RorizGoodListNodeView.
 */
#include "features/home/housing/good_list_dialog.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/text/format.h"
#include "features/home/housing/roriz_dialog.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "master/master_util.h"
#include "net/api/roriz_api.h"
#include "proto/roriz.pb.h"
#include "scene/args/field_args.h"
#include "schema/enumeration.h"

namespace home {

engine::Task<> OpenGoodList(std::shared_ptr<RorizGoodListRepository> repository) {
  const auto history = co_await net::RorizApi::ListGoodAsync();
  // The date changes only after the history has arrived, so it stays as it was if the request
  // throws.
  repository->UpdateDialogOpenDate();
  co_await RunRorizDialog<RorizGoodListDialogView>([history](auto& view) { view.Setup(history); });
}

void VisitRoom(uint64_t playerId) {
  const auto args = std::make_shared<scene::RorizOtherArgs>();
  args->targetPlayerId = playerId;
  scene::Transition::Jump("roriz_other", args);
}

// The handlers are connected once, when the cell is created, and read playerId at the time of the
// tap. A cell that Setup fills again therefore acts on its new player without new subscriptions.
void RorizGoodListNodeView::Created() {
  RunOn(thumbnail->ObserveOnTapButton(), [this] { return social::PlayerProfileDialogLauncher::Launch(playerId); });
  subscriptions << buttonJumpOtherRoom->ObserveClick().Subscribe([this](auto) { VisitRoom(playerId); });
}

void RorizGoodListNodeView::Setup(const proto::RorizGoodPlayerSummary& player) {
  // Both tap handlers use this id, so it must change together with the displayed player.
  playerId = player.player_id();
  thumbnail->LoadPlayer(assets::ThumbnailPlayerData::Create(player.favorite_equipment_id(), player.job_id(),
                                                            player.job_level(),
                                                            master::IsBeginner(player.max_job_level()), false));
  playerName->SetText(player.nickname());
  playerTitle->SetPlayerTitle(player.player_title_id());
  comment->SetText(player.comment());
  // An id of 0 stands for a player without a guild, whose guild display is hidden. The values are
  // still set below.
  guild->Object().SetActive(player.guild_id() != 0);
  guild->Setup(player.guild_name(),
               {player.guild_symbol(), player.guild_symbol_frame(), player.guild_symbol_frame_color()},
               schema::Known<net::GuildMemberType>(player.guild_member_type()));
  power->SetValue(player.power());
  visitTime->SetText(engine::Format("{0:yyyy/MM/dd}", app::AppDateTime::ParseDateTime(player.good_at())));
  rootReward->SetActive(player.is_recovered());
}

void RorizGoodListDialogView::Setup(std::shared_ptr<const proto::RorizGoodHistoryList> history) {
  countTodaySend->SetText(app::ToCommaString(history->today_send_count()));
  countTodayReceive->SetText(app::ToCommaString(history->today_receive_count()));
  countTotalReceive->SetText(app::ToCommaString(history->total_receive_count()));
  list->UseCells<RorizGoodListNodeView>();
  tabs.emplace(*tabButtons);
  tabs->Setup({tabs->CreateTabNode(Tab::Receive, app::Term("Field/GoodsReceived")),
               tabs->CreateTabNode(Tab::Send, app::Term("Field/GoodsSent"))});
  // The subscription shares ownership of the history, which keeps the reply alive for later
  // changes of the tab.
  subscriptions << tabs->ObserveTabChanged().Subscribe([this, history](Tab tab) { ResetList(history, tab); });
}

void RorizGoodListDialogView::ResetList(std::shared_ptr<const proto::RorizGoodHistoryList> history, Tab tab) {
  // Both branches are references to lists inside the history, so nothing is copied. A value other
  // than Receive selects the sent goods.
  const auto& players = tab == Tab::Receive ? history->receive_player_summary() : history->send_player_summary();
  // The callback can run after this method has returned. Its reference to the players stays valid
  // because it also holds the history that owns them.
  list->ResetList(players.size(), [history, &players](engine::SceneObject& cell, int index) {
    cell.Get<RorizGoodListNodeView>()->Setup(players[index]);
  });
}

}  // namespace home
