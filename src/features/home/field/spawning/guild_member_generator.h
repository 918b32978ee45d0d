// Places the characters of guild members on the free spots of a field, one after another.

#pragma once

#include "engine/scene/component.h"
#include "features/home/field/spawning/spawn_character.h"

namespace home {

// A spot for a character.
class AvatarNpcPlacementData : public engine::Component {
 public:
  engine::Setting<std::string> animation{this, "animation"};  // the path of its motion; empty for the default
};

class GuildMemberGenerator : public engine::Component {
 public:
  using Details = std::vector<std::shared_ptr<const proto::FieldPlayerDetail>>;

  // The graphics tier limits the number of spots.
  void StartPlacement(IFieldScene& scene);
  // Assigns members to the free spots in order, and ignores the rest. It can be called before or after StartPlacement.
  void SetFieldPlayerDetailList(const Details& details);
  // Removes the characters of all other players, and assigns new players to the free spots.
  void ShowOnly(const std::vector<uint64_t>& playerIds);

 private:
  struct Guest {
    uint64_t playerId = 0;                                   // 0 if the spot is free
    std::shared_ptr<const proto::FieldPlayerDetail> detail;  // null if it must be requested
    bool isPlaced = false;
  };

  void Add(Guest guest);
  Guest* NextToPlace();
  engine::Task<> PlaceGuests(engine::Weak<IFieldScene> scene);
  void RemoveFigure(size_t spot) const;

  engine::RefList<AvatarNpcPlacementData> npcPlacementArray{this, "npcPlacementArray"};
  engine::Setting<float> npcGenerateDelayTime{this, "npcGenerateDelayTime", 5};
  engine::Setting<std::string> defaultAnime{this, "defaultAnime", "Motions/Humanoid/idle"};
  std::vector<Guest> guests;  // one for each spot
};

}  // namespace home
