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

void GuildMemberGenerator::StartPlacement(IFieldScene& scene) { Run(PlaceGuests(scene)); }

void GuildMemberGenerator::SetFieldPlayerDetailList(const Details& details) {
  for (const auto& detail : details) Add({detail->player().id(), detail});
}

void GuildMemberGenerator::ShowOnly(const std::vector<uint64_t>& playerIds) {
  for (size_t i = 0; i < guests.size(); ++i) {
    if (guests[i].playerId == 0 || std::ranges::count(playerIds, guests[i].playerId) > 0) continue;
    guests[i] = {};
    RemoveFigure(i);
  }
  for (const uint64_t id : playerIds) Add({id});
}

void GuildMemberGenerator::Add(Guest guest) {
  if (std::ranges::count(guests, guest.playerId, &Guest::playerId) > 0) return;
  const auto most = static_cast<size_t>(app::GraphicsSettings::Tier().fieldNpcMaxNum);
  guests.resize(std::min(most, npcPlacementArray.size()));
  const auto free = std::ranges::find(guests, 0u, &Guest::playerId);
  if (free != guests.end()) *free = std::move(guest);
}

GuildMemberGenerator::Guest* GuildMemberGenerator::NextToPlace() {
  const auto next =
      std::ranges::find_if(guests, [](const Guest& each) { return each.playerId != 0 && !each.isPlaced; });
  return next == guests.end() ? nullptr : &*next;
}

engine::Task<> GuildMemberGenerator::PlaceGuests(engine::Weak<IFieldScene> scene) {
  co_await engine::Until([this] { return NextToPlace() != nullptr; });
  co_await engine::Seconds(npcGenerateDelayTime);
  while (true) {
    co_await engine::Until([this] { return NextToPlace() != nullptr; });
    Guest& next = *NextToPlace();
    next.isPlaced = true;
    const Guest guest = next;
    const auto place = static_cast<size_t>(&next - guests.data());
    const auto spot = npcPlacementArray[place];
    if (!scene || !spot) co_return;
    const std::string& motion = spot->animation->empty() ? defaultAnime.Get() : spot->animation.Get();
    const auto spawn = [&] {
      return SpawnCharacter(scene, {.parent = spot->Object(),
                                    .animation = figures::LoadMotion(motion),
                                    .playerId = guest.playerId,
                                    .detail = guest.detail});
    };
    // If a character can't be created, continue with the next one.
    co_await engine::Contained(spawn);
    if (guests[place].playerId != guest.playerId) RemoveFigure(place);  // the player has left the guild meanwhile
    co_await engine::NextFrame();
  }
}

void GuildMemberGenerator::RemoveFigure(size_t spot) const {
  if (auto* const figure = npcPlacementArray[spot]->Object().GetInChildren<FieldCharacter>())
    figure->Object().Destroy();
}

}  // namespace home
