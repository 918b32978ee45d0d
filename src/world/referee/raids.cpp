#include "world/referee/raids.h"

#include <algorithm>

#include "engine/loop/callback_list.h"
#include "engine/random/random.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/stage.pb.h"
#include "pmisc/raid.pb.h"
#include "world/belongings.h"
#include "world/database.h"
#include "world/handlers/guild/guild_dungeons.h"
#include "world/handlers/guild/holy_beasts.h"
#include "world/handlers/guild/raids.h"
#include "world/people.h"
#include "world/referee/battles.h"
#include "world/referee/roster.h"

namespace world {
namespace {

constexpr const char* kOver = "over";  // only in older saves; closed raids are erased today

const pmaster::WaveMonster& BossOf(uint32_t stageId) {
  for (const auto* round : master::StageSequences(Existing(master::Find<pmaster::Stage>(stageId)))) {
    for (const auto* row : master::AllWith<&pmaster::WaveMonster::wave_id>(round->wave_id()))
      if (row->raid() != 0) return *row;
  }
  throw Refusal("the stage has no boss to raid");
}

using RewardGroups = std::vector<std::pair<proto::RewardType::Enum, uint32_t>>;

RewardGroups RewardsOf(uint32_t stageId, int32_t rank, bool isHelper) {
  uint32_t entry = 0, clear = 0, ranking = 0, help = 0;
  if (const auto gods = master::FirstWith<&pmaster::AngelBattleReward::stage_id>(stageId))
    std::tie(entry, clear, ranking) =
        std::tuple(gods->join_reward_group_id(), gods->clear_reward_group_id(), gods->damage_ranking_reward_id());
  if (const auto guild = master::FirstWith<&pmaster::GuildDungeonReward::stage_id>(stageId))
    std::tie(entry, clear, ranking, help) = std::tuple(guild->battle_reward_group_id(), guild->clear_reward_group_id(),
                                                       guild->ranking_reward_id(), guild->help_reward_group_id());
  if (const auto beast = master::FirstWith<&pmaster::HolyBeastReward::stage_id>(stageId))
    std::tie(entry, ranking, help) =
        std::tuple(beast->clear_reward_group_id(), beast->ranking_reward_id(), beast->help_reward_group_id());

  RewardGroups groups = {{proto::RewardType::Entry, entry}, {proto::RewardType::Clear, clear}};
  if (isHelper) groups.emplace_back(proto::RewardType::Help, help);
  for (const auto* band : master::AllWith<&pmaster::RankingReward::id>(ranking)) {
    if (static_cast<int32_t>(band->upper()) <= rank && rank <= static_cast<int32_t>(band->lower()))
      groups.emplace_back(proto::RewardType::Ranking, band->reward_group_id());
  }
  return groups;
}

// Adds a result to the player's raid history. A lost raid lists the rewards without paying them.
void TellAttacker(Request& request, const Raid& raid, const std::vector<uint64_t>& victors) {
  if (IsBot(request, request.PlayerId())) return;
  auto& history = *request.Private<proto::RaidHistoryResponse>().add_list();
  history.set_raid_id(raid.id);
  history.set_stage_id(raid.stageId);
  const bool isWon = !victors.empty();
  history.set_result(isWon);
  const auto& attacker = raid.attackers.at(request.PlayerId());
  history.set_party_name(attacker.partyName);
  const bool isVictor = std::ranges::count(victors, request.PlayerId()) > 0;
  *history.mutable_damage_ranking() = raid.Places(request.PlayerId(), isVictor ? victors : std::vector<uint64_t>());
  const auto order = raid.Order();
  const auto ownRank = static_cast<int32_t>(std::ranges::find(order, request.PlayerId()) - order.begin() + 1);
  for (const auto& [type, groupId] : RewardsOf(raid.stageId, ownRank, attacker.isHelper)) {
    for (const auto& reward : DrawRewards(request, groupId))
      *(*history.mutable_rewards())[type].add_ok() = isWon ? Grant(request, reward) : reward;
  }
}

void Forget(Request& request, uint32_t raidId) {
  auto& saved = *request.Shared<pmisc::GuildDungeonMemberList>().mutable_list();
  saved.erase(std::remove_if(saved.begin(), saved.end(), [=](const auto& row) { return row.raid_id() == raidId; }),
              saved.end());
}

}  // namespace

bool IsPublicRaid(const pmaster::Stage& stage) {
  const auto type = master::GetContentType(stage);
  return type == proto::ContentsType::Gods || type == proto::ContentsType::Gods2;
}

uint32_t OpenRaid(Request& request, uint32_t stageId) {
  auto& raid = *request.Shared<pmisc::AngelRaidList>().add_list();
  raid.set_raid_id(static_cast<uint32_t>(request.NewId()));
  raid.set_stage_id(stageId);
  return raid.raid_id();
}

uint32_t FindOpenRaid(Request& request, uint32_t stageId) {
  for (const auto& raid : request.Shared<pmisc::AngelRaidList>().list())
    if (raid.stage_id() == stageId && raid.status() != kOver) return raid.raid_id();
  return 0;
}

uint32_t StageOfRaid(Request& request, uint32_t raidId) {
  for (const auto& raid : request.Shared<pmisc::AngelRaidList>().list())
    if (raid.raid_id() == raidId && raid.status() != kOver) return raid.stage_id();
  return 0;
}

void CloseRaid(Request& request, uint32_t raidId) {
  auto& all = *request.Shared<pmisc::AngelRaidList>().mutable_list();
  const auto isOver = [=](const auto& raid) { return raid.raid_id() == raidId || raid.status() == kOver; };
  all.erase(std::remove_if(all.begin(), all.end(), isOver), all.end());
}

std::vector<uint64_t> FirstAttackers(Request& request, uint64_t guildId) {
  constexpr size_t kMost = 4;
  std::vector<uint64_t> bots;
  for (const uint64_t id : People(request)) {
    const bool isInvited = guildId == 0 || request.DataOf(id).guild_info().guild_id() == guildId;
    if (bots.size() < kMost && isInvited && IsBot(request, id)) bots.push_back(id);
  }
  return bots;
}

// Rows are saved by attacker, with the damage dealt. Player 0 stands for the boss, with all the HP that it has lost.
Raid::Raid(Request& request, uint32_t id, uint32_t stageId)
    : id(id), stageId(stageId), hp(MonsterDeck(BossOf(stageId), 0).Front().MaxHp()), maxHp(hp) {
  bool isNew = true;
  for (const auto& row : request.Shared<pmisc::GuildDungeonMemberList>().list()) {
    if (row.raid_id() != id) continue;
    isNew = false;
    const auto damage = static_cast<int64_t>(row.total_damage());
    if (row.player_id() == 0)
      hp = std::max(maxHp - static_cast<int32_t>(damage), 1);  // its HP may be lower in newer tables
    else if (request.World().database.FindPlayer(row.player_id()))
      attackers[row.player_id()] = {
          .name = request.DataOf(row.player_id()).player().nickname(),
          .damage = damage,
          // Older saves lack the guild and the membership.
          .isHelper = row.guild_id() == 0 ? HelpsWithRaid(request, row.player_id(), id) : row.is_guild_member() == 0};
  }
  if (!isNew) return;

  for (const uint64_t bot : FirstAttackers(request, GuildOfRaid(request, id))) {
    const int32_t damage = maxHp / 100 * request.Random().Range(2, 6);
    attackers[bot] = {request.DataOf(bot).player().nickname(), damage};
    hp -= damage;
  }
  Save(request);
}

void Raid::Save(Request& request) const {
  if (isSettled) return;
  Forget(request, id);
  const auto add = [&, guildId = GuildOfRaid(request, id)](uint64_t playerId, int64_t damage, bool isHelper) {
    auto& row = *request.Shared<pmisc::GuildDungeonMemberList>().add_list();
    row.set_guild_id(guildId);
    row.set_raid_id(id);
    row.set_stage_id(stageId);
    row.set_player_id(playerId);
    row.set_is_guild_member(!isHelper);
    row.set_total_damage(static_cast<uint64_t>(damage));
  };
  add(0, maxHp - hp, false);
  for (const auto& [playerId, attacker] : attackers) add(playerId, attacker.damage, attacker.isHelper);
}

bool HelpsWithRaid(Request& request, uint64_t playerId, uint32_t raidId) {
  const uint64_t guildId = GuildOfRaid(request, raidId);
  if (guildId == 0 || !request.World().database.FindPlayer(playerId)) return false;
  return request.DataOf(playerId).guild_info().guild_id() != guildId;
}

std::vector<Raid> UnsettledRaids(Request& request) {
  std::vector<Raid> raids;
  for (const auto& row : request.Shared<pmisc::GuildDungeonMemberList>().list()) {
    if (row.player_id() != 0) continue;
    // Throws if newer tables don't have its stage.
    engine::RunContained([&] { raids.emplace_back(request, row.raid_id(), row.stage_id()); });
  }
  return raids;
}

std::vector<uint64_t> Raid::Order() const {
  std::vector<uint64_t> ids;
  for (const auto& entry : attackers) ids.push_back(entry.first);
  std::ranges::stable_sort(ids, std::greater(), [this](uint64_t id) { return attackers.at(id).damage; });
  return ids;
}

std::vector<messages::RankingRow> Raid::Ranking(uint64_t playerId) const {
  constexpr int32_t kShown = 10;
  std::vector<messages::RankingRow> rows;
  int32_t rank = 0;
  for (const uint64_t id : Order()) {
    const auto& attacker = attackers.at(id);
    if (++rank <= kShown || id == playerId) rows.push_back({attacker.name, rank, attacker.damage, id == playerId});
  }
  return rows;
}

google::protobuf::Map<uint32_t, proto::DamageRank> Raid::Places(uint64_t playerId,
                                                                const std::vector<uint64_t>& party) const {
  const auto order = Order();
  google::protobuf::Map<uint32_t, proto::DamageRank> places;
  for (const auto& row : Ranking(playerId)) {
    auto& place = places[static_cast<uint32_t>(row.rank)];
    place.set_name(row.name);
    place.set_score(static_cast<uint64_t>(row.score));
    place.set_party(row.isSelf || std::ranges::count(party, order[static_cast<size_t>(row.rank) - 1]) > 0);
  }
  return places;
}

void EndRaid(Battles& battles, Raid& raid, const std::vector<uint64_t>& victors) {
  if (std::exchange(raid.isSettled, true)) return;
  for (const auto& [playerId, attacker] : raid.attackers) {
    // Skip players who left without an attack.
    if (attacker.damage == 0 && std::ranges::count(victors, playerId) == 0) continue;
    battles.Settle(playerId, [&](Request& request) { TellAttacker(request, raid, victors); });
  }
  if (!victors.empty()) {
    engine::RunContained([&] {
      battles.Edit(0, [&](Request& request) {
        WinGuildDungeon(request, raid.id, raid.attackers.at(victors.front()).name);
        WinHolyBeast(request, raid.id);
      });
    });
  }
  battles.Edit(0, [&raid](Request& request) {
    CloseRaid(request, raid.id);
    Forget(request, raid.id);
  });
}

google::protobuf::RepeatedPtrField<proto::RaidHistory> TakeRaidHistory(Request& request) {
  return std::move(*std::exchange(request.Private<proto::RaidHistoryResponse>(), {}).mutable_list());
}

}  // namespace world
