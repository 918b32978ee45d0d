// The small chat over menus: the latest posts and the server's announcement. A tap opens the chat. Place it in a
// layout; it follows the chat by itself, and hides where the player has switched it off:
//
//   { "@type": "SimpleChat", "@width": 900 }

#pragma once

#include <deque>

#include "engine/ui/button.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "net/chat/realtime_system.h"

namespace social {

// What a line says of a post.
engine::Task<std::string> FeedText(net::ChatPost post);

class SimpleChat : public engine::Component {
 private:
  void Started() override;
  void FollowPosts();
  void AddChatMessage(const net::ChatPost& post);
  engine::Task<> PlaceWaiting(bool isAnimated);
  engine::Task<> Place(net::ChatPost post, bool isAnimated);

  engine::Ref<engine::Button> openChatButton{this, "openChatButton"};
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::RefList<engine::Text> lines{this, "lines", 4};  // take turns
  engine::Ref<engine::Text> announceText{this, "announceText"};
  engine::Ref<engine::SceneObject> emptyHint{this, "emptyHint"};
  engine::Ref<engine::SceneObject> badge{this, "badge"};  // something is unread
  size_t nextLine = 0;
  std::deque<net::ChatPost> waiting;
  engine::Task<> placing;
};

}  // namespace social
