#include "scene/links/transition_link_parser.h"

#include "engine/log.h"
#include "scene/links/link_arguments.h"
#include "scene/navigation/scene_table.h"

namespace scene {

std::optional<TransitionLinkParser::Data> TransitionLinkParser::TryParse(const std::string& text) {
  const auto link = Link::Read(text);
  if (!link || !scene::Data::IsValid(link->name)) {
    engine::LogError(text + " scene does not exists");
    return std::nullopt;
  }
  const SceneArgPtr args = CreateArgs(*link);
  return Data{link->name, args, GetLockContentType(link->name, args)};
}

}  // namespace scene
