#include "features/guild/castle/guild_castle_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/guild/castle/guild_castle_view.h"

namespace guild {

GuildCastleBehaviour::GuildCastleBehaviour() = default;
GuildCastleBehaviour::~GuildCastleBehaviour() = default;

engine::Task<> GuildCastleBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayGuild();
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = app::Term("Guild/MenuTitleCastle")});
  return castleView->StartAsync();
}

}  // namespace guild
