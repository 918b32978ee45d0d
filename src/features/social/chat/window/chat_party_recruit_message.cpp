#include "features/social/chat/window/chat_party_recruit_message.h"

#include "app/busy/connect_indicator.h"
#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "engine/log.h"
#include "features/social/chat/chat_colors.h"
#include "features/social/chat/chat_window.h"
#include "features/social/chat/requests/recruitment.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/chat/window/chat_message.h"
#include "features/social/party/end_matching.h"
#include "proto/social.pb.h"
#include "scene/navigation/scene_helper.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace social {

using app::Term;
using engine::Task;

namespace {

Task<JoinResult> JoinBusily(ChatAttachment attachment) {
  const auto lock = app::LockInput();
  const auto sign = app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::PartyConnection);
  audio::SeHelper::Ok();
  co_return co_await JoinRecruiter(attachment);
}

}  // namespace

void ChatPartyRecruitMessage::Created() {
  if (joinButton) RunOn(joinButton->ObserveClick(), [this] { return Join(); });
}

void ChatPartyRecruitMessage::SetData(const net::ChatPost& value) {
  data = value;
  titleLoad = rx::Disposable();
  ShowAuthor(*data, *thumbnail, *nicknameText, *jobText, *timeText);

  const auto attachment = AttachmentOf(*data);
  if (joinButton) joinButton->SetInteractable(attachment.has_value());
  stageNameText->SetText("");
  const std::string difficulty = attachment ? RecruitmentDifficulty(*attachment) : "";
  difficultyRoot->SetActive(!difficulty.empty());
  difficultyText->SetText(difficulty);
  contentText->SetColor(ChatMessageColor(data->message()));
  const std::string& message = data->message().message();
  contentText->SetText(attachment ? RecruitmentText(*attachment, message) : message);
  if (attachment)
    titleLoad = ShowTitle(*attachment).Owned();
  else
    engine::LogWarning("Attachment must not be null.");
}

Task<> ChatPartyRecruitMessage::ShowTitle(ChatAttachment attachment) {
  const std::string title = co_await RecruitmentTitle(attachment, data->message().uid());
  if (stageNameText) stageNameText->SetText(title);
}

Task<> ChatPartyRecruitMessage::Join() {
  const auto attachment = AttachmentOf(*data);
  if (!attachment) co_return;
  if (scene::SceneHelper::IsInGame()) co_return ui::GeneralMessage::Instance().PostFront(Term("Chat/JoinAfterBattle"));
  if (!co_await party::EndMatching()) co_return;
  const JoinResult result = co_await JoinBusily(*attachment);
  if (result == JoinResult::AlreadyJoined) co_return co_await ui::Inform(Term("Party/AlreadyJoined"), Term("OK"));
  if (result == JoinResult::Failed) co_return co_await ui::Inform(Term("Party/UnknownJoinParty"), Term("OK"));
  if (scene::SceneHelper::IsInLobby()) co_return;
  ChatWindow::Close();  // the chat window would cover half of the lobby
  scene::Transition::Jump("field_lobby");
}

}  // namespace social
