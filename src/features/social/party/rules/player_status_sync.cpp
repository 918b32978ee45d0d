#include "features/social/party/rules/player_status_sync.h"

#include "app/stored_data/stored_context.h"
#include "engine/rx/time.h"
#include "features/social/party/rules/party_system.h"
#include "master/look_up.h"
#include "pmaster/job.pb.h"
#include "proto/user_data.pb.h"
#include "puser/player.pb.h"

namespace social::party {

PlayerStatusSync::PlayerStatusSync(PartySystem& party) {
  const auto& stored = app::StoredContext::Instance();
  const PartyPlayerPtr player = party.LocalPlayer();

  subscriptions << stored.ObserveChangedStoredDataDelta<proto::GuildInfo>().Subscribe(
      [this, player](const auto& guild) {
        if (guild->guild_id() == player->Property().GuildId()) return;
        player->Property().SetGuildId(guild->guild_id());
        changed.OnNext({});
      });
  subscriptions << stored.ObserveChangedStoredDataDelta<puser::Player>().Subscribe([this, player](const auto& record) {
    const auto job = master::Find<pmaster::Job>(record->job_id());
    if (!job || job->role_id() == player->Property().Role()) return;
    player->Property().SetRole(job->role_id());
    changed.OnNext({});
  });
  subscriptions << changed.Observe().ThrottleFrame(1).Subscribe([this, &party](rx::Unit) {
    if (party.IsInRoom()) Run(party.UpdatePlayerPropertyAsync());
  });
}

}  // namespace social::party
