/*
 * Converts the server's arena records into the game's own types. Opponents and past battles share
 * the DungeonArenaPlayer constructor, which looks up the front weapon of each line through
 * FindPiece. A ranking entry becomes a general ranking row instead, with its guild data put
 * together by GuildOf.
 */
#include "features/dungeons/arena/rules/dungeon_arena_records.h"

#include "app/clock/app_date_time.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "proto/guild.pb.h"

namespace dungeons {

namespace {

// Null has three causes: the slot is empty, the record doesn't carry the piece, or the piece has
// no master row. The stored piece is copied, so it doesn't depend on the record's lifetime.
items::EquipmentPtr FindPiece(const proto::ArenaPlayer& record, uint64_t id) {
  const auto found = record.equipments().find(id);
  if (id == 0 || found == record.equipments().end()) return nullptr;
  const auto row = master::Find<pmaster::Equipment>(found->second.equipment_id());
  if (!row) return nullptr;
  return std::make_shared<const items::LightweightEquipment>(*row,
                                                             std::make_shared<const puser::Equipment>(found->second));
}

// Never null: a record without guild info gives a summary with default values, such as guild id 0.
std::shared_ptr<const proto::GuildSummary> GuildOf(const proto::ArenaRanking& record) {
  const auto& info = record.guild_info();
  const auto guild = std::make_shared<proto::GuildSummary>();
  guild->set_guild_id(info.guild_id());
  guild->set_name(info.guild_name());
  guild->set_symbol(info.guild_symbol());
  guild->set_symbol_frame(info.guild_symbol_frame());
  guild->set_symbol_frame_color(info.guild_symbol_frame_color());
  return guild;
}

}  // namespace

DungeonArenaPlayer::DungeonArenaPlayer(const proto::ArenaPlayer& record)
    : playerSummary(record.player_summary()),
      dummy(record.is_dummy()),
      equipments{FindPiece(record, record.current_job_deck().line1_main_front()),
                 FindPiece(record, record.current_job_deck().line2_main_front()),
                 FindPiece(record, record.current_job_deck().line3_main_front())} {}

// The base is built from the opponent, so the summary and the weapons are theirs, not the
// player's.
DungeonArenaBattleHistory::DungeonArenaBattleHistory(const proto::ArenaHistory& record)
    : DungeonArenaPlayer(record.opponent()),
      win(record.result()),
      isAttackMode(record.mode()),
      battleDate(app::AppDateTime::FromUnixTime(record.start_ts())) {}

DungeonArenaRankingPlayerData::DungeonArenaRankingPlayerData(const proto::ArenaRanking& record)
    : dummy(record.ranker().is_dummy()) {
  // The comment and the guild role lie outside the summary in the record, so they are written into
  // a copy of it before that is shared as const.
  const auto player = std::make_shared<proto::PlayerSummary>(record.ranker().player_summary());
  player->set_comment(record.comment());
  player->set_guild_member_type(record.guild_info().guild_member_role());
  row = {
      .rankData = {record.rank(), player->power()},
      .player = std::make_shared<const master::PlayerSummaryData>(master::PlayerSummaryData{player, GuildOf(record)})};
}

}  // namespace dungeons
