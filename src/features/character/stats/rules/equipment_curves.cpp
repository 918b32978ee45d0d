#include "features/character/stats/rules/equipment_curves.h"

#include <unordered_map>

#include "app/collections/keys.h"
#include "features/character/stats/rules/equipment_parameter.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_repository.h"
#include "pmaster/equipment.pb.h"

namespace character {
namespace {

// The levels at which a piece has the two values of its rarity row.
constexpr uint32_t kEquipmentMinLevel = 1, kEquipmentMaxLevel = 30;

// A rarity row has the fields STEM_min and STEM_max for each of these.
constexpr std::pair<Parameter, const char*> kRarityStems[] = {
    {Parameter::Hp, "hp"},
    {Parameter::Mp, "mp"},
    {Parameter::PhyAtk, "phy_atk"},
    {Parameter::MagAtk, "mag_atk"},
    {Parameter::Heal, "heal"},
    {Parameter::PhyDef, "phy_def"},
    {Parameter::MagDef, "mag_def"},
    {Parameter::Accuracy, "accuracy"},
    {Parameter::Dodge, "dodge"},
    {Parameter::Critical, "critical"},
    {Parameter::Agility, "agility"},
    {Parameter::FireAtk, "fire"},
    {Parameter::WaterAtk, "water"},
    {Parameter::EarthAtk, "earth"},
    {Parameter::WindAtk, "wind"},
    {Parameter::ThunderAtk, "thunder"},
    {Parameter::LightAtk, "light"},
    {Parameter::DarknessAtk, "darkness"},
    {Parameter::FireResist, "fire_resist"},
    {Parameter::WaterResist, "water_resist"},
    {Parameter::EarthResist, "earth_resist"},
    {Parameter::WindResist, "wind_resist"},
    {Parameter::ThunderResist, "thunder_resist"},
    {Parameter::LightResist, "light_resist"},
    {Parameter::DarknessResist, "darkness_resist"},
    {Parameter::PhyResist, "phy_resist"},
    {Parameter::MagResist, "mag_resist"},
    {Parameter::DeathResist, "death_resist"},
    {Parameter::StoneResist, "stone_resist"},
    {Parameter::SleepResist, "sleep_resist"},
    {Parameter::PoisonResist, "poison_resist"},
    {Parameter::CurseResist, "curse_resist"},
    {Parameter::ConfusionResist, "confusion_resist"},
    {Parameter::ParalysisResist, "paralysis_resist"},
    {Parameter::BlindResist, "blind_resist"},
    {Parameter::SealResist, "sealed_resist"},
    {Parameter::StunResist, "stun_resist"},
    {Parameter::WeaknessResist, "weakness_resist"},
    {Parameter::FrozenResist, "frozen_resist"},
    {Parameter::DragonResist, "dragon_resist"},
    {Parameter::BeastResist, "beast_resist"},
    {Parameter::DevilResist, "devil_resist"},
    {Parameter::SaintResist, "saint_resist"},
    {Parameter::HumanResist, "human_resist"},
    {Parameter::PvpResist, "pvp_resist"},
    {Parameter::NormalResist, "normal_resist"},
    {Parameter::EliteResist, "elite_resist"},
    {Parameter::BossResist, "boss_resist"},
    {Parameter::ExpUp, "xp_up"},
    {Parameter::DodoUp, "dodo_up"},
    {Parameter::CastTimeReduce, "cat_short"},
    {Parameter::CoolTimeReduce, "cot_short"},
    {Parameter::HpAbsorption, "hp_absorption"},
    {Parameter::MpAbsorption, "mp_absorption"},
    {Parameter::CriticalDmgUp, "critical_damage_up"},
    {Parameter::MpCostDown, "mp_cost_down"},
    {Parameter::FixedDmgUp, "fixed_damage_up"},
    {Parameter::FixedDmgDown, "fixed_damage_down"},
    {Parameter::CriticalResistance, "critical_resist"},
    {Parameter::AttrDmg, "attr_dmg"},
    {Parameter::AttrTakenDmg, "attr_taken_dmg"},
    {Parameter::Hate, "hate"},
    {Parameter::ArmorIgnore, "armor_ignore"},
    {Parameter::MpNoCost, "mp_no_cost"},
    {Parameter::AnimaDropUp, "anima_drop_up"},
    {Parameter::ComboBonus, "combo_bonus"},
    {Parameter::ComboTime, "combo_time"},
};

double ReadRarityField(const pmaster::EquipmentRarity& row, const std::string& name) {
  const auto* field = row.GetDescriptor()->FindFieldByName(name);
  if (field->cpp_type() == google::protobuf::FieldDescriptor::CPPTYPE_FLOAT)
    return row.GetReflection()->GetFloat(row, field);
  return row.GetReflection()->GetUInt32(row, field);
}

EquipmentCurves ReadCurves(const pmaster::Equipment& equipment, const pmaster::EquipmentRarity& rarity) {
  EquipmentCurves curves;
  curves.equipment = &equipment;
  const auto add = [&](Parameter kind, const std::string& stem) {
    if (kind == Parameter::None) return;
    const GrowthCurve curve(ReadRarityField(rarity, stem + "_min"), ReadRarityField(rarity, stem + "_max"),
                            kEquipmentMinLevel, kEquipmentMaxLevel);
    (IsBaseParameter(kind) ? curves.baseKinds : curves.otherKinds).emplace_back(kind, curve);
  };
  for (const auto& [kind, stem] : kRarityStems) add(kind, stem);
  add(EquipmentParameter::RaceConvertToPowerParameter(equipment.special_effect_race()), "special_effect_race");
  add(EquipmentParameter::MonsterCategoryConvertToPowerParameter(equipment.special_effect_monster_category()),
      "special_effect_monter_category");
  return curves;
}

struct KnownCurves {
  std::unordered_map<uint64_t, EquipmentCurves> byIdAndRarity;
};

}  // namespace

const EquipmentCurves* EquipmentCurves::Find(uint32_t equipmentId, uint32_t rarity) {
  auto& known = master::MasterRepository::Derived<KnownCurves>().byIdAndRarity;
  const uint64_t key = app::Pack::ToULong(equipmentId, rarity);
  if (const auto found = known.find(key); found != known.end()) return &found->second;

  const auto equipment = master::Find<pmaster::Equipment>(equipmentId);
  const auto rarityRow = master::MasterCache::GetEquipmentRarity(equipmentId, rarity);
  if (!equipment || !rarityRow) return nullptr;
  return &known.emplace(key, ReadCurves(*equipment, *rarityRow)).first->second;
}

}  // namespace character
