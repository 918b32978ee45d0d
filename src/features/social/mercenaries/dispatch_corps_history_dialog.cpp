#include "features/social/mercenaries/dispatch_corps_history_dialog.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/social/friends/requests/friend_actions.h"
#include "features/social/mercenaries/rules/mercenaries.h"
#include "features/social/profiles/player_profile_dialog_events.h"
#include "net/api/lobby_api.h"
#include "proto/lobby.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/messages/follow_others.h"
#include "ui/messages/general_message.h"

namespace social {
namespace {

common::Bonus EarnedDodo() {
  const auto reward = app::StoredContext::Instance().Get<puser::MercenaryReward>();
  return common::BonusFactory::Create({.type = common::BonusType::Dodo, .quantity = reward->reward()});
}

}  // namespace

void RecordMemberListNode::Set(const FriendNodeData& row) {
  player->Set(row.summary);
  friendRequestButton->SetInteractable(app::CanFriendRequest(row.relation));
}

void DispatchCorpsHistoryDialogView::Open() {
  ui::OpenClosable<DispatchCorpsHistoryDialogView>([](auto& view) { view.Setup(); }).Forget();
}

DispatchCorpsHistoryDialogView::~DispatchCorpsHistoryDialogView() = default;

void DispatchCorpsHistoryDialogView::Setup() {
  list.emplace(*scrollView);
  dodoIconView->OpenDetailsOnTap();
  subscriptions << common::BadgePolling::Instance()
                       .ObserveEverySecond()
                       .AsUnit()
                       .Merge(app::StoredContext::Instance().ObserveStoredDataDelta().AsUnit())
                       .StartWith({})
                       .Subscribe([this](auto) { ShowReward(); });
  RunOn(receiveButton->ObserveClick(), [this] { return ReceiveReward(); });
  RunOn(rx::Observable<FriendRow>(friendRequests), [this](const FriendRow& row) { return SendFriendRequest(row); });
  FollowProfiles();
  Run(LoadHistory());
  Run(ui::UpdateStoredData());  // other players may just have hired the deck
}

// Rewards can be received until the end of the day.
void DispatchCorpsHistoryDialogView::ShowReward() {
  const bool canReceive = Mercenary::CanReceiveReward(app::StoredContext::Instance());
  receiveButton->SetInteractable(canReceive);
  dodoIconView->Active(canReceive);
  noReward->SetActive(!canReceive);
  if (!canReceive) return;
  const auto earned = EarnedDodo();
  const auto& shown = dodoIconView->GetBonus();
  if (!shown || shown->quantity != earned.quantity) dodoIconView->SetBonus(earned);
}

engine::Task<> DispatchCorpsHistoryDialogView::ReceiveReward() {
  co_await net::MercenaryApi::Reward();
  ShowReward();
  co_await common::ItemGet::Open({EarnedDodo()});  // other players may have hired the deck since the dialog opened
}

engine::Task<> DispatchCorpsHistoryDialogView::LoadHistory() {
  const auto history = co_await net::MercenaryApi::History();
  const auto known = co_await master::DatabasePlayerSummary::GetAsync(
      std::vector<proto::OtherPlayer>(history->players().begin(), history->players().end()));
  for (const auto& player : known)
    players.push_back(std::make_shared<FriendNodeData>(player.otherPlayer, player.summary));
  ShowList();
}

void DispatchCorpsHistoryDialogView::ShowList() {
  rowSubscriptions.Clear();
  list->SetList(
      players, [](RecordMemberListNode& view, const FriendRow& row) { view.Set(*row); },
      [this](RecordMemberListNode& view, const FriendRow&) {
        rowSubscriptions << view.ObserveFriendRequest().Subscribe(
            [this, &view](auto) { friendRequests.OnNext(list->GetPair(view)->model); });
      });
}

engine::Task<> DispatchCorpsHistoryDialogView::SendFriendRequest(FriendRow row) {
  const auto result = co_await FriendRequests::Send(FriendAction::Request, row);
  ui::GeneralMessage::Instance().PostFront(TextOf(FriendAction::Request, result));
  if (result.responsePlayers.empty()) co_return;
  row->relation.set_is_friend_request(1);
  ShowList();
}

// The player may change friendships in a profile that opens from here.
void DispatchCorpsHistoryDialogView::FollowProfiles() {
  const auto& events = PlayerProfileDialogEvents::Instance();
  for (const auto* event :
       {&events.friendRequest, &events.friendRequestCancel, &events.friendApproval, &events.friendRemove}) {
    subscriptions << event->Subscribe([this](const proto::PlayerDetail& detail) {
      for (const FriendRow& row : players) {
        if (row->PlayerId() != detail.player().id()) continue;
        row->relation.set_is_friend(detail.is_friend());
        row->relation.set_is_friend_request(detail.is_friend_request());
        row->relation.set_is_friend_approval(detail.is_friend_approval());
      }
      ShowList();
    });
  }
}

}  // namespace social
