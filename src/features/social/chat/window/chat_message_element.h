// A row of the chat, with the layout that fits the post.

#pragma once

#include "engine/rx/subject.h"
#include "features/social/chat/window/chat_message.h"
#include "features/social/chat/window/chat_party_recruit_message.h"

namespace social {

// A comment on a war by the server, with the time since the war's start.
class ChatGvgLiveCommentaryMessage : public engine::Component {
 public:
  void SetData(const net::ChatPost& post);

 private:
  engine::Ref<engine::Text> messageText{this, "messageText"}, timeText{this, "timeText"};
};

class ChatMessageElement : public engine::Component {
 public:
  void SetData(const net::ChatPost& post);

 private:
  void Created() override;

  engine::Ref<ChatMessage> messageOther{this, "messageOther"}, messageMine{this, "messageMine"};
  engine::Ref<ChatPartyRecruitMessage> partyRecruitMessage{this, "partyRecruitMessage"};
  engine::Ref<ChatPartyRecruitMessage> partyRecruitMine{this, "partyRecruitMine"};
  engine::Ref<ChatGvgLiveCommentaryMessage> gvgLiveCommentaryMessage{this, "gvgLiveCommentaryMessage"};
  net::ChatPost data;
};

}  // namespace social
