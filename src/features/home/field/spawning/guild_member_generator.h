// Lets a guild's members appear on the spots of a field, one after another.

#pragma once

#include "engine/scene/component.h"
#include "features/home/field/spawning/spawn_character.h"

namespace home {

// Marks a spot.
class AvatarNpcPlacementData : public engine::Component {
 public:
  engine::Setting<std::string> animation{this, "animation"};  // the path of a motion; empty: the generator's
};

class GuildMemberGenerator : public engine::Component {
 public:
  using Details = std::vector<std::shared_ptr<const proto::FieldPlayerDetail>>;

  // Uses as many spots as the graphics tier allows. It waits for the members, and makes one pass.
  void StartPlacement(IFieldScene& scene);
  // Fills the free spots in order; members beyond them aren't shown. Before or after the start.
  void SetFieldPlayerDetailList(const Details& details);
  // The others go, and their spots stay empty.
  void KeepOnly(const std::vector<uint64_t>& playerIds);

 private:
  engine::Task<> SpawnCheck(engine::Weak<IFieldScene> scene);

  engine::RefList<AvatarNpcPlacementData> npcPlacementArray{this, "npcPlacementArray"};
  engine::Setting<float> npcGenerateDelayTime{this, "npcGenerateDelayTime", 5};
  engine::Setting<std::string> defaultAnime{this, "defaultAnime", "Motions/Humanoid/idle"};
  std::optional<Details> members;  // null for one who has gone
};

}  // namespace home
