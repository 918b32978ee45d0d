// Opens the dialog of the player's chat groups, for the chat window or for whoever needs one of them.

#pragma once

#include <functional>

#include "engine/rx/disposable.h"
#include "features/social/chat/requests/chat_group_use_case.h"

namespace social {

struct ChatGroupCallbacks {
  using OnGroup = std::function<void(const zuzoderaz::ChatGroup&)>;
  OnGroup onSelected = [](auto&) {};
  OnGroup onRemoved = [](auto&) {};  // the player has left or disbanded it
};

// With InviteTargetPlayer it stays open when a group was selected. Disposing the result closes it.
rx::Disposable OpenChatGroups(ChatGroupState fixedState, ChatGroupCallbacks callbacks);

}  // namespace social
