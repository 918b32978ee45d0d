// The guild's holy beast. At most one lives at a time: that of the latest reply.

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
  RaidBattlePtr GetByStageId(uint32_t stageId);  // the same one each time

  engine::Task<> Load(net::RequestOption option = {});
  // Whether the server agreed. The player was told if it didn't, and the beast that it knows is shown.
  engine::Task<bool> Summon(uint32_t stageId);
  engine::Task<bool> Entry(uint32_t stageId);

  void Update(const proto::HolyBeastInfo& reply);

 private:
  std::map<uint32_t, RaidBattlePtr> statuses;
  RaidBattlePtr lastRaid;
};

}  // namespace guild
