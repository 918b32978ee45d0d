// The chat feed in menus: the latest posts and the server's announcement. A tap opens the chat window. Place it in a
// layout; it needs no code, and hides if the player has switched the feed off:
//
//   { "@type": "SimpleChat", "@width": 900 }

#pragma once

#include <deque>

#include "engine/ui/button.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "net/chat/realtime_system.h"

namespace social {

// The text of a post in the feed.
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
  engine::RefList<engine::Text> lines{this, "lines", 4};  // reused in turns for new posts
  engine::Ref<engine::Text> announceText{this, "announceText"};
  engine::Ref<engine::SceneObject> emptyHint{this, "emptyHint"};
  engine::Ref<engine::SceneObject> badge{this, "badge"};  // shows that there are unread posts
  size_t nextLine = 0;
  std::deque<net::ChatPost> waiting;
  engine::Task<> placing;
};

}  // namespace social
