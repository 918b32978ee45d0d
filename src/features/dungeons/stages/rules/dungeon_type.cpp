#include "features/dungeons/stages/rules/dungeon_type.h"

#include <span>

#include "features/dungeons/stages/rules/badges/content_badges.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"

namespace dungeons {

DungeonType TypeOf(const pmaster::Contents& contents) {
  return schema::Member<DungeonType>(contents.type()).value_or(DungeonType{});
}

bool DungeonTypeRow::IsShowBadge(const app::StoredContext& stored, const pmaster::Contents& contents) const {
  if (!hasBadge) return false;
  const auto test = [&](const pmaster::Contents& row) { return hasBadge(stored, row); };
  return std::ranges::count(schema::MakeEach(std::span(&contents, 1), test), true) != 0;
}

const DungeonTypeRow* FindDungeonType(DungeonType type) {
  using enum DungeonType;
  using Content = client::ContentType;
  using Boost = proto::BoostSourceMain;
  // clang-format off
  static constexpr DungeonTypeRow kTypes[] = {
      {Story, "Story", "dungeon_story", Content::Default},
      {Abyss, "Abyss", "dungeon_abyss", Content::LoopQuest, nullptr, {}, Boost::AbyssDungeonBonusTime},
      {WeekMonster, "WeekMonster", "dungeon_weekmonster", Content::DailyQuest, HasTriesToday, Content::WeeklyQuest,
       Boost::WeekDayDungeonContentsClearReward},
      {Battlefield, "Battlefield", "dungeon_battlefield", Content::DailyQuest, HasTries, Content::GuardQuest,
       Boost::BattleFieldDungeonContentsClearReward},
      {Treasure, "Treasure", "dungeon_treasure", Content::DailyQuest, HasTries, Content::MoneyQuest,
       Boost::TreasureDungeonContentsClearReward},
      {Tower, "Tower", "dungeon_tower", Content::ExtrasQuest, CanClimbOrSweepTower, Content::TowerQuest},
      {Hero, "Hero", "dungeon_hero", Content::ExtrasQuest, HasHeroRun, Content::AnnihilationQuest},
      {KingResurrection, "KingResurrection", "dungeon_king_resurrection", Content::ExtrasQuest},
      {Guild, "Guild", "dungeon_guild", Content::Default},
      {HolyBeast, "HolyBeast", "dungeon_holybeast", Content::Default},
      {Gods, "Gods", "dungeon_gods", Content::ExtrasQuest},
      {Arena, "Arena", "arena_top", Content::Arena, HasArenaTryOrReward, Content::Arena, Boost::ArenaDailyReward},
      {TriggerQuest, "TriggerQuest", "dungeon_trigger_quest", Content::RequestsQuest},
      {GvE, "GvE", "dungeon_gve", Content::Default},
      {TowerExtra, "TowerExtra", "dungeon_tower_extra", Content::ExtrasQuest, CanClimbTowerExtra,
       Content::TowerExtraQuest},
      {TowerExtraAnother, "TowerExtraAnother", "dungeon_tower_extra", Content::ExtrasQuest, CanClimbTowerExtra,
       Content::TowerExtraAnotherQuest},
      {RiskDungeon, "RiskDungeon", "dungeon_risk_dungeon", Content::ExtrasQuest, HasEntryItem, Content::RiskDungeon},
      {Comeback, "Comeback", "dungeon_comeback", Content::Comeback, HasComebackTries, Content::Comeback},
      {TowerExtraTimeAttack, "TowerExtraTimeAttack", "dungeon_tower_extra", Content::ExtrasQuest, CanPlayTimeAttack},
      {RiskSolo, "RiskSolo", "dungeon_risk_solo", Content::ExtrasQuest, HasEntryItem},
      {RiskRanking, "RiskRanking", "dungeon_risk_solo", Content::ExtrasQuest, HasEntryItem},
  };
  // clang-format on
  const auto found = std::ranges::find(kTypes, type, &DungeonTypeRow::type);
  return found == std::end(kTypes) ? nullptr : found;
}

}  // namespace dungeons
