#include "features/social/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/social/friends/friend_root_behaviour.h"
#include "features/social/lobby/screen/field_lobby_root_behaviour.h"

namespace social {

void Register() {
  engine::Scenes::Register("friend", [] { engine::Build<FriendRootBehaviour>(); });
  engine::Scenes::Register("field_lobby", [] { engine::Build<FieldLobbyRootBehaviour>(); });
}

}  // namespace social
