// The line above the posts: the guild's notice board on the guild tab, and the server's announcement on others.

#pragma once

#include <optional>

#include "engine/rx/observable.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace social {

struct Announcement {
  enum class Type { Default, Guild };
  Type type = Type::Default;
  std::string title, body;
  std::string uri;  // the link to open; empty without one
  engine::Color color;
};

// Emits the current announcement, then each change.
rx::Observable<std::optional<Announcement>> ObserveAnnouncement();

class ChatAnnouncement : public engine::Component {
 public:
  void SetAnnouncement(const std::optional<Announcement>& value);  // Hides the line if there is no announcement.

 private:
  void Created() override;

  engine::Ref<engine::Text> titleText{this, "titleText"}, bodyText{this, "bodyText"};
  engine::Ref<engine::Button> linkButton{this, "linkButton"};
  std::string uri;
};

}  // namespace social
