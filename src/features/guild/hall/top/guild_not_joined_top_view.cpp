#include "features/guild/hall/top/guild_not_joined_top_view.h"

#include "audio/se_helper.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_joining.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/guild/hall/top/guild_join_request_dialog.h"
#include "net/api/guild_api.h"
#include "net/api/player_api.h"
#include "proto/nocontent.pb.h"
#include "proto/player.pb.h"
#include "scene/args/social_args.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/follow_others.h"
#include "ui/messages/general_message.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;
using net::ApiErrorCode;
using ResultType = net::GuildJoinApi::GuildRequestJoinResultType;

// By JoinAction.
constexpr const char* kLabels[] = {"Guild/TopButtonJoin", "Guild/TopButtonJoinRequest",
                                   "Guild/TopButtonCancelJoinRequest", "Guild/TopButtonInviteApproved",
                                   "Guild/TopButtonInviteRefused"};

void Post(const std::string& text) { ui::GeneralMessage::Instance().Post(text); }

}  // namespace

void GuildNotJoinedTopView::Start(Detail value) {
  detail = std::move(value);
  fightPower = character::ParameterFactory::CreateByTotal({.useCache = true})->Power();
  for (size_t i = 0; i < buttons.size(); ++i) RunOn(buttons[i]->ObserveClick(), [this, i] { return Perform(i); });
  subscriptions << buttonGuildMember->ObserveClick().Subscribe([this](auto) {
    const auto arg = std::make_shared<scene::GuildMembersArgs>();
    arg->guildId = GuildId();
    arg->dispMode = scene::GuildMembersArgs::DispMode::NotJoined;
    scene::Transition::Jump("guild_members", arg);
  });
  subscriptions << ui::FollowOthers([this] { return Reload(net::RequestOption::InBackground); });
  SetupButtons();
}

void GuildNotJoinedTopView::SetupButtons() {
  const auto actions = JoinActionsOf(*detail);
  for (size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->Object().SetActive(i < actions.size());
    if (i >= actions.size()) continue;
    buttons[i]->SetText(Term(kLabels[static_cast<size_t>(actions[i])]));
    buttons[i]->SetInteractable(GuildUtils::OwnGuildId() == 0);
  }
}

Task<> GuildNotJoinedTopView::Perform(size_t button) {
  switch (JoinActionsOf(*detail).at(button)) {
    case JoinAction::Join:
      return Join();
    case JoinAction::Request:
      return Request();
    case JoinAction::CancelRequest:
      return CancelRequest();
    case JoinAction::AcceptInvitation:
      return AcceptInvitation();
    default:
      return RefuseInvitation();
  }
}

Task<> GuildNotJoinedTopView::Reload(net::RequestOption option) {
  const auto reply = co_await net::GuildApi::DetailAsync(GuildId()).With(option);
  if (ApiErrorCode::Get(reply->error()) != ApiErrorCode::None) co_return;
  detail = reply;
  SetupButtons();
  updates.OnNext(detail);
}

// ---- joining

// Another guild may have accepted the player meanwhile.
Task<bool> GuildNotJoinedTopView::MayJoin() {
  const auto info = co_await net::GuildApi::PlayerInfoAsync();
  if (info->guild_id() != 0) {
    Post(Term("Guild/TopMessageJoinAlready"));
    co_await ui::UpdateStoredData();
    co_return false;
  }
  const auto penalty = co_await net::GuildMemberApi::PenaltyAsync();
  const auto end = WaitsUntil(*penalty);
  if (end) co_await ui::Inform(Term("Guild/TopDialogErrorNotYetPassTime", end->ToString("yyyy/MM/dd HH:mm:ss")));
  co_return !end;
}

Task<> GuildNotJoinedTopView::Finish(uint32_t type, ApiErrorCode::Code code, bool needsApproval) {
  if (code == ApiErrorCode::GveInSessionError)
    co_return co_await ui::Inform(Term(JoinRefusalTerm(code, needsApproval)));
  if (code != ApiErrorCode::None) co_return Post(Term(JoinRefusalTerm(code, needsApproval)));
  // The leader may have changed how players join since the guild was shown.
  if (type != static_cast<uint32_t>(ResultType::Joined)) {
    co_await ui::Inform(Term("Guild/TopMessageJoinRequestDone", Name()));
    co_return co_await Reload();
  }
  co_await net::PlayerApi::PlayerSync();  // the reply leaves out the player's data, which name the guild
  const auto arg = std::make_shared<GuildJoinedTopArgs>();
  arg->isFromGuildBefore = true;
  arg->beforePower = fightPower;
  scene::Transition::Next("guild_joined_top", arg);
}

Task<> GuildNotJoinedTopView::Join() {
  if (!co_await MayJoin() || !co_await ui::Confirm(Term("Guild/TopDialogConfirmInviteApproved", Name()))) co_return;
  const auto reply = co_await net::GuildJoinApi::RequestAsync(GuildId());
  audio::SeHelper::Ok();
  co_await Finish(reply->type(), ApiErrorCode::Get(reply->error()), false);
}

// A player can have only one open request to join.
Task<bool> GuildNotJoinedTopView::WithdrawOtherRequests() {
  const auto open = co_await net::GuildJoinApi::PlayerRequestListAsync();
  if (open->guilds().empty()) co_return true;
  if (!co_await ui::Confirm(Term("Guild/TopDialogConfirmNewRequest"))) co_return false;
  for (const auto& other : open->guilds()) co_await net::GuildJoinApi::RemoveAsync(other.guild_id());
  co_return true;
}

Task<> GuildNotJoinedTopView::Request() {
  if (!co_await MayJoin() || !co_await WithdrawOtherRequests()) co_return;
  const auto comment = co_await GuildJoinRequestDialogView::Ask();
  if (!comment) co_return;
  const auto reply = co_await net::GuildJoinApi::RequestAsync(GuildId(), *comment);
  co_await Finish(reply->type(), ApiErrorCode::Get(reply->error()), true);
}

Task<> GuildNotJoinedTopView::CancelRequest() {
  if (!co_await ui::Confirm(Term("Guild/TopDialogConfirmCancelJoinRequest", Name()))) co_return;
  const auto reply = co_await net::GuildJoinApi::RemoveAsync(GuildId());
  if (ApiErrorCode::Get(reply->error()) != ApiErrorCode::None)
    co_return Post(Term("Guild/TopMessageCancelJoinRequestError"));
  Post(Term("Guild/TopMessageCancelJoinRequestDone", Name()));
  co_await Reload();
}

// ---- invitations

Task<> GuildNotJoinedTopView::AcceptInvitation() {
  if (!co_await MayJoin() || !co_await ui::Confirm(Term("Guild/TopDialogConfirmInviteApproved", Name()))) co_return;
  const auto reply = co_await net::GuildInviteApi::ApproveAsync(GuildId());
  const bool needsApproval = detail->guild().join_type() == static_cast<uint32_t>(net::GuildJoinType::Approval);
  co_await Finish(reply->type(), ApiErrorCode::Get(reply->error()), needsApproval);
}

Task<> GuildNotJoinedTopView::RefuseInvitation() {
  if (!co_await ui::Confirm(Term("Guild/TopDialogIConfirmInviteRefused", Name()))) co_return;
  const auto reply = co_await net::GuildInviteApi::RejectAsync(GuildId());
  if (ApiErrorCode::Get(reply->error()) != ApiErrorCode::None)
    co_return Post(Term("Guild/TopMessageInviteRefusedError"));
  Post(Term("Guild/TopMessageInviteRefusedDone", Name()));
  co_await Reload();
}

}  // namespace guild
