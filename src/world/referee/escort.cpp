#include "world/referee/escort.h"

#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "world/referee/roster.h"

namespace world {
namespace {

master::RowPtr<pmaster::EquipmentDungeonConfig> ConfigOf(const pmaster::Stage& stage) {
  if (master::GetContentType(stage) != proto::ContentsType::BattleField) return nullptr;
  return master::FirstWith<&pmaster::EquipmentDungeonConfig::difficulty>(stage.difficulty());
}

}  // namespace

std::optional<FightingDeck> EscortOf(const pmaster::Stage& stage) {
  constexpr uint32_t kNpcId = 3400001, kLevel = 40;
  const auto config = ConfigOf(stage);
  if (!config) return std::nullopt;
  auto deck = NpcDeck({kNpcId}, kLevel, kEscortId);
  auto& escort = deck.Front();
  escort.hp = escort.look.maxHp = static_cast<int32_t>(config->hp());
  escort.reported = escort.Properties();
  return deck;
}

EscortSpell::EscortSpell(const pmaster::Stage& stage) {
  if (const auto config = ConfigOf(stage)) castTime = static_cast<float>(config->round_time());
}

bool EscortSpell::Advance(float seconds, uint8_t wave, bool hasEnemies) {
  constexpr int kWavesInRound = 3;
  const int current = (wave - 1) / kWavesInRound;
  if (std::exchange(round, current) != current) elapsed = 0;
  if (elapsed >= castTime || (elapsed + seconds >= castTime && !hasEnemies)) return false;
  elapsed += seconds;
  return elapsed >= castTime;
}

}  // namespace world
