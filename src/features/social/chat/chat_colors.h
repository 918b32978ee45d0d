// The colours of posts and announcements.

#pragma once

#include "engine/values/color.h"
#include "net/chat/chat_category.h"

namespace zuzoderaz {
class ChatMessage;
}

namespace social {

engine::Color ChatCategoryColor(net::ChatCategory category);
engine::Color ChatMessageColor(const zuzoderaz::ChatMessage& message);
engine::Color AnnounceColor(int announceType);      // for the chat window
engine::Color AnnounceFeedColor(int announceType);  // for the chat feed in menus

}  // namespace social
