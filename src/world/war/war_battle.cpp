#include "world/war/war_battle.h"

#include <algorithm>

#include "engine/checked.h"
#include "features/gvg/field/rules/battle_entry.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "proto/enum_guild.pb.h"
#include "realtime/service/properties.h"
#include "world/referee/roster.h"
#include "world/war/war_fight.h"

namespace world {

using character::Parameter;
using realtime::EvCode;

namespace {

// Moves the monsters to team 0, for battles in which Blue attacks.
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
    if (place >= player.hpRates.size()) continue;
    // After a return to the war with weaker equipment the rate may be above 1.
    const float hpRate = std::clamp(player.hpRates[place], 0.f, 1.f);
    fighter.hp = static_cast<int32_t>(std::ceil(static_cast<float>(fighter.MaxHp()) * hpRate));
    fighter.reported = fighter.Properties();
  }
  const auto standing = std::ranges::find_if(deck.fighters, &Fighter::IsAlive);
  if (!deck.Front().IsAlive() && standing != deck.fighters.end())
    deck.front = static_cast<size_t>(standing - deck.fighters.begin());
}

uint32_t LevelOf(const messages::GvgTeam& side, uint32_t facilityId) {
  const auto found = std::ranges::find(side.guildFacilities, facilityId, &messages::GuildFacility::id);
  return found == side.guildFacilities.end() ? 0 : found->level;
}

// Returns the remaining health of both sides.
WarLives LivesIn(const Fight& fight) {
  WarLives lives;
  double left = 0, most = 0;  // of the monsters
  for (const auto& deck : fight.decks) {
    if (deck.OwnerId() == 0) {
      left += deck.Front().hp;
      most += deck.Front().MaxHp();
      continue;
    }
    auto& rates = lives.players[deck.OwnerId()];
    for (const auto& fighter : deck.fighters) rates[fighter.look.index].hpRate = fighter.HpRate();
  }
  if (most > 0) lives.monsters = static_cast<float>(left / most);
  return lives;
}

}  // namespace

WarBattle::WarBattle(Battle& battle, WarFight& fight, const messages::GvgEntryRequest& request)
    : BattleKind(battle),
      warFight(fight),
      battleFieldId(request.gvgBattleFieldId),
      firstAttackerId(request.firstAttackPlayeId),
      sides(request.teams),
      worn(request.players) {
  // Clients take over the health of a monster only if it is a raid boss.
  for (auto& deck : battle.fight->decks)
    for (auto& fighter : deck.fighters) fighter.look.isRaid = true;
  battle.attackers = gvg::TeamNumber(warFight.Battle().battleMasterTeam);
  if (battle.attackers != 0) MoveMonsters(*battle.fight);
}

uint32_t WarBattle::WaveOf(const messages::GvgEntryRequest& request) {
  constexpr uint32_t kDuel = 2900091;  // of data/world/master/gvg/war.txt
  return request.gvgBattleType == messages::GvgBattleType::PvP ? kDuel : request.gvgWaveId;
}

// The player's side in the war. If the war has lost the player meanwhile, the side that their client has set.
int WarBattle::TeamOf(int32_t actorNr) const {
  const auto* const player = battle.room.State().FindPlayer(actorNr);
  if (!player) return 0;
  const auto inWar = warFight.Find(std::stoull(player->userId));
  return inWar ? gvg::TeamNumber(inWar->team) : realtime::PlayerProperty::GetTeam(player->properties);
}

character::ParameterSet WarBattle::BonusOf(const FightingDeck& deck) const {
  using namespace pmaster;
  using master::AllWith;

  character::ParameterSet bonus;
  const auto add = [&bonus](const auto& row) {
    for (const Parameter kind : character::ToParameters(row.target_param())) bonus[kind] += row.target_value();
  };
  const auto field = master::Find<GvgBattleField>(battleFieldId);
  if (field && deck.OwnerId() == firstAttackerId)
    for (const auto* row : AllWith<&GvgFirstAttackBonus::gvg_id>(field->gvg_id())) add(*row);

  const auto side = std::ranges::find(sides, deck.IsAlly() ? 0 : 1, &messages::GvgTeam::teamNr);
  if (side == sides.end()) return bonus;
  for (const auto* row : AllWith<&GvgBaseBonus::guildhole_lv>(LevelOf(*side, proto::GuildFacilityType::GuildHall)))
    add(*row);
  if (side->withinVisibilityBuilding)
    for (const auto* row : master::MasterRepository::Get<GvgBuildingVisibilityBonus>())
      if (row->lv() == LevelOf(*side, row->guild_facility_id())) add(*row);
  const auto contents = master::Find<GvgBattleFieldContents>(field ? field->battle_field_contents_id() : 0);
  if (contents && side->isFortressDestroyed)
    for (const auto* row : AllWith<&GvgFortressBoostBonus::group_id, &GvgFortressBoostBonus::guild_lv>(
             contents->gvg_fortress_boost_bonus_group_id(), side->guildLevel))
      add(*row);
  return bonus;
}

