#include "features/social/chat/window/chat_message.h"

#include "app/text/localized_format_string.h"
#include "features/social/chat/chat_colors.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/lobby/relief_send_dialog.h"
#include "net/api/bonus_api.h"
#include "proto/nocontent.pb.h"
#include "proto/social.pb.h"
#include "ui/dialogs/show_on_window.h"
#include "ui/messages/general_message.h"

namespace social {
namespace {

engine::Task<> Encourage(uint64_t playerId, std::string nickname) {
  co_await net::ReliefApi::SendPoint(playerId);
  ui::GeneralMessage::Instance().Post(app::Term("Dialog/ReliefSent", nickname));
}

}  // namespace

void ShowAuthor(const proto::ChatPost& post, common::ThumbnailPlayerIconView& thumbnail, engine::Text& nickname,
                engine::Text& job, engine::Text& time) {
  thumbnail.LoadPlayer(assets::ThumbnailPlayerData::From(post.user(), true));
  nickname.SetText(post.user().nickname());
  job.SetText(app::Term("Chat/JobOfAuthor", JobName(post), post.user().job_level()));
  const PostTime posted(post);
  time.SetText(posted.date + " " + posted.time);
}

void ChatMessage::Created() {
  if (reliefButton) subscriptions << reliefButton->ObserveClick().Subscribe([this](auto) { AskForRelief(); });
}

void ChatMessage::SetData(const net::ChatPost& value) {
  data = value;
  ShowAuthor(*data, *thumbnail, *nicknameText, *jobText, *timeText);
  contentText->SetText(data->message().message());
  contentText->SetColor(ChatMessageColor(data->message()));
}

void ChatMessage::AskForRelief() {
  if (!data || IsMine(*data)) return;
  const uint64_t author = data->message().uid();
  const std::string nickname = data->user().nickname();
  reliefDialog =
      ui::Owned(OpenReliefSendDialog(author, nickname, [author, nickname] { Encourage(author, nickname).Forget(); }));
}

}  // namespace social
