#include "world/war/war_battle.h"

#include <algorithm>

#include "engine/checked.h"
#include "features/gvg/war/rules/player/player_deck.h"
#include "realtime/service/properties.h"
#include "world/referee/battles.h"

namespace world {

using character::Parameter;
using realtime::EvCode;

namespace {

// Over to team 0, when Blue attacks.
void MoveMonsters(Fight& fight) {
  for (auto& deck : fight.decks) {
    if (deck.IsAlly()) continue;
    deck.id = static_cast<int16_t>(deck.id % 1000);
    for (auto& fighter : deck.fighters) {
      fighter.look.id = deck.id;
      fighter.reported = fighter.Properties();
    }
  }
}

void BeginWorn(FightingDeck& deck, const messages::GvgPlayer& player) {
  for (auto& fighter : deck.fighters) {
    const size_t place = fighter.look.index;
    if (place >= player.hpRates.size() || place >= player.mpRates.size()) continue;
    fighter.hp = static_cast<int32_t>(std::ceil(static_cast<float>(fighter.MaxHp()) * player.hpRates[place]));
    fighter.mp = fighter.stats.Get(Parameter::Mp) * player.mpRates[place];
    fighter.reported = fighter.Properties();
  }
  const auto standing = std::ranges::find_if(deck.fighters, &Fighter::IsAlive);
  if (!deck.Front().IsAlive() && standing != deck.fighters.end())
    deck.front = static_cast<size_t>(standing - deck.fighters.begin());
}

}  // namespace

WarBattle::WarBattle(Battle& battle, int32_t attackerNr, std::vector<messages::GvgPlayer> worn)
    : BattleKind(battle), worn(std::move(worn)) {
  battle.attackers = TeamOf(attackerNr);
  if (battle.attackers != 0) MoveMonsters(*battle.fight);
}

uint32_t WarBattle::WaveOf(const messages::GvgEntryRequest& request) {
  constexpr uint32_t kDuel = 2900091;  // of data/world/master/gvg/war.txt
  return request.gvgBattleType == messages::GvgBattleType::PvP ? kDuel : request.gvgWaveId;
}

int WarBattle::TeamOf(int32_t actorNr) const {
  const auto* const player = battle.room.State().FindPlayer(actorNr);
  return player ? realtime::PlayerProperty::GetTeam(player->properties) : 0;
}

void WarBattle::Prepare(FightingDeck& deck) {
  const auto found = std::ranges::find(worn, deck.OwnerId(), &messages::GvgPlayer::playerId);
  if (found != worn.end()) BeginWorn(deck, *found);
}

void WarBattle::Begin() { battle.battles.onWarBattle(battle.room.State().name, {}, *battle.fight); }

EventResult WarBattle::OnEvent(int32_t, EvCode code, const realtime::Content& content) {
  switch (code) {
    case EvCode::SupportSkill:
      Support(ContentAs<realtime::Table>(content));
      return EventResult::Done;
    case EvCode::GvgSettle: {
      // The war is over, and its battles with it: who is better off has won.
      const bool isRed = battle.attackers == 0;
      battle.verdict = battle.fight->HpRate(isRed) > battle.fight->HpRate(!isRed);
      return EventResult::Done;
    }
    case EvCode::GvgIntrudeEntry:
      worn.insert(worn.begin(), ContentAs<messages::GvgIntrudeRequest>(content)->player);
      return EventResult::Unknown;  // the referee lets them in
    default:
      return EventResult::Unknown;
  }
}

// A cheer or a shot, forwarded by one client of the room.
void WarBattle::Support(const realtime::Table& shot) {
  if (battle.phase != Battle::Phase::Fighting) return;
  battle.fight->Support(EntryValue<int32_t>(shot, "team") == 0,
                        static_cast<uint32_t>(EntryValue<int32_t>(shot, "skill_id")));
}

void WarBattle::End(bool attackersWin) {
  battle.battles.onWarBattle(battle.room.State().name, attackersWin, *battle.fight);
}

std::map<uint64_t, std::vector<gvg::PlayerHpMpRate>> LivesIn(const Fight& fight) {
  std::map<uint64_t, std::vector<gvg::PlayerHpMpRate>> lives;
  for (const auto& deck : fight.decks) {
    if (deck.OwnerId() == 0) continue;
    auto& rates = lives[deck.OwnerId()];
    rates.resize(gvg::PlayerDeck::kLength);
    for (const auto& fighter : deck.fighters) {
      const double maxMp = std::max(1.0, fighter.stats.Get(Parameter::Mp));
      engine::At(rates, fighter.look.index) = {.hpRate = fighter.HpRate(),
                                               .mpRate = static_cast<float>(fighter.mp / maxMp)};
    }
  }
  return lives;
}

}  // namespace world
