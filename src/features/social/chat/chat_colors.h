// The look of posts and announcements.

#pragma once

#include "engine/values/color.h"
#include "net/chat/chat_category.h"

namespace zuzoderaz {
class ChatMessage;
}

namespace engine {
class Text;
}

namespace social {

engine::Color ChatCategoryColor(net::ChatCategory category);
engine::Color ChatMessageColor(const zuzoderaz::ChatMessage& message);
engine::Color AnnounceColor(int announceType);      // in the chat
engine::Color AnnounceFeedColor(int announceType);  // in the small feed
void SetRichText(engine::Text& text, bool isOn);    // off for what players write

}  // namespace social
