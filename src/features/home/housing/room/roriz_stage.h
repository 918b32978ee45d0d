// The cameras, positions and colliders of an empty room. It is a root object of the scene, because a canvas would move
// it.

#pragma once

#include "engine/geometry/collider.h"
#include "features/home/housing/room/roriz_camera.h"
#include "features/home/housing/rules/roriz_areas.h"

namespace home {

// Positions and motions for one or two favourite characters.
struct FavoriteCharaPlace : engine::Block {
  engine::RefList<engine::SceneObject> positions{this, "positions"};
  engine::Setting<std::vector<std::string>> animes{this, "animes"};  // the path of a motion for each character
};

class RorizStage : public engine::Component {
 public:
  // Both functions throw ArgumentError if the room lacks the place.
  engine::SceneObject& GetInteriorPosition(RorizInteriorAreaType area) const;
  engine::SceneObject& GetSummonItemPosition(RorizSummonItemType slot) const;
  // Returns a random place for this number of characters; null if there is none.
  const FavoriteCharaPlace* DrawFavoriteCharaPlace(size_t count) const;

  engine::Ref<RorizCamera> camera{this, "camera"};
  engine::Ref<engine::SceneObject> playerPosition{this, "playerPosition"};
  engine::Ref<engine::SceneObject> playerTutorialPosition{this, "playerTutorialPosition"};
  engine::Template<engine::CapsuleCollider> playerCollider{this, "playerCollider"};
  engine::Template<engine::CapsuleCollider> favCharaCollider{this, "favCharaCollider"};
  engine::Template<engine::CapsuleCollider> visitCharaCollider{this, "visitCharaCollider"};

 private:
  // The names of their children are those of the areas and slots.
  engine::Ref<engine::SceneObject> interiorPosition{this, "interiorPosition"};
  engine::Ref<engine::SceneObject> summonItemPosition{this, "summonItemPosition"};
  engine::Blocks<FavoriteCharaPlace> favoriteCharaPlaces{this, "favoriteCharaPlaces"};
};

}  // namespace home
