#include "world/war/war_battle.h"

#include <algorithm>

#include "engine/checked.h"
#include "features/gvg/war/rules/player/player_deck.h"
#include "world/referee/fight.h"

namespace world {

using character::Parameter;

uint32_t WaveOf(const realtime::messages::GvgEntryRequest& request) {
  constexpr uint32_t kDuel = 2900091;  // of data/world/master/gvg/war.txt
  return request.gvgBattleType == realtime::messages::GvgBattleType::PvP ? kDuel : request.gvgWaveId;
}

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

void BeginWorn(FightingDeck& deck, const realtime::messages::GvgPlayer& player) {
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