void WarBattle::Prepare(FightingDeck& deck) {
  for (const auto& [kind, value] : BonusOf(deck))
    for (auto& fighter : deck.fighters) Raise(fighter, kind, value);
  const auto found = std::ranges::find(worn, deck.OwnerId(), &messages::GvgPlayer::playerId);
  if (found != worn.end()) BeginWorn(deck, *found);
}

// For the war, a player who disconnects from it has lost the battle.
bool WarBattle::MayReturn(uint64_t playerId) const { return warFight.Find(playerId) != nullptr; }

void WarBattle::Begin() { TellWar(); }

void WarBattle::BeginWave() {
  const float left = warFight.MonstersLeft();
  if (left == 1) return;
  for (auto& deck : battle.fight->decks) {
    if (deck.OwnerId() != 0) continue;
    const auto hp = static_cast<int32_t>(std::ceil(left * static_cast<float>(deck.Front().MaxHp())));
    battle.fight->SetHp(deck, std::max(hp, 1));
  }
  battle.Tell(EvCode::RaidBattleStatusSync, {});  // the clients show this health
}

void WarBattle::Advance(float seconds) {
  sinceReport += seconds;
  if (sinceReport < 1) return;
  TellWar();
  SettleAfterWar();  // players who resumed the battle after a restart don't hear of the war
}

// A battle ends with its war. The side with the greater share of health left has won.
void WarBattle::SettleAfterWar() {
  if (warFight.IsWarOn()) return;
  const bool isRed = battle.attackers == 0;
  battle.verdict = battle.fight->HpRate(isRed) > battle.fight->HpRate(!isRed);
}

void WarBattle::TellWar() {
  sinceReport = 0;
  warFight.Report(LivesIn(*battle.fight));
}

EventResult WarBattle::OnEvent(int32_t actorNr, EvCode code, const realtime::Content& content) {
  switch (code) {
    case EvCode::SupportSkill:
      Support(ContentAs<realtime::Table>(content));
      return EventResult::Done;
    case EvCode::GvgSettle:
      SettleAfterWar();
      return EventResult::Done;
    case EvCode::GvgIntrudeEntry: {
      const auto newcomer = warFight.Find(battle.PlayerIdOf(actorNr));
      if (!newcomer) return EventResult::Done;  // it isn't the player's battle, or not any more
      const auto request = warFight.Intrusion(*newcomer);
      std::erase_if(sides, [&](const auto& side) { return side.teamNr == request.team.teamNr; });
      std::erase_if(worn, [&](const auto& player) { return player.playerId == request.player.playerId; });
      sides.push_back(request.team);
      worn.push_back(request.player);
      return EventResult::Unknown;  // the referee admits the player
    }
    case EvCode::IntrudeEntry:
      return EventResult::Done;  // GvgIntrudeEntry replaces it, with the player's health
    default:
      return EventResult::Unknown;
  }
}

// Applies a cheer or artillery shot that a client forwards. The war tells whether there was one, and its skill.
void WarBattle::Support(const realtime::Table& shot) {
  if (battle.phase != Battle::Phase::Fighting) return;
  const bool isForRed = EntryValue<int32_t>(shot, "team") == 0;
  if (const auto skillId = warFight.TakeSupport(isForRed ? gvg::eTeam::Red : gvg::eTeam::Blue))
    battle.fight->Support(isForRed, *skillId);
}

void WarBattle::End(bool attackersWin) { warFight.End(attackersWin, LivesIn(*battle.fight)); }

}  // namespace world
