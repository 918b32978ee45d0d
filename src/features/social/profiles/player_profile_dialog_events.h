// Events of the player's actions in profiles, on any screen. Lists of players update themselves by them.

#pragma once

#include "app/singleton.h"
#include "engine/rx/subject.h"
#include "proto/player.pb.h"

namespace social {

struct PlayerProfileDialogEvents : app::Singleton<PlayerProfileDialogEvents> {
  // Emit the profile's player id when the player leaves for their room or guild.
  rx::Subject<uint64_t> rorizTransition, guildTransition;
  // Emits if the player leaves for the room or guild of this profile. The screen reopens the profile when the player
  // returns.
  rx::Observable<uint64_t> ObserveLeft(uint64_t playerId) const {
    return rorizTransition.Observe().Merge(guildTransition.Observe()).Where([=](uint64_t id) {
      return id == playerId;
    });
  }

  rx::Subject<proto::PlayerDetail> friendRequest, friendRequestCancel, friendApproval, friendRemove;
  rx::Subject<bool> block;  // emits false for unblocking
};

}  // namespace social
