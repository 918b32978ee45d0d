// The 3D part of a room before anything is put into it: cameras, anchors and colliders. It is a root of the scene,
// since canvases move what is below them.

#pragma once

#include "engine/geometry/collider.h"
#include "features/home/housing/room/roriz_camera.h"
#include "features/home/housing/rules/roriz_areas.h"

namespace home {

// Where one or two favourite characters stand, and what they do there.
struct FavoriteCharaPlace : engine::Block {
  engine::RefList<engine::SceneObject> positions{this, "positions"};
  engine::Setting<std::vector<std::string>> animes{this, "animes"};  // the path of a motion for each
};

class RorizStage : public engine::Component {
 public:
  // Both throw ArgumentError for a place that the room lacks.
  engine::SceneObject& GetInteriorPosition(RorizInteriorAreaType area) const;
  engine::SceneObject& GetSummonItemPosition(RorizSummonItemType slot) const;
  // Any one for that many characters; null if there is none.
  const FavoriteCharaPlace* DrawFavoriteCharaPlace(size_t count) const;

  engine::Ref<RorizCamera> camera{this, "camera"};
  engine::Ref<engine::SceneObject> playerPosition{this, "playerPosition"};
  engine::Ref<engine::SceneObject> playerTutorialPosition{this, "playerTutorialPosition"};
  engine::Template<engine::CapsuleCollider> playerCollider{this, "playerCollider"};
  engine::Template<engine::CapsuleCollider> favCharaCollider{this, "favCharaCollider"};
  engine::Template<engine::CapsuleCollider> visitCharaCollider{this, "visitCharaCollider"};

 private:
  // Their children are named after the anchors and the slots.
  engine::Ref<engine::SceneObject> interiorPosition{this, "interiorPosition"};
  engine::Ref<engine::SceneObject> summonItemPosition{this, "summonItemPosition"};
  engine::Blocks<FavoriteCharaPlace> favoriteCharaPlaces{this, "favoriteCharaPlaces"};
};

}  // namespace home
