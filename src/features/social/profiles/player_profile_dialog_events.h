// What the player has done in a profile, whichever screen opened it. Lists of players follow it.

#pragma once

#include "app/singleton.h"
#include "engine/rx/subject.h"
#include "proto/player.pb.h"

namespace social {

struct PlayerProfileDialogEvents : app::Singleton<PlayerProfileDialogEvents> {
  rx::Subject<rx::Unit> rorizTransition;  // the player leaves for the other one's room
  rx::Subject<uint64_t> guildTransition;  // or for the guild of the player with that id
  rx::Subject<proto::PlayerDetail> friendRequest, friendRequestCancel, friendApproval, friendRemove;
  rx::Subject<bool> block;  // false: unblocked
};

}  // namespace social
