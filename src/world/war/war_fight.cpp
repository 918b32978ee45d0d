#include "world/war/war_fight.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/log.h"
#include "features/gvg/field/rules/battle_entry.h"
#include "features/gvg/war/rules/server/war_log.h"
#include "realtime/service/properties.h"
#include "realtime/service/room.h"
#include "world/war/war_rules.h"

namespace world {
namespace {

namespace out = gvg::from_server;
using gvg::eBattleType;
using gvg::eTeam;

// For players with a slow line, after the usual patience. Of two players, one waits for the other, whose client has
// just answered within 1.5 seconds. To enter, it needs about five answers.
constexpr int kSecondsToEnter = 30, kSecondsToMeet = 4;
// Added to a battle of bots for a building of the other side, whose guards would stop players as long.
constexpr int kSecondsToDefend = 22;

bool IsAttackerStronger(const gvg::Battle& battle) {
  const auto attackers = std::ranges::count(battle.inPlayers, battle.battleMasterTeam, &gvg::Player::team);
  return 2 * attackers >= std::ssize(battle.inPlayers);
}

// Returns the side that wins when the attackers lose. Beasts and neutral buildings belong to no side.
eTeam DefenderOf(const gvg::Battle& battle) {
  const bool isNeutral = battle.beast || (battle.facility && battle.facility->occupiedTeam == eTeam::None);
  return isNeutral ? eTeam::None : gvg::Opponent(battle.battleMasterTeam);
}

// Null if the player isn't in the room.
const realtime::Player* FindIn(const realtime::Room& room, const gvg::Player& player) {
  const auto userId = std::to_string(player.playerId);
  const auto found = std::ranges::find(room.players, userId, &realtime::Player::userId);
  return found == room.players.end() || found->isInactive ? nullptr : &*found;
}

// A player may be in the room, but never say that they are ready. The battle can't begin then.
bool IsReadyIn(const realtime::Room& room, const gvg::Player& player) {
  const auto* const found = FindIn(room, player);
  return found && realtime::PlayerProperty::GetBattleState(found->properties) == realtime::BattleState::ReadyInLobby;
}

using Lives = std::array<gvg::PlayerLife, 3>;

Lives LivesOf(const gvg::PlayerDeck& deck) {
  Lives lives;
  for (const auto& [index, life] : deck.GetCurrentParameters()) lives[index] = life;
  return lives;
}

// Returns a player's health and mana as they were reported now, or else before.
Lives LivesAfter(const gvg::Player& player, const WarLives& lives) {
  gvg::PlayerDeck deck = player.deck;
  if (lives.players.contains(player.playerId))
    for (const auto& [index, rates] : lives.players.at(player.playerId)) deck.UpdateHpMpWithRate(index, rates);
  return LivesOf(deck);
}

// Returns the remaining health of a building or beast. If several battles are fought for it, the lowest value counts.
// It stands until its attackers have won: players may defend it after its monsters have fallen.
int HpLeft(const auto& target, const WarLives& lives) {
  const int left = std::max(1, static_cast<int>(std::ceil(lives.monsters * static_cast<float>(target.maxHp))));
  return std::min(target.hp, left);
}

}  // namespace

WarFight::WarFight(WarRules& rules, gvg::War& war, int battleId, int seconds)
    : rules(rules),
      war(war),
      battle(war.GetBattle(battleId)),
      patience(seconds * gvg::kFrameRate),
      deadline(war.frame + patience),
      revives(battle->facility ? battle->facility->reviveCount : 0),
      absent(Starters()) {}

void WarFight::ExpectPlayers() {
  phase = Phase::Joined;
  deadline = war.frame + patience;
}

// ---- who takes part

std::vector<int> WarFight::Starters() const {
  std::vector<int> starters{battle->battleMasterNo};
  if (battle->battleType == eBattleType::Player)
    starters.push_back(battle->sides.at(gvg::Opponent(battle->battleMasterTeam)).joinPlayerHistory.front());
  return starters;
}

bool WarFight::IsStarter(const gvg::Player& player) const {
  return std::ranges::count(Starters(), player.playerNo) > 0;
}

gvg::ConstPlayerPtr WarFight::Find(uint64_t playerId) const {
  const auto found = std::ranges::find(battle->inPlayers, playerId, &gvg::Player::playerId);
  if (IsOver() || found == battle->inPlayers.end()) return {};
  return *found;
}

bool WarFight::Admits(uint64_t playerId) const {
  const auto player = Find(playerId);
  return player && (phase != Phase::Waiting || IsStarter(*player));
}

bool WarFight::MayBegin(const realtime::Room& room) const {
  return IsWarOn() &&
         std::ranges::all_of(Starters(), [&](int starter) { return FindIn(room, *war.GetPlayer(starter)); });
}

void WarFight::NoteArrivals(const realtime::Room& room) {
  absent = Starters();
  std::erase_if(absent, [&](int starter) { return IsReadyIn(room, *war.GetPlayer(starter)); });
}

realtime::messages::GvgEntryRequest WarFight::Entry() const {
  std::vector<gvg::ConstPlayerPtr> players;  // those who start the battle are the first
  for (const int starter : Starters()) players.push_back(war.GetPlayer(starter));
  for (const auto& player : battle->inPlayers)
    if (!IsStarter(*player)) players.push_back(player);
  return gvg::MakeBattleEntry(war, *battle, players).request;
}

realtime::messages::GvgIntrudeRequest WarFight::Intrusion(const gvg::Player& player) const {
  return gvg::MakeIntrusion(war, *battle, player);
}

// ---- the fight

float WarFight::MonstersLeft() const {
  const auto shareOf = [](const auto& target) {
    return static_cast<float>(target.hp) / static_cast<float>(std::max(target.maxHp, 1));
  };
  return battle->facility ? shareOf(*battle->facility) : battle->beast ? shareOf(*battle->beast) : 1;
}

std::optional<uint32_t> WarFight::TakeSupport(eTeam side) {
  const auto found = std::ranges::find(supports, side, &Support::side);
  if (IsOver() || found == supports.end()) return std::nullopt;
  const uint32_t skillId = found->skillId;
  supports.erase(found);
  return skillId != 0 ? skillId : war.GetArtillerySkillId(side, battle->battleFieldPos);
}

// Those who start the battle, and whom the battle server has seen in it. Others have joined it, but are still on the
// way.
void WarFight::NoteFighters(const WarLives& lives) {
  for (const int starter : Starters()) fighters.insert(starter);
  for (const auto& player : battle->inPlayers)
    if (lives.players.contains(player->playerId)) fighters.insert(player->playerNo);
}

// Tells all players how much health the battle has left of its fighters and its target.
void WarFight::Report(const WarLives& lives) {
  if (IsOver()) return;
  phase = Phase::Fought;
  NoteFighters(lives);
  out::BattleInfo info;
  info.battleId = battle->battleId;
  info.winner = eTeam::None;
  info.scores = rules.Scores();
  if (battle->beast) info.monsterHp = HpLeft(*battle->beast, lives);
  if (battle->facility) info.facilityHp = IsTooLate() ? battle->facility->hp : HpLeft(*battle->facility, lives);
  for (const auto& fighter : battle->inPlayers) {
    if (!lives.players.contains(fighter->playerId)) continue;
    info.players.push_back({fighter->playerNo, LivesAfter(*fighter, lives), fighter->stunPenaltySec});
  }
  rules.Broadcast(info);
}

// ---- its end

// Tells whether another battle has already taken or destroyed the building, or has cost the fortress a life.
bool WarFight::IsTooLate() const {
  if (!battle->facility) return false;
  const auto& facility = *battle->facility;
  if (facility.mapObjType == gvg::eMapObjType::Fortress) return facility.reviveCount != revives;
  return !war.facilities.contains(facility.facilityId) || !facility.HasHp() ||
         std::ranges::count(facility.battleIds, battle->battleId) == 0;
}

bool WarFight::IsBot(int playerNo) const { return playerNo < rules.botCount; }

bool WarFight::IsBetweenPlayers() const {
  const auto starters = Starters();
  return starters.size() == 2 && std::ranges::none_of(starters, [this](int starter) { return IsBot(starter); });
}

void WarFight::Step() {
  if (!IsAhead()) return;
  const bool isAmongBots =
      std::ranges::all_of(battle->inPlayers, [this](const auto& player) { return IsBot(player->playerNo); });
  const bool hasGuards = battle->facility && DefenderOf(*battle) != eTeam::None;
  const int extraSeconds = isAmongBots          ? (hasGuards ? kSecondsToDefend : 0)
                           : IsBetweenPlayers() ? kSecondsToMeet
                                                : kSecondsToEnter;
  if (war.frame < deadline + extraSeconds * gvg::kFrameRate) return;
  // Nobody wins by staying away from a battle.
  if (isAmongBots) return Decide(IsAttackerStronger(*battle));
  if (IsBetweenPlayers()) HoldBackAbsent();
  Cancel(WarMessage::BattleCalledOff);
}

// If both are there, the attacker hasn't begun the duel.
void WarFight::HoldBackAbsent() {
  if (absent.empty()) absent = {battle->battleMasterNo};
  for (const int player : absent) rules.HoldBack(player);
}

void WarFight::Leave(const gvg::Player& player) {
  if (IsOver()) {  // its winners are back on the field, and have read of their victory
    if (wasTooLate) rules.Tell(player, out::PushMessage{WarMessage::BuildingHasFallen});
    return;
  }
  if (fighters.contains(player.playerNo)) return GiveUp(player);
  const bool canBegin = !IsAhead() || !IsStarter(player);
  if (!canBegin && IsBetweenPlayers()) rules.HoldBack(player.playerNo);
  if (!canBegin || battle->inPlayers.size() == 1) return Cancel(WarMessage::BattleCalledOff);
  rules.Broadcast(out::BattleFailed{battle->battleId, player.playerNo});
}

void WarFight::GiveUp(const gvg::Player& player) {
  const auto companions = std::ranges::count(battle->inPlayers, player.team, &gvg::Player::team) - 1;
  out::BattleLeave leave{battle->battleId, static_cast<int32_t>(companions), player.playerNo};
  const auto& lines = player.deck.GetBasicStatuses();
  for (size_t i = 0; i < leave.rates.size(); ++i) leave.rates[i].mpRate = lines[i].mp.Rate();
  rules.Broadcast(leave);
  const bool isAttacker = player.team == battle->battleMasterTeam;
  if (companions == 0 && (isAttacker || battle->battleType == eBattleType::Player)) Settle(!isAttacker, {});
}

void WarFight::CancelIfLate() {
  if (IsAhead() && IsTooLate()) Cancel(WarMessage::BuildingHasFallen);
}

void WarFight::Cancel(int32_t message) {
  phase = Phase::Over;
  rules.Broadcast(out::BattleFailed{battle->battleId, {}});
  for (const auto& player : battle->inPlayers) rules.Tell(*player, out::PushMessage{message});
}

void WarFight::End(bool attackersWin, const WarLives& lives) {
  if (IsOver()) return;
  phase = Phase::Fought;
  NoteFighters(lives);
  Settle(attackersWin, lives);
}

// The victory costs the winners some health and mana.
void WarFight::Decide(bool attackersWin) {
  WarLives lives;
  for (const auto& player : battle->inPlayers) {
    fighters.insert(player->playerNo);
    const auto& lines = player->deck.GetBasicStatuses();
    for (int i = 0; i < std::ssize(lines); ++i)
      lives.players[player->playerId][i] = {.hpRate = lines[i].hp.Rate() * 3 / 4, .mpRate = lines[i].mp.Rate() / 2};
  }
  Settle(attackersWin, lives);
}

// A battle may end after its war, and decides nothing then.
void WarFight::Settle(bool attackersWin, const WarLives& lives) {
  const bool wasPlayed = std::exchange(phase, Phase::Over) == Phase::Fought;
  const bool wasWarOn = IsWarOn();
  const std::vector<gvg::PlayerPtr> players(battle->inPlayers.begin(), battle->inPlayers.end());

  out::BattleInfoEnd end;
  end.battleId = battle->battleId;
  const eTeam victors = attackersWin ? battle->battleMasterTeam : DefenderOf(*battle);
  wasTooLate = IsTooLate();
  end.winner = wasTooLate ? eTeam::None : victors;
  if (battle->facility && wasTooLate) end.facilityHp = battle->facility->hp;
  if (battle->facility && !wasTooLate && !attackersWin) end.facilityHp = HpLeft(*battle->facility, lives);
  if (battle->beast && !attackersWin) end.monsterHp = HpLeft(*battle->beast, lives);
  const auto hasFought = [&](const gvg::Player& player) { return fighters.contains(player.playerNo); };
  for (const auto& player : players) {
    const bool hasWon = hasFought(*player) && player->team == victors;
    if (hasWon) player->AddContribution(gvg::kContributionPvEWin);
    auto& item = end.players.emplace_back(player->playerNo);
    if (hasWon) item.lives = LivesAfter(*player, lives);
    if (!hasFought(*player)) item.lives = LivesOf(player->deck);
  }
  if (end.winner != eTeam::None) rules.CountVictory(*battle, end.winner);
  end.scores = rules.Scores();
  if (wasPlayed) engine::LogInfo(gvg::BattleLog(end));
  rules.Broadcast(end);  // removes the battle from the model
  // After a victory on the battle server, clients send BattleExit when they are back on the field.
  for (const auto& player : players) {
    const bool isAway = wasPlayed && hasFought(*player) && player->battleId != gvg::kNoneBattleId;
    if (!isAway) rules.Broadcast(out::BattleExit{player->playerNo});
  }
  if (wasWarOn && !IsWarOn()) return rules.End(gvg::eWarEndReason::BreakFortress, end.winner);
  if (battle->facility) rules.CallOffLateBattles();
}

}  // namespace world
