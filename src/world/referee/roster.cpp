#include "world/referee/roster.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/stored_data/equipment_queries.h"
#include "app/stored_data/job_deck_queries.h"
#include "engine/text/format.h"
#include "features/character/skills/rules/passive_skill_filters.h"
#include "features/character/stats/rules/battle_lines.h"
#include "features/character/stats/rules/buff_list.h"
#include "features/character/stats/rules/deck_lines.h"
#include "features/character/stats/rules/job_parameter.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/character/stats/rules/passive_skills/account_passive_skills.h"
#include "features/character/stats/rules/passive_skills/additional_parameter.h"
#include "features/character/stats/rules/passive_skills/equipment_passive_skills.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/items.h"
#include "master/queries/monsters.h"
#include "master/queries/skill_types.h"
#include "master/queries/stages.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/npc.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/stored_data.pb.h"
#include "world/handlers/guild/facilities.h"
#include "world/handlers/guild/guilds.h"
#include "world/people.h"
#include "world/refusal.h"

namespace world {
namespace {

using character::Parameter;
using master::MasterCache;
using master::PassiveSkillType;

enum CharacterKind : uint8_t { kAvatar, kNpc, kMonster };

// A player's records in the form that the client's stat rules read.
struct PlayerSheet {
  PlayerSheet(const proto::StoredData& data, const proto::GuildFacilityList& castle)
      : stored(ToStoredContext(data)),
        total(character::ParameterFactory::CreateByTotal(stored, {.guildFacilities = &castle})) {}

  app::StoredContext stored;
  character::ParameterFactory::Total total;
};

character::DeckLines LinesOf(const app::StoredContext& stored) {
  return character::ResolveDeckLines(
      *app::CurrentJobDeck(stored),
      [&owned = stored.Get<proto::StoredEquipment>()](uint64_t id) { return app::FindRecord(owned, id).get(); });
}

// Skills that only a battle adds to the lines of a deck.
class LineSkills {
 public:
  LineSkills(const character::DeckLines& lines, const BattleBonuses& bonuses) : lines(lines), bonuses(bonuses) {}

  character::PassiveSkillTable operator()(size_t line) const {
    auto skills = bonuses.guildBuffs;
    for (const auto* piece : lines.at(line).main) {
      for (const auto& boost : bonuses.boosts)
        if (boost.equipment->id() == piece->equipment_id() && boost.limit == piece->limit_break())
          skills.Add(boost.passiveSkillId);
    }
    return skills;
  }

