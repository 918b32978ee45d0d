// Where the player is in the chat; kept while the chat window is closed.

#pragma once

#include "app/singleton.h"
#include "engine/rx/property.h"
#include "net/realtime/chat_category.h"

namespace social {

struct ChannelHolder : app::Singleton<ChannelHolder> {
  rx::ReactiveProperty<net::ChatCategory> category{net::ChatCategory::World};
  net::ChatCategory defaultCategory = net::ChatCategory::World;  // mirrors the chat settings
};

}  // namespace social
