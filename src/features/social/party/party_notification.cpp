#include "features/social/party/party_notification.h"

#include <utility>

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/text/blank.h"
#include "engine/values/rounding.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "features/social/party/rules/party_instance.h"
#include "master/master_util.h"
#include "master/summaries/player_summaries.h"
#include "puser/player.pb.h"
#include "scene/args/field_args.h"
#include "scene/navigation/router.h"
#include "scene/navigation/scene_helper.h"
#include "schema/enumeration.h"
#include "streaming/notify.pb.h"
#include "ui/alerts/alert_countdown.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/show_on_window.h"
#include "ui/dialogs/until_closed.h"
#include "ui/messages/general_message.h"
#include "ui/messages/notice_views.h"

namespace social::party {
namespace {

using app::Term;
using engine::Task;
using scene::SceneHelper;

constexpr float kQuestionSeconds = 30;

void Announce(std::string text) { ui::GeneralMessage::Instance().PostNoticeDialog(std::move(text)); }

// Returns the stage's name with a line break in front.
std::string StageLine(uint32_t stageId) {
  const std::string& name = common::DungeonNameRepository::Get(stageId).longName;
  return name.empty() ? "" : '\n' + name;
}

void Ask(ui::TwoButtonDialog question) {
  question.negativeButtonText = Term("Close");
  question.lifeTime = kQuestionSeconds;
  question.Show();
}

Task<std::string> NicknameOf(std::string playerId) {
  try {
    const auto summary = co_await master::DatabasePlayerSummary::GetAsync(
        uint64_t{std::stoull(playerId)}, /*isForceUpdate=*/false, net::RequestOption::InBackground);
    if (summary->player) co_return summary->player->nickname();
  } catch (const engine::Cancelled&) {
    // The request failed. Show the invitation without the name.
  }
  co_return Term("Party/UnknownPlayer").ToString();
}

void ShowKilled() {
  engine::LogError("Party was killed.");
  ui::AlertDialog::Builder()
      .SetBody(Term("ServerError/Body1008"))
      .SetPositiveButton(Term("Close"), [] { scene::SoftReset::Exec(); })
      .SetBackKeyButton(ui::BackKeyButton::Positive)
      .KeepAcrossScenes()  // stays across scenes, because only a restart allows the player to join a party again
      .BuildOnWindow();
}

}  // namespace

PartyNotification::PartyNotification(PartyInstance& party, const rx::Observable<realtime::Notify::Event>& notifyEvents)
    : party(party) {
  const PartyEvent& events = party.EventListener();
  ListenToMembers(events);
  ListenToMatching(events);
  subscriptions << events.ObserveSelectedStageChanged().Subscribe([this, &party](uint32_t stageId) {
    if (stageId == 0 || party.IsLeader()) return;
    const auto isStillChosen = WhileAlive(
        [&party, stageId] { return party.IsInRoom() && party.CurrentRoom()->Property().StageId() == stageId; });
    ui::GeneralMessage::Instance().PostNoticeDialog(Term("Party/StageSelected", StageLine(stageId)), isStillChosen);
  });
  subscriptions << events.ObserveRoomRequestApplied().Subscribe(
      [this](const auto& applicant) { OnApplied(*applicant); });
  subscriptions << events.ObserveRoomRequestAccepted().Subscribe([this](const auto&) { OnAccepted(); });
  subscriptions << events.ObserveRaiseEvent().Subscribe([this](const auto& event) { OnRoomEvent(event); });
  subscriptions << events.ObserveKill().Subscribe([](rx::Unit) { ShowKilled(); });
  subscriptions << notifyEvents.Subscribe([this](const auto& event) { Run(OnNotifyEvent(event)); });
}

void PartyNotification::ListenToMembers(const PartyEvent& events) {
  subscriptions << events.ObserveDisbandRoom().Subscribe([](rx::Unit) { Announce(Term("Party/Disband")); });
  subscriptions << events.ObservePlayerKicked().Subscribe([](rx::Unit) { Announce(Term("Party/Ban")); });

  const std::pair<PartyEvent::Players, const char*> news[] = {
      {events.ObservePlayerJoined(), "Party/Attend"},
      {events.ObservePlayerOnline(), "Party/ChageStateToOnlineLabel"},
      {events.ObservePlayerOffline(), "Party/ChageStateToOfflineLabel"},
      {events.ObservePlayerLeft(), "Party/Leave"},
      {events.ObserveRoomLeaderChanged(), "Party/LeaderChanged"}};
  for (const auto& [players, term] : news) {
    subscriptions << players.Subscribe(
        [this, term](const auto& player) { AnnounceToMember(Term(term, player->Property().Nickname())); });
  }

  subscriptions << events.ObservePlayerReadyChanged().Subscribe([this](const PartyPlayerPtr& player) {
    if (player->Id() == party.LocalPlayer()->Id() || party.IsAutoMatching() || SceneHelper::IsInBattle()) return;
    // Members become "not ready" when a battle begins. That isn't worth an announcement.
    if (party.IsInRoom() && party.CurrentRoom()->Property().State() != RoomProperty::StateNone) return;
    const PlayerProperty& property = player->Property();
    AnnounceToMember(Term(property.IsReady() ? "Party/ActivityOk" : "Party/ActivityPreparing", property.Nickname()));
  });
}

void PartyNotification::AnnounceToMember(std::string text) const {
  ui::GeneralMessage::Instance().PostNoticeDialog(std::move(text), WhileAlive([this] { return party.IsInRoom(); }));
}

void PartyNotification::ListenToMatching(const PartyEvent& events) {
  subscriptions << events.ObserveAutoMatchingStarted().Subscribe(
      [](const auto& info) { Announce(Term("Party/StartMatching").ToString() + StageLine(info.stage_id())); });
  subscriptions << events.ObserveAutoMatchingCanceled().Subscribe(
      [](uint32_t stageId) { Announce(Term("Party/CancelMatching").ToString() + StageLine(stageId)); });
  subscriptions << events.ObserveAutoMatchingAllCanceled().Subscribe(
      [](rx::Unit) { Announce(Term("Party/CancelMatching")); });
  subscriptions << events.ObserveAutoMatchingSucceeded().Subscribe([this](const auto& success) { OnMatched(success); });
}

void PartyNotification::OnRoomEvent(const RaiseEventResult& event) {
  const auto code = schema::Known<PartyEvCode>(event.content.code());
  if (!party.IsInRoom() || (IsForLeader(code) && event.playerId != party.CurrentRoom()->LeaderPlayerId())) return;
  switch (code) {
    case PartyEvCode::GatherLobby:
      // The countdown of another call or a match leads there, too.
      if (!SceneHelper::CanTransitionToLobby() || (countdown && !countdown.IsDone())) return;
      countdown = CountDownToLobby("Party/CallByLeader", event.content.stage_id(), {});
      return Run(countdown);
    case PartyEvCode::LeaderHopeApply:
      return OnLeaderHope(event.playerId);
    case PartyEvCode::LeaderHopeReject:
      return OnLeaderHopeRefused(event.content.message());
    case PartyEvCode::Chat:
      return;
  }
}

void PartyNotification::OnLeaderHope(uint64_t applicantId) {
  const auto applicant = party.CurrentRoom()->FindPlayer(applicantId);
  if (!applicant) return engine::LogError(engine::Format("Sender player not exists. id:{0}.", applicantId));
  const std::string name = applicant->Property().Nickname();
  if (!party.IsLeader()) return AnnounceToMember(Term("Party/LeaderHopeApplyMember", name));

  const auto canHandOver =
      WhileAlive([this, applicantId] { return party.IsLeader() && party.CurrentRoom()->FindPlayer(applicantId); });
  const auto handOver = WhileAlive([this, applicantId, canHandOver] {
    if (canHandOver()) Run(party.ChangeLeaderAsync(applicantId));
  });
  const auto refuse = WhileAlive([this, name] {
    auto refusal = RaiseEventFactory::ForOthers(PartyEvCode::LeaderHopeReject);
    refusal.set_message(Term("Party/LeaderHopeReject", name).ToString());
    if (party.IsLeader()) Run(party.RaiseEventAsync(refusal));
  });
  const auto question = [name](int left) { return Term("Party/LeaderHopeApplyLeader", name, left).ToString(); };
  const auto seconds = master::MasterUtil::GetConstantValue<float>("leader_approval_time_limit", 10);
  // No answer counts as consent, so that an absent leader doesn't block the party.
  ui::TwoButtonDialog{.bodyText = question(engine::TruncateTo<int>(seconds)),
                      .negativeButtonText = Term("Refusal"),
                      .positiveButtonText = Term("Approval"),
                      .lifeTime = seconds,
                      .negativeAction = refuse,
                      .positiveAction = handOver,
                      .timeoutAction = handOver,
                      .timeAction = question,
                      .subject = "leadership for " + std::to_string(applicantId),
                      .isStillOpen = canHandOver}
      .Show();
}

// The leader's client sends the notice in its own language. A changed client could send any text, so only the name of
// the member is taken from it. Short names may also be a part of other words.
void PartyNotification::OnLeaderHopeRefused(const std::string& notice) {
  std::string refused;
  for (const auto& player : party.CurrentRoom()->Players()) {
    const std::string name = player->Property().Nickname();
    if (notice == Term("Party/LeaderHopeReject", name).ToString()) return AnnounceToMember(notice);
    if (name.size() > refused.size() && notice.find(name) != notice.npos) refused = name;
  }
  if (!refused.empty()) AnnounceToMember(Term("Party/LeaderHopeReject", refused));
}

void PartyNotification::OnApplied(const PartyPlayer& applicant) {
  const uint64_t id = applicant.Id();
  Ask({.bodyText = Term("Party/JoinRequest", applicant.Property().Nickname()),
       .positiveButtonText = Term("Guild/Approval"),
       .positiveAction = WhileAlive([this, id] { Run(Accept(id)); }),
       .subject = "application of " + std::to_string(id),
       .isStillOpen = WhileAlive([this, id] { return CanAccept() && !party.CurrentRoom()->FindPlayer(id); })});
}

bool PartyNotification::CanAccept() const {
  return party.IsLeader() && !party.CurrentRoom()->IsMax() && !party.CurrentRoom()->Property().IsAutoMatch();
}

Task<> PartyNotification::Accept(uint64_t applicantId) {
  if (CanAccept()) co_await party.AutoMatchingEndAsync();
  if (!CanAccept()) co_return;  // matching may have found somebody
  if (!co_await party.AcceptRoomAsync(applicantId)) ui::OpenOk(Term("Party/CanceledRequest"));
}

void PartyNotification::OnAccepted() {
  if (!SceneHelper::CanTransitionToLobby()) return AnnounceToMember(Term("Party/ApprovedJoin"));
  Ask({.bodyText = Term("Party/ApprovedJoin"),
       .positiveButtonText = Term("Party/Lobby"),
       .positiveAction = WhileAlive([this] { JumpLobby(); }),
       .isStillOpen = WhileAlive([this] { return party.IsInRoom(); }),
       .isInterrupted = [] { return !SceneHelper::CanTransitionToLobby(); }});
}

void PartyNotification::OnMatched(const LumoParty::AutoMatchingSuccess& success) {
  if (party.IsLeader() && !success.timeout()) Run(party.KeepAfterRaid());
  if (SceneHelper::IsInLobby()) {
    const auto outcome = Term(success.timeout() ? "Party/NobodyMatchedInLobby" : "Party/FinishMatchingInLobby");
    return Announce(outcome.ToString() + StageLine(success.stage_id()));
  }
  countdown.Dispose();  // of the leader's call
  countdown = CountDownToLobby(success.timeout() ? "Party/NobodyMatched" : "Party/FinishMatching", success.stage_id(),
                               scene::FieldLobbyArgs::ForAutoMatch(success.stage_id(), success.total()));
  Run(countdown);
}

Task<> PartyNotification::OnNotifyEvent(realtime::Notify::Event event) {
  const auto setting = app::StoredContext::Instance().Get<puser::Setting>();
  if (event->has_invited() && setting->push_party() != 0) {
    co_await OnInvited(event);
  } else if (event->has_invitegroup() && setting->push_group_chat() != 0) {
    const std::string name = co_await NicknameOf(event->invitegroup().invitedby());
    Announce(Term("Chat/InviteGroupNotify", name, event->invitegroup().roomname()));
  } else if (event->has_addedgroup()) {
    const std::string name = co_await NicknameOf(event->addedgroup().adduserid());
    Announce(Term("Chat/GroupAddedNotify", name, event->addedgroup().roomname()));
  }
}

Task<> PartyNotification::OnInvited(realtime::Notify::Event event) {
  if (IsCommitted()) co_return engine::LogWarning("Already in party.");
  const auto& invitation = event->invited();
  const std::string name = co_await NicknameOf(invitation.userid());
  std::string text = Term("Party/Invited", name);
  if (!engine::IsBlank(invitation.stageid()))
    text += StageLine(static_cast<uint32_t>(std::stoul(invitation.stageid())));
  if (IsBusy()) co_return Announce(text);
  invitedTo[invitation.userid()] = invitation.partyid();
  Ask({.bodyText = text,
       .positiveButtonText = Term("Party/Participation2"),
       .positiveAction = WhileAlive([this, id = invitation.userid()] { Run(JoinInvited(invitedTo.at(id))); }),
       .subject = "invitation of " + invitation.userid(),
       .isStillOpen = WhileAlive([this] { return !IsCommitted(); }),
       .isInterrupted = WhileAlive([this] { return IsBusy(); })});
}

Task<> PartyNotification::JoinInvited(std::string roomId) {
  if (party.IsInRoom() && party.CurrentRoom()->Id() == roomId) co_return;
  if (!IsCommitted() && !IsBusy()) {
    if (party.IsInRoom()) co_await party.LeaveRoomAsync();
    if (co_await party.ConnectAndJoinRoomAsync(roomId)) co_return OnAccepted();
  }
  ui::GeneralMessage::Instance().PostFront(Term("Party/UnknownJoinParty"));
}

Task<> PartyNotification::CountDownToLobby(std::string term, uint32_t stageId,
                                           std::shared_ptr<scene::FieldLobbyArgs> args) {
  co_await scene::Router::UntilArrived();
  if (SceneHelper::IsInLobby()) co_return;  // the player was on the way there
  ui::AlertDialogCountdown countdown(
      [term, line = StageLine(stageId)](int left) { return Term(term, left).ToString() + line; },
      ui::AlertDialogCountdown::PartyDurationSeconds);
  bool isDue = false;  // stays false if the alert is removed without an answer, such as by a soft reset
  const auto dialog =
      ui::AlertDialog::Builder([&countdown](ui::AlertDialogView& view) { return countdown.Start(view); })
          .SetPositiveButton(Term("Party/Lobby"), [&isDue] { isDue = true; })
          .SetBackKeyButton(ui::BackKeyButton::Positive)
          .KeepAcrossScenes()
          .BuildOnWindow();
  rx::CompositeDisposable shown;
  shown << ui::Owned(dialog);
  countdown.OnCompleted([&dialog, &isDue] {
    if (!std::exchange(isDue, true)) dialog->Close();
  });
  co_await dialog->UntilDisposed();
  co_await scene::Router::UntilArrived();
  if (isDue) JumpLobby(std::move(args));
}

void PartyNotification::JumpLobby(std::shared_ptr<scene::FieldLobbyArgs> args) const {
  if (party.IsInRoom() && SceneHelper::CanTransitionToLobby())
    return scene::Transition::Jump("field_lobby", std::move(args));
  ui::GeneralMessage::Instance().PostFront(Term("Party/CantGoLobby"));
}

// Tells whether the player's party needs them to stay. Two players may have invited each other, each from their own
// party.
bool PartyNotification::IsCommitted() const {
  return party.IsInRoom() &&
         (party.PlayerCount() > 1 || party.CurrentRoom()->Property().State() != RoomProperty::StateNone);
}

// New players are busy until the first play is over, as its battles can't be started from a party.
bool PartyNotification::IsBusy() const {
  const bool isFirstPlayOver = app::IsTutorialDone(*app::StoredContext::Instance().Get<puser::Player>());
  return !isFirstPlayOver || SceneHelper::IsInBattle() || SceneHelper::IsInGvgField() || party.IsAutoMatching();
}

}  // namespace social::party
