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

  // Uses as many spots as the graphics tier allows.
  void StartPlacement(IFieldScene& scene);
  // Fills the free spots in order; members beyond them aren't shown. Before or after the start.
  void SetFieldPlayerDetailList(const Details& details);
  // Characters of other players go, and new players take the free spots.
  void ShowOnly(const std::vector<uint64_t>& playerIds);

 private:
  struct Guest {
    uint64_t playerId = 0;                                   // 0: the spot is free
    std::shared_ptr<const proto::FieldPlayerDetail> detail;  // null: to be asked for
    bool isPlaced = false;
  };

  void Add(Guest guest);
  Guest* NextToPlace();
  engine::Task<> PlaceGuests(engine::Weak<IFieldScene> scene);
  void RemoveFigure(size_t spot) const;

  engine::RefList<AvatarNpcPlacementData> npcPlacementArray{this, "npcPlacementArray"};
  engine::Setting<float> npcGenerateDelayTime{this, "npcGenerateDelayTime", 5};
  engine::Setting<std::string> defaultAnime{this, "defaultAnime", "Motions/Humanoid/idle"};
  std::vector<Guest> guests;  // by spot
};

}  // namespace home
