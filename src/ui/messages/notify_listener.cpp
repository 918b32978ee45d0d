#include "ui/messages/notify_listener.h"

#include <google/protobuf/util/message_differencer.h>

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/io/json.h"
#include "engine/loop/callback_list.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "net/api/friend_api.h"
#include "net/api/guild_api.h"
#include "net/api/player_api.h"
#include "net/errors/proto_error.h"
#include "pmaster/area.pb.h"
#include "pmaster/guild.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/social.pb.h"
#include "puser/player.pb.h"
#include "scene/args/dungeon_args.h"
#include "scene/navigation/scene_helper.h"
#include "streaming/notify.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"
#include "ui/messages/notice_views.h"
#include "ui/messages/notices.h"

namespace ui {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(NotifyValue::Extra, target_player_id, id, guild_dungeon_id)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(NotifyValue, type, view, extra)

namespace {

using app::LocalizedFormatString;
using app::Term;
using LumoNotify::NotifyEvent;
using proto::PushNotificationGenericType;

constexpr float kNoticeDialogLifeTime = 10;  // in seconds

void Tell(const std::string& text) { GeneralMessage::Instance().PostNoticeDialog(text); }

// For answers to requests: the guild or a friend list may be full, or the request may be gone.
void TellIfRefused(const pcommon::Error& refusal) {
  if (refusal.code() != 0) GeneralMessage::Instance().Post(net::ErrorFormatter::Api().Format(refusal));
}

// A new role is told only once, and often while the guild's hall opens with the daily bonus.
void TellOfOwnRole(const char* term) { PostNoticeOnceScreenIsFree(Term(term)).Forget(); }

std::string Name(const NotifyValue& value) { return value.view.empty() ? "" : value.view.front(); }

// Tells whether the event is about this player, such as a new role in the guild.
bool IsAboutOneself(const NotifyValue& value) {
  const auto self = app::StoredContext::Instance().Get<puser::Player>();
  return self && value.extra.target_player_id == self->id();
}

// Events that only show a text. If a name is missing, nothing is shown.
struct News {
  PushNotificationGenericType::Enum type;
  bool needsName;
  LocalizedFormatString (*text)(const std::string& name);
};
const News kNews[] = {
    {PushNotificationGenericType::FriendRequestApproval, true,
     [](auto& name) { return Term("Friend/NotiferApprovalRequest", name); }},
    {PushNotificationGenericType::GuildAddRequestApproval, true,
     [](auto& name) { return Term("Guild/NotiferAddRequestApproval", name); }},
    {PushNotificationGenericType::GuildNewMember, true,
     [](auto& name) { return Term("Guild/NotiferNewMember", name); }},
    {PushNotificationGenericType::GuildMaster, true, [](auto& name) { return Term("Guild/NotiferMaster", name); }},
    {PushNotificationGenericType::GuildSubMaster, true,
     [](auto& name) { return Term("Guild/NotiferSubMaster", name); }},
    {PushNotificationGenericType::GuildMemberRemove, true,
     [](auto& name) { return Term("Guild/NotiferMemberRemove", name); }},
    {PushNotificationGenericType::GuildExcluded, false, [](auto&) { return Term("Guild/NotiferExcluded"); }},
    {PushNotificationGenericType::GuildWarehousePresent, false,
     [](auto&) { return Term("Guild/NotiferWarehousePresent"); }},
    {PushNotificationGenericType::GuildTrainingComplete, false,
     [](auto&) { return Term("Guild/NotiferTrainingComplete"); }},
    {PushNotificationGenericType::GuildChangeName, true,
     [](auto& name) { return Term("Guild/NotiferChangeName", name); }},
    {PushNotificationGenericType::ShopGift, true, [](auto& name) { return Term("Shop/GuildShopGiftMessage", name); }},
    {PushNotificationGenericType::GvgPracticeBattleStart, false,
     [](auto&) { return Term("GvGTraining/NotiferBattleStart"); }},
    {PushNotificationGenericType::GvgPracticeBattleReserve, true,
     [](auto& name) { return Term("GvGTraining/NotiferBattleReserve", name); }},
    {PushNotificationGenericType::GvgPracticeBattleForceCancel, false,
     [](auto&) { return Term("GvGTraining/NotiferBattleForceCancel"); }},
    {PushNotificationGenericType::GvgPracticeMatchingFailure, false,
     [](auto&) { return Term("GvGTraining/NotiferMatchingFailure"); }},
    {PushNotificationGenericType::GvgPracticeMatchingForceCancel, false,
     [](auto&) { return Term("GvGTraining/NotiferMatchingForceCancel"); }},
};

// ---- Guild dungeons.

struct GuildDungeon {
  const pmaster::GuildDungeon* row;
  const pmaster::Area* area;

