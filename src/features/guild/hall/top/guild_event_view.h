// A banner for a current event in the guild's hall. A tap opens the event's screen.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/guild/hall/top/guild_events.h"

namespace guild {

class GuildEventView : public engine::Component {
 public:
  // An empty text hides the banner.
  void Show(GuildEvent event, const std::string& text) const;
  rx::Observable<rx::Unit> ObserveTap() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> title{this, "title"}, status{this, "status"};
};

}  // namespace guild
