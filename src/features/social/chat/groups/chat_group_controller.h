// Opens the dialog with the player's chat groups, for the chat window and for screens that need a group.

#pragma once

#include <functional>

#include "engine/rx/disposable.h"
#include "features/social/chat/requests/chat_group_use_case.h"

namespace social {

struct ChatGroupCallbacks {
  using OnGroup = std::function<void(const zuzoderaz::ChatGroup&)>;
  OnGroup onSelected = [](auto&) {};
  OnGroup onRemoved = [](auto&) {};  // called when the player has left or disbanded a group
};

// With InviteTargetPlayer, the dialog stays open after a group was selected. Disposing the result closes it.
rx::Disposable OpenChatGroups(ChatGroupState fixedState, ChatGroupCallbacks callbacks);

}  // namespace social
