#include "app/stored_data/player_queries.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "proto/player.pb.h"

namespace app {

using puser::Player;

bool IsTmp(const Player& player) { return player.status() == "tmp"; }
bool IsInit(const Player& player) { return IsTmp(player) && player.tutorial_step() == 0; }
bool IsTutorialDone(const Player& player) {
  return !IsTmp(player) || player.tutorial_step() == proto::Tutorial::BlacksmithEnhancement;
}

RecordPtr<Player> InitPlayer(const StoredContext& stored) {
  if (const auto player = stored.Get<Player>(); player && IsInit(*player)) return player;
  const auto found = std::ranges::find_if(stored.playerList, [](const auto& player) { return IsInit(*player); });
  return found == stored.playerList.end() ? nullptr : *found;
}

void ReplaceInitPlayer(StoredContext& stored) {
  const auto player = stored.Get<Player>();
  const auto listed = std::ranges::find(stored.playerList, player->id(), [](const auto& each) { return each->id(); });
  if (listed == stored.playerList.end())
    throw engine::InvalidOperation(engine::Format("Player not found. id : {0}", player->id()));
  if (!IsInit(**listed) || IsInit(*player))
    throw engine::InvalidOperation(
        engine::Format("Invalid player status. old:{0} new:{1}.", (*listed)->tutorial_step(), player->tutorial_step()));
  *listed = player;
}

bool IsComebackPlayer(const StoredContext& stored) {
  const auto player = stored.Get<Player>();
  const auto& until = player->come_back_expired_at();  // empty if the player has never returned after a long absence
  return !until.empty() && AppDateTime::IsBeforeEq(AppDateTime::Now(), until);
}

bool IsInGuild(const StoredContext& stored) {
  const auto guild = stored.Get<proto::GuildInfo>();
  return guild && guild->guild_id() != 0;
}

bool IsBlocking(const StoredContext& stored, uint64_t playerId) {
  return stored.Get<proto::StoredBlock>().contains(playerId);
}

bool CanFriendRequest(const proto::OtherPlayer& other) {
  return !other.is_friend() && !other.is_friend_request() && !other.is_friend_approval();
}

proto::PlayerSummary ToPlayerSummary(const proto::PlayerDetail& detail) {
  proto::PlayerSummary summary;
  summary.set_player_id(detail.player().id());
  summary.set_nickname(detail.player().nickname());
  summary.set_comment(detail.player().comment());
  summary.set_job_id(detail.current_job().job_id());
  summary.set_job_level(detail.current_job().level());
  summary.set_power(detail.power());
  summary.set_guild_id(detail.guild_summary().guild_id());
  summary.set_login_at(detail.player().last_login_at());
  return summary;
}

RecordPtr<puser::Job> CurrentJob(const StoredContext& stored) {
  const auto player = stored.Get<Player>();
  return player ? FindRecord(stored.Get<proto::StoredJob>(), player->job_id()) : nullptr;
}

uint32_t MaxJobLv(const StoredContext& stored) {
  uint32_t highest = 0;
  for (const auto& [id, job] : stored.Get<proto::StoredJob>()) highest = std::max(highest, job->level());
  return highest;
}

uint32_t GetTotalJobLevel(const StoredContext& stored) {
  uint32_t total = 0;
  for (const auto& [id, job] : stored.Get<proto::StoredJob>()) total += job->level();
  return total;
}

uint32_t GetFunctionalTutorialStep(const StoredContext& stored, proto::FunctionalTutorialID::Enum tutorial) {
  const auto progress = FindRecord(stored.Get<proto::StoredFunctionalTutorial>(), tutorial);
  return progress ? progress->step() : 0;
}

bool IsFunctionalTutorialDone(const StoredContext& stored, proto::FunctionalTutorialID::Enum tutorial) {
  return GetFunctionalTutorialStep(stored, tutorial) > 1;
}

namespace {

std::array<uint64_t, 3> Favorites(const Player& player) {
  return {player.favorite_equipment_id_1(), player.favorite_equipment_id_2(), player.favorite_equipment_id_3()};
}

}  // namespace

bool IsEquipedFavorite(const Player& player, uint64_t equipmentId) {
  return std::ranges::count(Favorites(player), equipmentId) > 0;
}

bool IsEquipedStylishFavorite(const Player& player, uint64_t equipmentId) {
  const uint64_t worn[] = {player.favorite_equipment_id_1_costume(),      player.favorite_equipment_id_1_stylish_head(),
                           player.favorite_equipment_id_1_stylish_body(), player.favorite_equipment_id_2_costume(),
                           player.favorite_equipment_id_2_stylish_head(), player.favorite_equipment_id_2_stylish_body(),
                           player.favorite_equipment_id_3_costume(),      player.favorite_equipment_id_3_stylish_head(),
                           player.favorite_equipment_id_3_stylish_body()};
  return std::ranges::count(worn, equipmentId) > 0;
}

uint64_t GetFirstFavorite(const Player& player) {
  for (const uint64_t id : Favorites(player))
    if (id != 0) return id;
  return 0;
}

rx::Observable<rx::Unit> ObserveFavoriteEquipmentChanged(const StoredContext& stored) {
  return stored.ObserveStoredData<Player>()
      .Pairwise()
      .Where([](const auto& players) { return Favorites(*players.first) != Favorites(*players.second); })
      .AsUnit();
}

}  // namespace app
