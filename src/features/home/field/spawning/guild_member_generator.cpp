#include "features/home/field/spawning/guild_member_generator.h"

#include <algorithm>

#include "app/settings/graphics_settings.h"
#include "engine/scene/scene_object.h"
#include "engine/task/contained.h"
#include "engine/task/waits.h"
#include "features/home/field/characters/field_character.h"
#include "figures/data/motion.h"
#include "proto/field.pb.h"

namespace home {

void GuildMemberGenerator::StartPlacement(IFieldScene& scene) { Run(SpawnCheck(scene)); }

void GuildMemberGenerator::SetFieldPlayerDetailList(const Details& details) {
  if (!members) members.emplace();
  members->insert(members->end(), details.begin(), details.end());
}

void GuildMemberGenerator::KeepOnly(const std::vector<uint64_t>& playerIds) {
  for (size_t i = 0; members && i < members->size(); ++i) {
    auto& member = (*members)[i];
    if (member && std::ranges::count(playerIds, member->player().id()) > 0) continue;
    member = nullptr;
    auto* const character =
        i < npcPlacementArray.size() ? npcPlacementArray[i]->Object().GetInChildren<FieldCharacter>() : nullptr;
    if (character) character->Object().Destroy();
  }
}

engine::Task<> GuildMemberGenerator::SpawnCheck(engine::Weak<IFieldScene> scene) {
  co_await engine::Until([this] { return members.has_value(); });
  co_await engine::Seconds(npcGenerateDelayTime);
  const auto most = static_cast<size_t>(app::GraphicsSettings::Tier().fieldNpcMaxNum);
  for (size_t i = 0; i < std::min({most, npcPlacementArray.size(), members->size()}); ++i) {
    const auto spot = npcPlacementArray[i];
    if (!scene || !spot) co_return;
    const auto member = (*members)[i];
    if (!member) continue;
    const std::string& motion = spot->animation->empty() ? defaultAnime.Get() : spot->animation.Get();
    const auto spawn = [&] {
      return SpawnCharacter(scene, {.parent = spot->Object(),
                                    .animation = figures::LoadMotion(motion),
                                    .playerId = member->player().id(),
                                    .detail = member});
    };
    co_await engine::Contained(spawn);  // one who can't be shown doesn't keep the others away
    co_await engine::NextFrame();
  }
}

}  // namespace home
