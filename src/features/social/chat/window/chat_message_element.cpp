#include "features/social/chat/window/chat_message_element.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "proto/social.pb.h"
#include "schema/enumeration.h"
#include "ui/styles/color_palette.h"

namespace social {

void ChatGvgLiveCommentaryMessage::SetData(const net::ChatPost& post) {
  messageText->SetColor(ui::TextColorPalette::ToColor(ui::TextColorPalette::ColorName::ChatGvgLive));
  messageText->SetRichText(post->message().message());
  const auto attachment = AttachmentOf(*post);
  if (!attachment) engine::LogWarning("gvg live comment attachment is null");
  const uint64_t seconds = attachment ? attachment->elapsedSeconds : 0;
  timeText->SetText(attachment ? engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60) : "");
}

void ChatMessageElement::Created() {
  const auto taps = messageOther->ObserveTapAuthor()
                        .Merge(messageMine->ObserveTapAuthor())
                        .Merge(partyRecruitMessage->ObserveTapAuthor())
                        .Merge(partyRecruitMine->ObserveTapAuthor());
  RunOn(taps, [this] { return PlayerProfileDialogLauncher::Launch(data->message().uid()); });
}

void ChatMessageElement::SetData(const net::ChatPost& post) {
  data = post;
  const auto type = schema::Known<ChatType>(post->message().type());
  const bool isTyped = type == ChatType::Message, isRecruitment = type == ChatType::PartyRecruit;
  const bool isCommentary = IsCommentary(*post);
  const bool isOwn = IsMine(*post);
  messageOther->Object().SetActive(isTyped && !isOwn);
  messageMine->Object().SetActive(isTyped && isOwn);
  partyRecruitMessage->Object().SetActive(isRecruitment && !isOwn);
  partyRecruitMine->Object().SetActive(isRecruitment && isOwn);
  gvgLiveCommentaryMessage->Object().SetActive(isCommentary);
  if (isTyped) return (isOwn ? messageMine : messageOther)->SetData(post);
  if (isRecruitment) return (isOwn ? partyRecruitMine : partyRecruitMessage)->SetData(post);
  if (isCommentary) return gvgLiveCommentaryMessage->SetData(post);
  engine::LogWarning(engine::Format("Undefined ChatType:{0}", post->message().type()));
}

}  // namespace social
