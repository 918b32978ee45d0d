#include "features/guild/hall/symbol/guild_symbol_create_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/guild/hall/symbol/guild_symbol_edit_view.h"

namespace guild {

GuildSymbolCreateBehaviour::GuildSymbolCreateBehaviour() = default;
GuildSymbolCreateBehaviour::~GuildSymbolCreateBehaviour() = default;

engine::Task<> GuildSymbolCreateBehaviour::StartAsync(scene::Scene& scene) {
  const bool isNew = scene.Name() == "guild_formed_before";
  audio::BgmHelper::PlayGuild();
  common::HeaderMenuPresenter::Connect(
      scene, *header,
      {.title = isNew ? app::Term("Guild/MenuTitleFormedBefore") : app::Term("Guild/MenuTitleFormedAfter")});
  if (!isNew) header->Currencies().ShowOnly({common::HeaderCurrency::GuildStar});
  return symbolEditView->Initialize(isNew ? GuildSymbolEditMode::Formed : GuildSymbolEditMode::Change);
}

}  // namespace guild
