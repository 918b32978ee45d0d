// Opens the result scene without a battle.

#pragma once

#include "master/master_cache.h"
#include "master/master_repository.h"
#include "pmaster/all.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/args/battle_args.h"
#include "support/journey.h"
#include "support/record.h"

namespace support {

// A won stage with three rewards and some experience; `more` is merged over it.
inline std::shared_ptr<scene::BattleResultArgs> ResultArgs(const std::string& more = {}) {
  auto clear = Record<proto::BattleClear>(R"(
      stage_id: 112004 battle_result: true clear_rank: Ss clear_time: 125 monster_slain_dodo: 1840
      rewards { key: 4 value { ok { target_type: 1 target_id: 5002 quantity: 3 } } }
      rewards { key: 6 value { ok { target_type: 2 target_id: 60004 quantity: 1 equipment_rarity: 5 } } }
      rewards { key: 8 value { ok { target_type: 4 quantity: 50 } } }
      before { job_level: 11 job_level_exp: 300 job_level_exp_max: 900 job_total_exp: 5000 power: 4200 }
      after { job_level: 11 job_level_exp: 620 job_level_exp_max: 900 job_total_exp: 5320 power: 4200 })");
  clear.MergeFrom(Record<proto::BattleClear>(more));
  const auto args = std::make_shared<scene::BattleResultArgs>();
  args->battleClear = std::make_shared<proto::BattleClear>(clear);
  args->isAutoResult = false;
  return args;
}

// Changes the type of a dungeon content in the client's master data. `rows` are added before those of their tables.
inline void TreatContentsAs(proto::ContentsType::Enum type, uint32_t contentsId, const std::string& rows = {}) {
  const auto tables = std::make_shared<pmaster::All>(Record<pmaster::All>(rows));
  tables->MergeFrom(dynamic_cast<const pmaster::All&>(master::MasterRepository::Data().All()));
  for (auto& contents : *tables->mutable_contents()) {
    if (contents.id() == contentsId) contents.set_type(type);
  }
  master::MasterRepository::Set(std::make_shared<master::MasterData>(tables));
}
inline void TreatStoryAs(proto::ContentsType::Enum type, const std::string& rows = {}) {
  TreatContentsAs(type, 1, rows);
}

// A copy of the sample player under another name.
inline void AddOtherPlayer(Journey& journey, uint64_t id, const std::string& nickname) {
  journey.world.AddPlayer(id).Get<proto::StoredData>().mutable_player()->set_nickname(nickname);
}

}  // namespace support