  std::string AreaName() const { return master::MasterUtil::GetText(area->text_name()); }
  std::string Difficulty() const { return master::Localize(proto::EnumGroup::Difficulty, row->difficulty()); }
};

std::optional<GuildDungeon> FindGuildDungeon(const NotifyValue& value) {
  const auto row = master::Find<pmaster::GuildDungeon>(value.extra.guild_dungeon_id);
  const auto area = row ? master::Find<pmaster::Area>(row->area_id()) : nullptr;
  return area ? std::optional(GuildDungeon{row, area}) : std::nullopt;
}

void OpenGuildDungeon(const GuildDungeon& dungeon) {
  const auto arg = std::make_shared<scene::DungeonSceneParameter>(dungeon.area->contents_id());
  arg->viewAreaId = dungeon.area->id();
  arg->viewGuildDungeonId = dungeon.row->id();
  const auto move = [arg] {
    if (scene::SceneHelper::IsInGame()) return GeneralMessage::Instance().Post(Term("MoveError"));
    scene::Transition::Jump("dungeon_guild", arg);
  };
  TwoButtonDialog{.bodyText = Term("Guild/NotiferDungeonOpen", dungeon.AreaName(), dungeon.Difficulty()),
                  .negativeButtonText = Term("Later"),
                  .positiveButtonText = Term("Move"),
                  .lifeTime = kNoticeDialogLifeTime,
                  .positiveAction = move,
                  .ignoreTimeoutNegativeAction = true,
                  .interactablePositiveButton = scene::SceneHelper::CanTransitionToGuildDungeon()}
      .Show();
}

// ---- Requests of other players.

// The dialog waits until a battle has ended, as it would cover what a boss is casting. If a battle begins before the
// player has answered, the request is shown again after it.
engine::Task<> OpenRequest(std::string body, std::string subject, std::function<bool()> isOpen,
                           std::function<void()> approve, std::function<void()> refuse) {
  const auto isPostponed = std::make_shared<bool>();
  const auto isInterrupted = [isOpen, isPostponed] {
    *isPostponed = isOpen() && scene::SceneHelper::IsInGame();
    return *isPostponed || !isOpen();
  };
  do {
    co_await UntilScreenIsFree();
    *isPostponed = false;
    TwoButtonDialog{.bodyText = body,
                    .negativeButtonText = Term("Refusal"),
                    .positiveButtonText = Term("Approval"),
                    .lifeTime = kNoticeDialogLifeTime,
                    .negativeAction = refuse,
                    .positiveAction = approve,
                    .ignoreTimeoutNegativeAction = true,
                    .subject = subject,
                    .isInterrupted = isInterrupted}
        .Show();
    co_await engine::Until([] { return !GeneralMessage::Instance().IsShowingNotice(); });
  } while (*isPostponed);
}

std::string SubjectOf(PushNotificationGenericType::Enum type, uint64_t playerId) {
  return engine::Format("request {0} of {1}", static_cast<int>(type), playerId);
}

}  // namespace

void NotifyListener::Ask(const std::string& body, const std::string& subject, const std::function<void()>& approve,
                         const std::function<void()>& refuse) {
  if (!open.insert(subject).second) return;
  const auto isOpen = [this, subject] { return open.contains(subject); };
  const auto ask = [=] { return OpenRequest(body, subject, isOpen, approve, refuse); };
  requests << engine::FromTask(ask).Subscribe([this, subject](const auto&) { open.erase(subject); });
}

void NotifyListener::CloseFriendRequest(uint64_t playerId) {
  open.erase(SubjectOf(PushNotificationGenericType::FriendRequest, playerId));
}

void NotifyListener::CloseGuildRequest(uint64_t playerId) {
  open.erase(SubjectOf(PushNotificationGenericType::GuildAddRequest, playerId));
}

void NotifyListener::OpenFriendRequest(const NotifyValue& value) {
  const uint64_t player = value.extra.target_player_id;
  if (Name(value).empty() || player == 0) return;
  const auto answer = [this, value](auto send) {
    return [this, value, send] {
      requests << send(std::span(&value.extra.target_player_id, 1)).Subscribe([this, value](const auto& reply) {
        TellIfRefused(reply->error());
        notified.OnNext(value);
      });
    };
  };
  Ask(Term("Friend/NotiferFriendRequest", Name(value)), SubjectOf(PushNotificationGenericType::FriendRequest, player),
      answer(net::FriendApi::RequestApproveAsync), answer(net::FriendApi::RequestRejectAsync));
}

void NotifyListener::OpenGuildRequest(const NotifyValue& value) {
  const uint64_t player = value.extra.target_player_id;
  if (Name(value).empty() || player == 0) return;
  const auto answer = [this, value](auto send) {
    return [this, value, send] {
      requests << send(value.extra.target_player_id).Subscribe([this, value](const auto& reply) {
        TellIfRefused(reply->error());
        notified.OnNext(value);
      });
    };
  };
  Ask(Term("Guild/NotiferAddRequest", Name(value)), SubjectOf(PushNotificationGenericType::GuildAddRequest, player),
      answer(net::GuildJoinApi::ApproveAsync), answer(net::GuildJoinApi::RejectAsync));
}

void NotifyListener::Act(const NotifyValue& value) {
  switch (value.type) {
    case PushNotificationGenericType::GuildChatClose:
      return net::PlayerApi::LoadAsync().UntilAnswered().Forget();
    case PushNotificationGenericType::FriendRequest:
      return OpenFriendRequest(value);
    case PushNotificationGenericType::FriendRequestApproval:
      CloseFriendRequest(value.extra.target_player_id);  // both players have asked each other
      break;
    case PushNotificationGenericType::GuildAddRequest:
      return OpenGuildRequest(value);
    case PushNotificationGenericType::GuildNewMember:
      CloseGuildRequest(value.extra.target_player_id);  // another player who leads the guild was faster
      break;
    case PushNotificationGenericType::GuildMaster:
      if (IsAboutOneself(value)) return TellOfOwnRole("Guild/NotiferOwnMaster");
      break;
    case PushNotificationGenericType::GuildSubMaster:
      if (IsAboutOneself(value)) return TellOfOwnRole("Guild/NotiferOwnSubMaster");
      break;
    case PushNotificationGenericType::GuildAchievementComplete:
      if (const auto mission = master::Find<pmaster::GuildWeeklyMission>(value.extra.id)) {
        Tell(
            Term("Guild/NotiferAchievementComplete", master::MasterUtil::GetText(mission->text_name()), mission->lv()));
      }
      return;
    case PushNotificationGenericType::GuildLevelUp:
      if (value.extra.id != 0 && !value.view.empty()) Tell(Term("Guild/NotiferLevelUp", Name(value)));
      return;
    case PushNotificationGenericType::GuildDungeonOpen:
      if (const auto dungeon = FindGuildDungeon(value)) OpenGuildDungeon(*dungeon);
      return;
    case PushNotificationGenericType::GuildDungeonReset:
      if (const auto dungeon = FindGuildDungeon(value))
        Tell(Term("Guild/NotiferDungeonReset", dungeon->AreaName(), dungeon->Difficulty()));
      return;
    default:
      break;
  }
  const auto* const news = std::ranges::find(kNews, value.type, [](const News& row) { return int(row.type); });
  if (news == std::end(kNews) || (news->needsName && Name(value).empty())) return;
  Tell(news->text(Name(value)));
}

void NotifyListener::Take(const NotifyEvent& event) {
  if (event.event_case() == NotifyEvent::kMaintenance) return ShowMaintenanceDialog();
  if (event.event_case() == NotifyEvent::kAnnounce) {
    const bool isNew = !announce.HasValue() ||
                       !google::protobuf::util::MessageDifferencer::Equals(*announce.Value(), event.announce());
    if (isNew) announce = std::make_shared<LumoNotify::Announce>(event.announce());
    return;
  }
  if (event.event_case() != NotifyEvent::kGeneric) return;
  const auto value = engine::ParseWithoutNulls(event.generic()).get<NotifyValue>();
  engine::RunContained([&] { Act(value); });
  notified.OnNext(value);
}

void NotifyListener::OnNext(const NotifyEvent& event) {
  engine::RunContained([&] { Take(event); });
}

void NotifyListener::ShowMaintenanceDialog() {
  AlertDialog::Builder()
      .SetBody(Term("Title/UnderMaintenanceNow"))
      .SetPositiveButton(Term("ServerError/ButtonBackToTitle"), scene::SoftReset::Exec)
      .KeepAcrossScenes()
      .SetBackKeyButton(BackKeyButton::Positive)
      .BuildOnWindow();
}

}  // namespace ui
