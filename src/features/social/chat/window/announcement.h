// The line above the posts: the guild's board on its tab, else what the server announces.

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
  std::string uri;  // empty without a link
  engine::Color color;
};

// At once, and then each change.
rx::Observable<std::optional<Announcement>> ObserveAnnouncement();

class ChatAnnouncement : public engine::Component {
 public:
  void SetAnnouncement(const std::optional<Announcement>& value);  // hidden without one

 private:
  void Created() override;

  engine::Ref<engine::Text> titleText{this, "titleText"}, bodyText{this, "bodyText"};
  engine::Ref<engine::Button> linkButton{this, "linkButton"};
  std::string uri;
};

}  // namespace social
