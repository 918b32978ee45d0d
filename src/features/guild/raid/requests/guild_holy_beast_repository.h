// The guild's holy beasts, as the latest reply describes them. At most one is alive.

#pragma once

#include <map>

#include "engine/task/task.h"
#include "features/guild/raid/rules/raid_battle_status.h"
#include "net/request_option.h"

namespace proto {
class HolyBeastInfo;
}

namespace guild {

class GuildHolyBeastRepository {
 public:
  RaidBattlePtr GetByStageId(uint32_t stageId);  // always the same object for a stage

  engine::Task<> Load(net::RequestOption option = {});
  // Return false if the server refused. The player has seen a message then, and the present beast is loaded.
  engine::Task<bool> Summon(uint32_t stageId);
  engine::Task<bool> Entry(uint32_t stageId);

  void Update(const proto::HolyBeastInfo& reply);

 private:
  std::map<uint32_t, RaidBattlePtr> statuses;
  RaidBattlePtr lastRaid;
};

}  // namespace guild
