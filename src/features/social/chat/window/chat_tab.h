// The tab of a kind of chat, in the window and where the player sorts them.

#pragma once

#include <vector>

#include "net/chat/chat_category.h"
#include "ui/tabs/tab_button_group.h"

namespace social {

ui::TabNodePtr CreateChatTab(net::ChatCategory category);
// The player's order, with those at the end that it lacks.
std::vector<net::ChatCategory> CompleteTabOrder(std::vector<net::ChatCategory> order);

}  // namespace social