 private:
  const character::DeckLines& lines;
  const BattleBonuses& bonuses;
};

Fighter NewFighter(messages::CharacterResponse look, const character::ParameterSet& stats, uint32_t normalAttackId) {
  Fighter fighter{.look = std::move(look), .stats = stats, .skills = {FighterSkill::Create(normalAttackId, 0, 0)}};
  fighter.look.maxHp = std::max(1, static_cast<int32_t>(stats.Get(Parameter::Hp)));
  fighter.hp = fighter.MaxHp();
  fighter.reported = fighter.Properties();
  return fighter;
}

void LearnSkills(Fighter& fighter, const std::vector<uint32_t>& ids) {
  for (const uint32_t id : ids) {
    if (id != 0) fighter.skills.push_back(FighterSkill::Create(id, 1, static_cast<uint32_t>(fighter.skills.size())));
  }
}

void LearnWeaponSkills(Fighter& fighter, const puser::Equipment& weapon) {
  const auto levels = app::GetSkillLevels(weapon);
  for (uint32_t slot = 0; slot < levels.size(); ++slot) {
    const auto row = MasterCache::GetEquipmentIdAndLv(weapon.equipment_id(), levels[slot]);
    if (!row) continue;
    const std::array ids{row->active_skill_id_slot1(), row->active_skill_id_slot2(), row->active_skill_id_slot3()};
    if (ids[slot] != 0) fighter.skills.push_back(FighterSkill::Create(ids[slot], levels[slot], slot + 1));
  }
}

character::AdditionalParameterSet SharedBy(const character::DeckLineEquipment& line, uint32_t jobId) {
  const character::JobFilter job{jobId};
  return character::PassiveSkillAdditionalParameter::CalcByTable(
      character::EquipmentPassiveSkill::CreateTable(line.main), [&job](const pmaster::PassiveSkill& skill) {
        return static_cast<PassiveSkillType>(skill.type()) == PassiveSkillType::Party && job.Apply(skill) &&
               character::AllPassiveSkillFilter::Apply(skill) && character::EventIdFilter::Apply(skill);
      });
}

// Passive skills of the line's main equipment, which clients show with its icon, and of the job's skill board.
std::vector<BattlePassive> PassivesOf(const app::StoredContext& stored, const character::DeckLineEquipment& line) {
  std::vector<BattlePassive> passives;
  const auto deck = app::CurrentJobDeck(stored);
  const character::JobFilter job{deck->job_id()};
  const auto add = [&](const character::PassiveSkillTable& table, uint32_t equipmentId) {
    for (const auto& [id, count] : table) {
      const auto skill = master::Find<pmaster::PassiveSkill>(id);
      if (skill && BattlePassive::ActsInBattle(*skill) && job.Apply(*skill))
        passives.insert(passives.end(), count, BattlePassive(id, equipmentId));
    }
  };
  for (const auto* piece : line.main)
    add(character::EquipmentPassiveSkill::CreateTable(std::array{piece}), piece->equipment_id());
  add(character::JobSkillPassiveSkill::CreateTable(stored), 0);
  return passives;
}

Fighter AvatarOfLine(const PlayerSheet& sheet, const character::ParameterEntity& line,
                     const character::DeckLineEquipment& equipment, int16_t deckId) {
  const auto deck = app::CurrentJobDeck(sheet.stored);
  const auto field = [&](const std::string& name) {
    return puser::JobDeck::descriptor()->FindFieldByName(engine::Format("line{0}_{1}", line.Index() + 1, name));
  };
  const auto worn = [&](const std::string& slot) {
    const uint64_t id = deck->GetReflection()->GetUInt64(*deck, field("main_" + slot));
    return app::FindRecord(sheet.stored.Get<proto::StoredEquipment>(), id);
  };
  const auto weapon = worn("front");
  messages::CharacterResponse look{
      .id = deckId,
      .index = static_cast<uint8_t>(line.Index()),
      .name = sheet.stored.Get<puser::Player>()->nickname(),
      .type = kAvatar,
      .level = static_cast<int16_t>(app::FindRecord(sheet.stored.Get<proto::StoredJob>(), deck->job_id())->level()),
      .jobId = static_cast<uint8_t>(deck->job_id()),
      .awakeningLevel = weapon->awakening(),
      .avatar = {.stylishFlag = deck->GetReflection()->GetUInt32(*deck, field("stylish_flag")),
                 .frontEnhancement = weapon->enhancement()}};
  for (const auto* slot : {"front", "stylish_head", "stylish_body", "costume", "stylish_weapon", "stylish_device"}) {
    const auto piece = worn(slot);
    look.avatar.equipmentIds.push_back(piece ? piece->equipment_id() : 0);
  }
  auto fighter = NewFighter(std::move(look), line.Parameter(),
                            master::Find<pmaster::Equipment>(weapon->equipment_id())->normal_active_skill_id());
  LearnWeaponSkills(fighter, *weapon);
  fighter.passives = PassivesOf(sheet.stored, equipment);
  fighter.shared = SharedBy(equipment, deck->job_id());
  return fighter;
}

// The front and the rear companion of a line, as other players see them.
messages::ProfileLine ProfileOfLine(const character::DeckLineEquipment& equipment, uint8_t index) {
  messages::ProfileLine line{index, {}};
  for (const auto* piece : equipment.main) {
    const auto row = master::Find<pmaster::Equipment>(piece->equipment_id());
    if (!row || (row->equipment_category() != proto::EquipmentGroupCategory::Weapon &&
                 row->equipment_category() != proto::EquipmentGroupCategory::Armor))
      continue;
    line.equipments.push_back({.category = static_cast<uint8_t>(row->equipment_category()),
                               .equipmentId = piece->equipment_id(),
                               .rarity = static_cast<uint8_t>(piece->rarity()),
                               .level = static_cast<uint16_t>(piece->level()),
                               .enhancement = static_cast<uint8_t>(piece->enhancement()),
                               .awakeningLevel = piece->awakening()});
  }
  return line;
}

std::vector<messages::Potion> PotionsOf(const proto::StoredData& player) {
  std::vector<messages::Potion> potions;
  for (const auto* item : master::ItemMaster::FindAllByType(proto::ItemCategory::Potion)) {
    const auto held = player.item().list().find(item->id());
    if (held != player.item().list().end())
      potions.push_back({item->id(), static_cast<int32_t>(held->second.quantity())});
  }
  std::ranges::stable_sort(potions, {},
                           [](const auto& potion) { return master::Find<pmaster::Item>(potion.id)->rank(); });
  return potions;
}

character::ParameterSet StatsOf(const pmaster::Monster& row) {
  using enum Parameter;
  return {{Hp, row.hp()},
          {PhyAtk, row.phy_atk()},
          {MagAtk, row.mag_atk()},
          {Heal, row.heal()},
          {PhyDef, row.phy_def()},
          {MagDef, row.mag_def()},
          {Accuracy, row.accuracy()},
          {Dodge, row.dodge()},
          {Critical, row.critical()},
          {FireResist, row.fire_resist()},
          {WaterResist, row.water_resist()},
          {EarthResist, row.earth_resist()},
          {WindResist, row.wind_resist()},
          {ThunderResist, row.thunder_resist()},
          {LightResist, row.light_resist()},
          {DarknessResist, row.darkness_resist()},
          {SleepResist, row.sleep_resist()},
          {PoisonResist, row.poison_resist()},
          {BlindResist, row.blind_resist()},
          {StunResist, row.stun_resist()},
          {FrozenResist, row.frozen_resist()}};
}

}  // namespace

void Raise(Fighter& fighter, Parameter kind, double amount) {
  fighter.stats[kind] += amount;
  if (kind != Parameter::Hp) return;
  const int64_t before = fighter.MaxHp();
  fighter.look.maxHp += static_cast<int32_t>(amount);
  if (fighter.IsAlive()) fighter.hp = std::max(1, static_cast<int32_t>(fighter.hp * int64_t{fighter.MaxHp()} / before));
}

proto::GuildFacilityList CastleOf(Request& request, const proto::StoredData& player) {
  proto::GuildFacilityList castle;
  const uint64_t guildId = player.guild_info().guild_id();
  if (guildId == 0 || !FindGuild(request, guildId)) return castle;
  for (const auto* const facility : FacilitiesOf(request, guildId)) *castle.add_facilities() = *facility;
  return castle;
}

BattleBonuses BonusesOf(Request& request, const proto::StoredData& player, const pmaster::Stage& stage) {
  BattleBonuses bonuses{.castle = CastleOf(request, player)};
  for (const auto& [id, bought] : player.shop_item().list()) {
    const auto end = app::AppDateTime::TryParseDateTime(bought.expired_at());
    const auto skill = end && request.Now() < *end ? character::GuildBuffSkill(bought) : nullptr;
    if (skill) bonuses.guildBuffs.Add(skill->id());
  }
  using Boosts = items::EquipmentBoostRepository;
  bonuses.boosts = master::GetContentType(stage) == proto::ContentsType::Arena
                       ? Boosts::CreateForArena(request.Now())
                       : Boosts::Create(request.Now(), stage.area_id());
  return bonuses;
}

FightingDeck PlayerDeck(const proto::StoredData& player, int16_t id, const BattleBonuses& bonuses) {
  const PlayerSheet sheet(player, bonuses.castle);
  FightingDeck deck{.id = id, .potions = PotionsOf(player), .power = sheet.total->Power()};
  Require(!sheet.total->Entities().empty(), "the deck has no weapon");
  const auto lines = LinesOf(sheet.stored);
  for (const auto& line : character::CreateBattleLines(sheet.stored, bonuses.castle, LineSkills(lines, bonuses))) {
    const auto& equipment = lines.at(static_cast<size_t>(line.Index()));
    deck.fighters.push_back(AvatarOfLine(sheet, line, equipment, id));
    deck.worn.push_back(ProfileOfLine(equipment, static_cast<uint8_t>(line.Index())));
  }
  const auto setting = app::CurrentJobDeck(sheet.stored);
  deck.potionSetting = {.isAuto = setting->hp_use_at() > 0,
                        .rank = std::max<int32_t>(static_cast<int32_t>(setting->hp_use_order()), 1)};
  deck.potionHpRate = static_cast<float>(setting->hp_use_at()) / 100;
  return deck;
}

void ShareSkills(std::vector<FightingDeck>& decks) {
  const auto givenTo = [&decks](const Fighter& receiver, bool isAlly) {
    character::AdditionalParameterSet sum;  // rates are added, not multiplied
    for (const auto& deck : decks) {
      for (const auto& fighter : deck.fighters) {
        if (deck.IsAlly() != isAlly || &fighter == &receiver) continue;
        for (const auto& [kind, bonus] : fighter.shared) {
          sum[kind].rate += bonus.rate;
          sum[kind].add += bonus.add;
        }
      }
    }
    return sum;
  };
  for (auto& deck : decks) {
    for (auto& fighter : deck.fighters) {
      if (fighter.monster) continue;
      for (const auto& [kind, bonus] : givenTo(fighter, deck.IsAlly())) {
        double& received = fighter.received[kind];
        const double due = (fighter.stats.Get(kind) - received) * bonus.rate + bonus.add;
        if (due <= received) continue;
        Raise(fighter, kind, due - received);
        received = due;
      }
    }
  }
}

// NPC rows have no stats. They get those of their job, doubled in place of equipment.
FightingDeck NpcDeck(const std::vector<uint32_t>& npcIds, uint32_t level, int16_t id) {
  FightingDeck deck{.id = id};
  for (const uint32_t npcId : npcIds) {
    const auto& npc = Existing(master::Find<pmaster::Npc>(npcId));
    auto stats = character::JobParameter::CalcBaseParameter(npc.job_id(), level);
    stats += character::ParameterSet(stats);
    auto& fighter = deck.fighters.emplace_back(NewFighter({.id = id,
                                                           .index = static_cast<uint8_t>(deck.fighters.size()),
                                                           .type = kNpc,
                                                           .dataId = npcId,
                                                           .level = static_cast<int16_t>(level),
                                                           .jobId = static_cast<uint8_t>(npc.job_id())},
                                                          stats, npc.normal_active_skill_id()));
    if (const auto skills = master::NpcLvMaster::FindByIdAndLv(npcId, level))
      LearnSkills(fighter, master::SkillIds(*skills));
  }
  return deck;
}

FightingDeck MonsterDeck(const pmaster::WaveMonster& row, int16_t id) {
  const auto& monster = *master::Find<pmaster::Monster>(row.monster_id());
  auto fighter = NewFighter({.id = id,
                             .type = kMonster,
                             .bossType = static_cast<uint8_t>(row.boss_type()),
                             .deadCameraType = static_cast<uint8_t>(row.dead_camera_type()),
                             .isRaid = row.raid() != 0,
                             .dataId = monster.id(),
                             .level = static_cast<int16_t>(monster.lv())},
                            StatsOf(monster), monster.normal_active_skill_id());
  LearnSkills(fighter, master::SkillIds(monster));
  fighter.monster = &monster;
  fighter.breakGauge = BreakGauge(monster);
  fighter.reported = fighter.Properties();
  fighter.dropTableId = row.wave_monster_reward_id();
  return {.id = id, .fighters = {std::move(fighter)}};
}

messages::Profile ProfileOf(const FightingDeck& deck) {
  const auto level = static_cast<uint16_t>(deck.Front().look.level);
  return {deck.id, deck.Front().look.jobId, level, level, deck.power, deck.worn};
}

character::ParameterSet BestStatsOf(Request& request) {
  const PlayerSheet sheet(request.Data(), CastleOf(request, request.Data()));
  character::ParameterSet best;
  for (const auto& line : sheet.total->Entities())
    for (const auto& [kind, value] : line.Parameter()) best[kind] = std::max(best.Get(kind), value);
  return best;
}

proto::BattleClearParam JobSummaryOf(const proto::StoredData& player, const proto::GuildFacilityList& castle) {
  const PlayerSheet sheet(player, castle);
  auto summary = character::JobParameter::CalcBattleClearParam(sheet.stored);
  summary.set_job_id(player.player().job_id());
  summary.set_power(sheet.total->Power());
  return summary;
}

}  // namespace world
