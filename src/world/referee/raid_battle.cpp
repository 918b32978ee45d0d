#include "world/referee/raid_battle.h"

#include <algorithm>

#include "pmaster/stage.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/stored_data.pb.h"
#include "world/handlers/guild/raids.h"
#include "world/people.h"
#include "world/referee/battles.h"
#include "world/referee/raids.h"
#include "world/refusal.h"

namespace world {
namespace {

constexpr float kSecondsBetweenSaves = 10;

FightingDeck* FindBoss(Fight& fight) {
  const auto found = std::ranges::find_if(
      fight.decks, [](const FightingDeck& deck) { return !deck.IsAlly() && deck.Front().look.isRaid; });
  return found == fight.decks.end() ? nullptr : &*found;
}

// A raid ends without its battles when its time is up, its guild gives up, or another party wins.
void RequireOpen(bool isOpen) {
  if (!isOpen) throw Refusal("the raid is over", static_cast<int64_t>(messages::MultiplayErrorCode::RaidClosed));
}

}  // namespace

bool RaidBattle::HasBoss(const Fight& fight) { return FindBoss(const_cast<Fight&>(fight)) != nullptr; }

void RaidBattle::Begin() {
  const uint32_t stageId = battle.fight->stage.id();
  uint32_t& raidId = battle.terms.raidId;
  battle.battles.Edit(battle.FirstPlayer().playerId, [&](Request& request) {
    Require(raidId != 0 || IsPublicRaid(battle.fight->stage), "a guild's raid has to be named");
    if (raidId == 0) raidId = FindOpenRaid(request, stageId);
    if (raidId == 0) raidId = OpenRaid(request, stageId);
    raid = battle.battles.FindRaid(request, raidId);
    RequireOpen(raid != nullptr);
    Require(raid->stageId == stageId, "the raid has another boss");
    Require(IsInvited(request), "the raid is for its guild and those whom it calls");
    if (IsPublicRaid(battle.fight->stage)) CallNeighbours(request);
  });
  hp = FindBoss(*battle.fight)->Front().hp = raid->hp;
}

// Parties that fight a boss win together, whichever of them fells it.
void RaidBattle::Advance(float seconds) {
  RequireOpen(!raid->isSettled || raid->hp == 0);
  CountBlows();
  // The boss's new HP has been sent already, and clients show it at once.
  if (ShareWounds()) battle.Tell(realtime::EvCode::RaidBattleStatusSync, {});
  if (raid->hp == 0) Win();
  sinceSave += seconds;
  if (sinceSave >= kSecondsBetweenSaves) Save();
  sinceRanking += seconds;
  if (sinceRanking < 1) return;
  sinceRanking = 0;
  LetNeighboursHit();
  ShowRanking();
}

void RaidBattle::Save() {
  sinceSave = 0;
  battle.battles.Edit(0, [this](Request& request) { raid->Save(request); });
}

void RaidBattle::CountBlows() {
  for (const auto& deck : battle.fight->decks) {
    const uint64_t id = deck.OwnerId();
    if (id == 0) continue;
    const auto [known, isNew] = raid->attackers.try_emplace(id);
    auto& attacker = known->second;
    if (isNew)
      battle.battles.Edit(0, [&](Request& request) { attacker.isHelper = HelpsWithRaid(request, id, raid->id); });
    attacker.name = deck.Front().look.name;
    attacker.partyName = battle.partyName;
    const auto damage = static_cast<int64_t>(deck.damageDealt - std::exchange(counted[deck.id], deck.damageDealt));
    attacker.damage += damage;
    dealt += damage;
  }
}

void RaidBattle::CallNeighbours(Request& request) {
  for (const uint64_t id : People(request)) {
    if (!IsBot(request, id)) continue;
    raid->attackers[id].name = request.DataOf(id).player().nickname();
    neighbours.push_back(id);
  }
}

// The last blow is left to a player.
void RaidBattle::LetNeighboursHit() {
  const auto party = Party();
  if (neighbours.empty() || party.empty() || raid->hp == 0) return;
  const int64_t blow = std::exchange(dealt, 0) * kHelpOfNeighbours / std::ssize(party) / std::ssize(neighbours);
  for (const uint64_t id : neighbours) {
    if (std::ranges::count(party, id) > 0) continue;
    const auto damage = static_cast<int32_t>(std::min<int64_t>(blow, raid->hp - 1));
    raid->attackers.at(id).damage += damage;
    raid->hp -= damage;
  }
}

bool RaidBattle::ShareWounds() {
  auto* const boss = FindBoss(*battle.fight);
  if (!boss) return false;
  const bool wasHitElsewhere = raid->hp != hp;
  raid->hp = std::clamp(raid->hp - (hp - boss->Front().hp), 0, raid->maxHp);
  hp = raid->hp;
  battle.fight->SetHp(*boss, hp);
  return wasHitElsewhere;
}

void RaidBattle::ShowRanking() const {
  for (const int32_t actorNr : battle.followers)
    battle.Tell(realtime::EvCode::RaidBattleRankingSync, raid->Ranking(battle.fight->FindActor(actorNr)->playerId),
                actorNr);
}

// Helpers who have fought here may return, as newer posts soon displace the call for help.
bool RaidBattle::IsInvited(Request& request) const {
  const uint64_t guildId = GuildOfRaid(request, battle.terms.raidId);
  const auto isKnown = [&](uint64_t id) {
    return request.DataOf(id).guild_info().guild_id() == guildId || raid->attackers.contains(id);
  };
  return guildId == 0 || std::ranges::any_of(Party(), isKnown) || HasCalledForHelp(request, guildId);
}

std::vector<uint64_t> RaidBattle::Party() const {
  std::vector<uint64_t> party;
  for (const auto& deck : battle.fight->decks)
    if (deck.OwnerId() != 0) party.push_back(deck.OwnerId());
  return party;
}

void RaidBattle::Report(uint64_t playerId, proto::BattleClear& result) {
  *result.mutable_damage_ranking() = raid->Places(playerId, Party());
}

// Ends the raid as soon as its boss falls. It could still be given up, or run out of time, before the battle ends.
void RaidBattle::Win() {
  if (raid->isSettled) return;
  auto victors = Party();  // the first player leads the list
  std::ranges::stable_partition(victors, [this](uint64_t id) { return id == battle.FirstPlayer().playerId; });
  EndRaid(battle.battles, *raid, victors);
}

void RaidBattle::End(bool) { Save(); }

}  // namespace world
