#include "features/social/chat/window/chat_message.h"

#include "app/text/localized_format_string.h"
#include "features/social/chat/chat_colors.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/lobby/relief_send_dialog.h"
#include "net/api/bonus_api.h"
#include "proto/nocontent.pb.h"
#include "proto/social.pb.h"
#include "ui/dialogs/show_on_window.h"

namespace social {

void ChatMessage::Created() {
  if (reliefButton) subscriptions << reliefButton->ObserveClick().Subscribe([this](auto) { AskForRelief(); });
}

void ChatMessage::SetData(const net::ChatPost& value) {
  data = value;
  thumbnail->LoadPlayer(assets::ThumbnailPlayerData::From(data->user(), true));
  nicknameText->SetText(data->user().nickname());
  jobText->SetText(app::Term("Chat/JobOfAuthor", JobName(*data), data->user().job_level()));
  contentText->SetText(data->message().message());
  contentText->SetColor(ChatMessageColor(data->message()));
  const PostTime posted(*data);
  timeText->SetText(posted.date + " " + posted.time);
}

void ChatMessage::AskForRelief() {
  if (!data || IsMine(*data)) return;
  const uint64_t author = data->message().uid();
  reliefDialog = ui::Owned(
      OpenReliefSendDialog(author, data->user().nickname(), [author] { net::ReliefApi::SendPoint(author).Forget(); }));
}

}  // namespace social
