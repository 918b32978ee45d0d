#include "features/social/lobby/raids/reinforcement_dialog.h"

#include "app/text/localized_format_string.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/social/chat/chat_window.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "net/auth/ban_status.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"
#include "ui/messages/general_message.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

using app::Term;

rx::Disposable ReinforcementDialogView::Open() {
  const auto room = party::CurrentParty::Get().CurrentRoom();
  const bool isAtRaid = room && room->Property().RaidId() != 0 && room->Property().StageId() != 0;
  if (isAtRaid) return ui::OpenClosable<ReinforcementDialogView>([](auto&) {});
  return ui::Inform(Term("Chat/CantReinforcement")).Owned();
}

void ReinforcementDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  noGuildNote->SetActive(guild::GuildUtils::OwnGuildId() == 0);
  SetInteractable(true);
  const auto body = [] { return ChatSubmitUtility::CreateReinforcementChatBody(); };
  RunOn(world->ObserveClick(), [=, this] { return Post(ChatSubmitUtility::SubmitCurrentWorldChat(body())); });
  RunOn(guild->ObserveClick(), [=, this] { return Post(ChatSubmitUtility::SubmitGuildChat(body())); });
  subscriptions << group->ObserveClick().Subscribe([=, this](auto) {
    ChatWindow::OpenGroupSelectDialog([=, view = engine::Weak(this)](const zuzoderaz::ChatGroup& chosen) {
      if (view) view->Run(view->Post(ChatSubmitUtility::SubmitGroupChat(chosen.id(), body())));
    });
  });
}

void ReinforcementDialogView::SetInteractable(bool isInteractable) {
  world->SetInteractable(isInteractable);
  group->SetInteractable(isInteractable);
  guild->SetInteractable(isInteractable && guild::GuildUtils::OwnGuildId() != 0);
}

// After a refused request the dialog stays open for another try.
engine::Task<> ReinforcementDialogView::Post(ChatSubmitUtility::Outcome post) {
  SetInteractable(false);
  const auto refusal = co_await post;
  if (refusal) net::RealtimeSystem::OpenErrorDialog(*refusal);
  if (refusal || net::BanStatus::Instance().ChatIsBanned()) co_return SetInteractable(true);
  ui::GeneralMessage::Instance().PostFront(Term("Chat/CompleteReinforcement"));
  SendResult();
}

}  // namespace social
