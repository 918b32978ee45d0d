#include "features/social/party_menu/management/party_management.h"

#include "app/text/localized_format_string.h"
#include "app/text/text_verifier.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party/rules/party_name.h"
#include "features/social/party_menu/management/party_dialogs.h"
#include "features/social/party_menu/management/party_management_view.h"
#include "master/master_util.h"
#include "master/summaries/player_summaries.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/messages/general_message.h"

namespace social {

using app::Term;
using engine::Task;
using party::HasPartyNameLength;
using party::IsPartyName;
using party::PartyEvCode;
using party::PartyRoom;
using party::RaiseEventFactory;

PartyManagement::PartyManagement(PartyWatch& watch, PartyManagementView& view, std::function<rx::Disposable()> search)
    : watch(watch), party(watch.party), view(view) {
  const auto& room = watch.room;
  subscriptions << room.name.Subscribe([&view](const auto& name) { view.SetPartyName(name); })
                << room.approval.Subscribe([&view](bool isAsked) { view.SetAutoApproval(!isAsked); })
                << room.visibility.Subscribe([&view](int visibility) { view.SetVisibility(visibility); })
                << room.power.Subscribe([&view](uint32_t power) { view.SetRequiredPower(power); })
                << room.jobLevel.Subscribe([&view](uint32_t level) { view.SetRequiredJobLevel(level); });
  Follow(party.EventListener());

  RunOn(view.ObservePartyName(), [this](const auto& name) { return ChangePartyName(name); });
  RunOn(view.ObserveLeaderHope(), [this](bool isWanted) {
    return ChangeSetting([isWanted](PartyRoom& changed) { changed.SetLeaderHope(isWanted); });
  });
  RunOn(view.ObserveAutoApproval(), [this](bool isAutomatic) {
    return ChangeSetting([isAutomatic](PartyRoom& changed) { changed.SetApproval(!isAutomatic); });
  });
  RunOn(view.ObserveApplyLeaderHope(), [this] { return ApplyLeaderHope(); });
  subscriptions << view.ObserveVisibilitySetting().Subscribe([this](auto) { StartForLeader(ChangeVisibility()); })
                << view.ObserveBreak().Subscribe([this](auto) { StartForLeader(Disband()); })
                << view.ObserveKick().Subscribe([this](uint64_t playerId) { StartForLeader(Kick(playerId), playerId); })
                << view.ObserveChangeLeaderOrLeave().Subscribe(
                       [this](auto) { party.IsLeader() ? StartForLeader(ChangeLeader()) : Start(Leave().Owned()); })
                << view.ObserveSearch().Subscribe([this, search = std::move(search)](auto) { Start(search()); });
  loading = LoadMembers(true).Owned();
}

void PartyManagement::Follow(const party::PartyEvent& events) {
  subscriptions << watch.room.leaderHope.Observe()
                       .AsUnit()
                       .Merge(watch.isAutoMatching.Observe().AsUnit())
                       .Subscribe([this](auto) {
                         view.SetLeaderHope(watch.room.leaderHope.Value() && !watch.isAutoMatching.Value());
                       });
  subscriptions << watch.isAutoMatching.Subscribe([this](bool isMatching) {
    if (isMatching && !party.IsLeader()) dialogue.Clear();
    ShowPrivileges();
  });
  subscriptions << events.ObserveRoomLeaderChanged().Subscribe([this](const auto&) {
    if (isDialogueForLeader) dialogue.Clear();
    if (!party.IsLeader()) view.SetPartyName(watch.room.name.Value());  // discards the text that the player was typing
    ShowMembers();
    ShowPrivileges();
  });
  subscriptions << events.ObservePlayerJoined().Subscribe([this](const auto&) { loading = LoadMembers(true).Owned(); })
                << events.ObservePlayerLeft().Subscribe([this](const auto& player) {
                     if (player->Id() == dialoguePlayerId) dialogue.Clear();
                     loading = LoadMembers(false).Owned();
                   });
  const auto showNumber = [this](auto) { view.SetPlayerNumber(party.PlayerCount(), watch.room.maxPlayers.Value()); };
  subscriptions << watch.room.maxPlayers.Observe()
                       .AsUnit()
                       .Merge(events.ObservePlayerJoined().AsUnit())
                       .Merge(events.ObservePlayerLeft().AsUnit())
                       .Subscribe(showNumber);
}

// ---- the members

Task<> PartyManagement::LoadMembers(bool isForced) {
  std::vector<uint64_t> ids;
  for (const auto& player : party.CurrentRoom()->Players()) ids.push_back(player->Id());
  members = co_await master::DatabasePlayerSummary::GetAsync(ids, isForced, net::RequestOption::UntilAnswered);
  ShowMembers();
}

void PartyManagement::ShowMembers() {
  if (!party.IsInRoom()) return;
  members = OrderMembers(std::move(members), party.CurrentRoom()->LeaderPlayerId());
  view.SetDropRate(PartyBonusData::GetRateOf(party.PlayerCount()));
  view.UpdateMembers(party.LocalPlayer()->Id(), members);
}

void PartyManagement::ShowPrivileges() {
  if (party.IsInRoom()) view.UpdatePrivileges(party.IsLeader(), watch.isAutoMatching.Value());
}

// ---- what the leader does

void PartyManagement::Start(rx::Disposable next) {
  isDialogueForLeader = false;
  dialoguePlayerId = 0;
  dialogue = std::move(next);
}

void PartyManagement::StartForLeader(Task<> next, uint64_t playerId) {
  Start(next.Owned());
  isDialogueForLeader = true;
  dialoguePlayerId = playerId;
}

Task<> PartyManagement::ChangePartyName(std::string name) {
  std::string objection;
  if (!HasPartyNameLength(name)) {
    objection = Term("Party/InvalidPartyLength");
  } else if (!IsPartyName(name) || !app::TextVerifierWithNgWords::Instance().IsValidText(name)) {
    objection = Term("Party/InvalidPartyName");
  }
  if (objection.empty()) co_return co_await ChangeSetting([name](PartyRoom& room) { room.SetRoomName(name); });
  view.SetPartyName(party.CurrentRoom()->Property().Name());
  co_await ui::Inform(objection);
}

Task<> PartyManagement::ChangeSetting(std::function<void(PartyRoom&)> change) {
  if (!party.IsLeader()) co_return;
  change(*party.CurrentRoom());
  co_await party.UpdateRoomPropertyAsync();
  co_await party.KeepAfterRaid();
}

Task<> PartyManagement::ChangeVisibility() {
  const int current = party.CurrentRoom()->Property().Visibility();
  const auto dialog =
      ui::BuildChoice<VisibilitySettingView>([current](auto& choice) { choice.Setup(current); }, [](int) {});
  const auto chosen = co_await ui::AnswerOf(dialog.BuildOnWindow());
  if (chosen) co_await ChangeSetting([chosen](PartyRoom& room) { room.SetVisibility(*chosen); });
}

Task<> PartyManagement::ChangeLeader() {
  const auto room = party.CurrentRoom();
  const auto isThere = [room](uint64_t playerId) {
    const auto player = room->FindPlayer(playerId);
    return player && !player->IsInactive();
  };
  auto candidates = members;
  std::erase_if(candidates, [&](const auto& member) { return !isThere(member->player->player_id()); });
  const auto dialog = ui::BuildChoice<LeaderChangeView>(
      [candidates](LeaderChangeView& choice) { choice.Setup(candidates); }, [](uint64_t) {});
  const auto appointed = co_await ui::AnswerOf(dialog.BuildOnWindow());
  if (!appointed) co_return;
  if (!isThere(*appointed)) co_return co_await ui::Inform(Term("Party/AlreadyLeave"));
  co_await party.ChangeLeaderAsync(*appointed);
}

Task<> PartyManagement::Kick(uint64_t playerId) {
  const auto player = party.CurrentRoom()->FindPlayer(playerId);
  if (!player) co_return;
  if (!co_await ui::Confirm(Term("Party/BanUser?", player->Property().Nickname()), Term("Party/BanOK"))) co_return;
  if (!co_await party.KickRoomAsync(playerId)) co_await ui::Inform(Term("Party/BanFailed"));
}

Task<> PartyManagement::Disband() {
  if (co_await ui::Confirm(Term("Party/DissolutionConfirmationBody"))) co_await party.DisbandRoomAsync();
}

// ---- what members do

Task<> PartyManagement::ApplyLeaderHope() {
  if (!party.IsInRoom() || party.IsLeader()) co_return;
  if (!co_await party.RaiseEventAsync(RaiseEventFactory::ForOthers(PartyEvCode::LeaderHopeApply))) co_return;
  view.LockLeaderHope(master::MasterUtil::GetConstantValue<float>("leader_approval_time_limit", 10));
  ui::GeneralMessage::Instance().PostFront(Term("Party/LeaderHopeApplyDone"));
}

Task<> PartyManagement::Leave() {
  if (!co_await ui::Confirm(Term("Party/LeaveConfirmationBody"), Term("Party/LeaveButtonOK"))) co_return;
  if (!co_await party.LeaveRoomAsync()) co_await ui::Inform(Term("Party/LeaveFailed"));
}

}  // namespace social
