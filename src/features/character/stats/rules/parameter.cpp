#include "features/character/stats/rules/parameter.h"

#include <array>
#include <vector>

#include "app/text/number_text.h"
#include "engine/text/format.h"
#include "engine/text/localization.h"
#include "engine/text/names.h"
#include "engine/values/rounding.h"
#include "master/enumeration_texts.h"
#include "master/queries/skills.h"
#include "proto/enum_battle.pb.h"

namespace character {
namespace {

using Target = proto::TargetParam;

// Consecutive kinds that master data numbers consecutively too, and the target that names all of them.
struct KindRun {
  Parameter first, last;
  Target::Enum firstTarget;
  Target::Enum group = Target::None;
};
constexpr KindRun kKindRuns[] = {
    {Parameter::Hp, Parameter::Agility, Target::Hp, Target::AllStatus},
    {Parameter::FireAtk, Parameter::DarknessAtk, Target::FireAtk, Target::AllAttributeAtk},
    {Parameter::FireResist, Parameter::MagResist, Target::FireResist, Target::AllAttributeResist},
    {Parameter::DeathResist, Parameter::WeaknessResist, Target::DeathResist, Target::AllAilmentResist},
    {Parameter::DragonAtk, Parameter::PvpAtk, Target::DragonAtk, Target::AllRaceAtk},
    {Parameter::DragonResist, Parameter::PvpResist, Target::DragonResist, Target::AllRaceResist},
    {Parameter::ExpUp, Parameter::PotionRateBoost, Target::ExpUp},
    {Parameter::FrozenResist, Parameter::FrozenResist, Target::FrozenResist, Target::AllAilmentResist},
    {Parameter::CriticalRateCorrection, Parameter::BreakDamageCorrection, Target::CriticalRateCorrection},
};

struct TargetTables {
  TargetTables() {
    for (const auto& run : kKindRuns) {
      size_t target = run.firstTarget;
      for (auto kind = static_cast<size_t>(run.first); kind <= static_cast<size_t>(run.last); ++kind, ++target) {
        targetByKind[kind] = static_cast<Target::Enum>(target);
        kindsByTarget[target].push_back(static_cast<Parameter>(kind));
        if (run.group != Target::None) kindsByTarget[run.group].push_back(static_cast<Parameter>(kind));
      }
    }
  }

  std::array<Target::Enum, kParameterCount> targetByKind{};
  std::array<std::vector<Parameter>, Target::Enum_ARRAYSIZE> kindsByTarget;
};

const TargetTables& Targets() {
  static const TargetTables tables;
  return tables;
}

}  // namespace

std::span<const Parameter> BaseParameters() { return ToParameters(Target::AllStatus); }

proto::TargetParam_Enum ToTargetParam(Parameter kind) {
  const auto index = static_cast<size_t>(kind);
  return index < kParameterCount ? Targets().targetByKind[index] : Target::None;
}

std::span<const Parameter> ToParameters(uint32_t targetParam) {
  const auto& kinds = Targets().kindsByTarget;
  if (targetParam >= kinds.size()) return {};
  return kinds[targetParam];
}

bool IsDisplayAtIntegerNumber(Parameter kind) {
  const auto target = ToTargetParam(kind);
  return target != Target::None && master::IsDisplayAtIntegerNumber(target);
}

std::string FormatValue(Parameter kind, double value) {
  if (IsDisplayAtIntegerNumber(kind)) return app::ToCommaString(engine::TruncateTo<int64_t>(value));
  return engine::Format("{0:0.00} %", value * 100.0);
}

std::string Localize(Parameter kind) {
  if (auto name = engine::Translate("Parameter/" + engine::EnumName(kind))) return *std::move(name);
  return master::Localize(ToTargetParam(kind));
}

std::span<const Parameter> DisplayParameter::Basics() {
  using enum Parameter;
  static constexpr Parameter kinds[] = {Hp, PhyAtk, Heal, PhyDef, Accuracy, Dodge, Critical, Agility};
  return kinds;
}

std::span<const Parameter> DisplayParameter::Others() {
  using enum Parameter;
  static constexpr Parameter kinds[] = {FireAtk,
                                        WaterAtk,
                                        EarthAtk,
                                        WindAtk,
                                        ThunderAtk,
                                        LightAtk,
                                        DarknessAtk,
                                        FireResist,
                                        WaterResist,
                                        EarthResist,
                                        WindResist,
                                        ThunderResist,
                                        LightResist,
                                        DarknessResist,
                                        PhyResist,
                                        MagResist,
                                        DeathResist,
                                        StoneResist,
                                        SleepResist,
                                        PoisonResist,
                                        CurseResist,
                                        ConfusionResist,
                                        ParalysisResist,
                                        BlindResist,
                                        SealResist,
                                        StunResist,
                                        WeaknessResist,
                                        FrozenResist,
                                        ExpUp,
                                        DodoUp,
                                        CastTimeReduce,
                                        CoolTimeReduce,
                                        HpAbsorption,
                                        CriticalDmgUp,
                                        FixedDmgUp,
                                        FixedDmgDown,
                                        CriticalResistance,
                                        AttrDmg,
                                        AttrTakenDmg,
                                        Hate,
                                        ArmorIgnore,
                                        AnimaDropUp,
                                        CriticalRateCorrection};
  return kinds;
}

std::span<const Parameter> DisplayParameter::Specials() {
  using enum Parameter;
  static constexpr Parameter kinds[] = {DragonAtk,
                                        BeastAtk,
                                        DevilAtk,
                                        SaintAtk,
                                        HumanAtk,
                                        PvpAtk,
                                        SpecialEffectNormalMonster,
                                        SpecialEffectEliteMonster,
                                        SpecialEffectBoosMonster,
                                        DragonResist,
                                        BeastResist,
                                        DevilResist,
                                        SaintResist,
                                        HumanResist,
                                        PvpResist,
                                        NormalResist,
                                        EliteResist,
                                        BossResist};
  return kinds;
}

}  // namespace character
