#include "scene/links/transition_link_parser.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "scene/links/link_arguments.h"
#include "scene/navigation/scene_table.h"

namespace scene {

std::string GuildSceneName() {
  return app::IsInGuild(app::StoredContext::Instance()) ? "guild_joined_top" : "guild_management_office";
}

std::optional<TransitionLinkParser::Data> TransitionLinkParser::TryParse(const std::string& text) {
  const auto link = Link::Read(text);
  if (!link || !scene::Data::IsValid(link->name)) {
    engine::LogError(text + " scene does not exists");
    return std::nullopt;
  }
  const SceneArgPtr args = CreateArgs(*link);
  const auto content = GetLockContentType(link->name, args);
  return Data{content == client::ContentType::Guild ? GuildSceneName() : link->name, args, content};
}

}  // namespace scene
