// What the player has done in a profile, whichever screen opened it. Lists of players follow it.

#pragma once

#include "app/singleton.h"
#include "engine/rx/subject.h"
#include "proto/player.pb.h"

namespace social {

struct PlayerProfileDialogEvents : app::Singleton<PlayerProfileDialogEvents> {
  // The player leaves for the room or the guild of the one with that id.
  rx::Subject<uint64_t> rorizTransition, guildTransition;
  // Either, from this profile. A screen that has opened it opens it again when the player comes back.
  rx::Observable<uint64_t> ObserveLeft(uint64_t playerId) const {
    return rorizTransition.Observe().Merge(guildTransition.Observe()).Where([=](uint64_t id) {
      return id == playerId;
    });
  }

  rx::Subject<proto::PlayerDetail> friendRequest, friendRequestCancel, friendApproval, friendRemove;
  rx::Subject<bool> block;  // false: unblocked
};

}  // namespace social
