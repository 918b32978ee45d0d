// A banner in the guild's hall for something that is going on. A tap leads there.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/guild/hall/top/guild_events.h"

namespace guild {

class GuildEventView : public engine::Component {
 public:
  // Hidden while there is nothing to say.
  void Show(GuildEvent event, const std::string& text) const;
  rx::Observable<rx::Unit> ObserveTap() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> title{this, "title"}, status{this, "status"};
};

}  // namespace guild
