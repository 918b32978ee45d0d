#include "features/guild/hall/top/guild_event_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"

namespace guild {
namespace {

// By GuildEvent.
constexpr struct {
  const char *glyph, *title;
} kLooks[kGuildEvents] = {
    {"gate", "Guild/Dungeon"}, {"paw", "Guild/HolyBeast"}, {"flag", "Guild/War"}, {"target", "Guild/WarTraining"}};

}  // namespace

void GuildEventView::Show(GuildEvent event, const std::string& text) const {
  const auto& look = kLooks[static_cast<size_t>(event)];
  Object().SetActive(!text.empty());
  icon->SetSprite(engine::Glyph(look.glyph));
  title->SetText(app::Term(look.title));
  status->SetText(text);
}

}  // namespace guild
