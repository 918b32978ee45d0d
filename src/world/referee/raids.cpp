#include "world/referee/raids.h"

#include <algorithm>

#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/stage.pb.h"
#include "pmisc/raid.pb.h"
#include "world/belongings.h"
#include "world/handlers/guild/raids.h"
#include "world/people.h"
#include "world/referee/battles.h"
#include "world/referee/roster.h"

namespace world {
namespace {

constexpr const char* kOver = "over";

Fighter* FindBoss(Fight& fight) {
  const auto found = std::ranges::find_if(
      fight.decks, [](const FightingDeck& deck) { return !deck.IsAlly() && deck.Front().look.isRaid; });
  return found == fight.decks.end() ? nullptr : &found->Front();
}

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

// Shows what a raid that was lost would have paid. `guildId` has called for help, or is 0.
void TellAttacker(Request& request, uint32_t raidId, const Raid& raid, uint64_t guildId, bool isWon) {
  if (IsBot(request, request.PlayerId())) return;
  auto& history = *request.Private<proto::RaidHistoryResponse>().add_list();
  history.set_raid_id(raidId);
  history.set_stage_id(raid.stageId);
  history.set_result(isWon);
  int32_t ownRank = 0;
  for (const auto& row : raid.Ranking(request.PlayerId())) {
    auto& entry = (*history.mutable_damage_ranking())[static_cast<uint32_t>(row.rank)];
    entry.set_name(row.name);
    entry.set_score(static_cast<uint64_t>(row.score));
    if (row.isSelf) ownRank = row.rank;
  }
  const bool isHelper = guildId != 0 && request.Data().guild_info().guild_id() != guildId;
  for (const auto& [type, groupId] : RewardsOf(raid.stageId, ownRank, isHelper)) {
    for (const auto& reward : DrawRewards(request, groupId))
      *(*history.mutable_rewards())[type].add_ok() = isWon ? Grant(request, reward) : reward;
  }
}

}  // namespace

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
  for (auto& raid : *request.Shared<pmisc::AngelRaidList>().mutable_list())
    if (raid.raid_id() == raidId) raid.set_status(kOver);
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

Raid::Raid(Request& request, uint32_t raidId, uint32_t stageId)
    : stageId(stageId), hp(MonsterDeck(BossOf(stageId), 0).Front().MaxHp()), maxHp(hp) {
  for (const uint64_t id : FirstAttackers(request, GuildOfRaid(request, raidId))) {
    const int32_t damage = maxHp / 100 * request.Random().Range(2, 6);
    attackers[id] = {request.DataOf(id).player().nickname(), damage};
    hp -= damage;
  }
}

std::vector<messages::RankingRow> Raid::Ranking(uint64_t playerId) const {
  constexpr int32_t kShown = 10;
  std::vector<messages::RankingRow> rows;
  for (const auto& [id, attacker] : attackers) rows.push_back({attacker.name, 0, attacker.damage, id == playerId});
  std::ranges::stable_sort(rows, std::greater(), &messages::RankingRow::score);
  for (auto& row : rows) row.rank = static_cast<int32_t>(&row - rows.data()) + 1;
  std::erase_if(rows, [](const auto& row) { return row.rank > kShown && !row.isSelf; });
  return rows;
}

void EndRaid(Battles& battles, uint32_t raidId, Raid& raid, uint64_t victorId) {
  if (std::exchange(raid.isSettled, true)) return;
  const bool isWon = victorId != 0;
  uint64_t guildId = 0;
  battles.Edit(0, [&](Request& request) { guildId = GuildOfRaid(request, raidId); });
  for (const auto& [id, attacker] : raid.attackers)
    battles.Settle(id, [&](Request& request) { TellAttacker(request, raidId, raid, guildId, isWon); });
  if (isWon) {
    battles.Settle(victorId, [raidId](Request& request) {
      WinGuildDungeon(request, raidId);
      WinHolyBeast(request, raidId);
    });
  }
  battles.Edit(0, [raidId](Request& request) { CloseRaid(request, raidId); });
}

google::protobuf::RepeatedPtrField<proto::RaidHistory> TakeRaidHistory(Request& request) {
  return std::move(*std::exchange(request.Private<proto::RaidHistoryResponse>(), {}).mutable_list());
}

bool IsRaid(const Fight& fight) { return FindBoss(const_cast<Fight&>(fight)) != nullptr; }

RaidBattle::RaidBattle(Raid& raid, Fight& fight) : raid(raid), fight(fight), hp(raid.hp) {
  if (auto* const boss = FindBoss(fight)) boss->hp = hp;
}

bool RaidBattle::Share() {
  for (const auto& deck : fight.decks) {
    const uint64_t id = deck.OwnerId();
    if (id == 0) continue;
    auto& attacker = raid.attackers[id];
    attacker.name = deck.Front().look.name;
    attacker.damage += static_cast<int64_t>(deck.damageDealt - std::exchange(counted[id], deck.damageDealt));
  }
  auto* const boss = FindBoss(fight);
  if (!boss) return false;
  const bool wasHitElsewhere = raid.hp != hp;
  raid.hp = std::clamp(raid.hp - (hp - boss->hp), 0, raid.maxHp);
  hp = boss->hp = raid.hp;
  return wasHitElsewhere;
}

}  // namespace world
