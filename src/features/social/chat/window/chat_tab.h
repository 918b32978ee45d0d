// The tab of a kind of chat, in the window and in the settings.

#pragma once

#include <vector>

#include "net/chat/chat_category.h"
#include "ui/tabs/tab_button_group.h"

namespace social {

ui::TabNodePtr CreateChatTab(net::ChatCategory category);
// Returns the player's order of tabs, followed by missing ones.
std::vector<net::ChatCategory> CompleteTabOrder(std::vector<net::ChatCategory> order);

}  // namespace social
