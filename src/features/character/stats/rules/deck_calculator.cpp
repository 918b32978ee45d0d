/*
 * Prepares what a deck's lines have in common, then gathers the inputs for the stats of one line
 * at a time. The constructor looks up the job's base values and works out the bonuses that depend
 * on the whole deck. InputsOf adds the line's equipment and those of its passive skills that
 * count; the final arithmetic is left to Calculator.
 */
#include "features/character/stats/rules/deck_calculator.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/character/skills/rules/passive_skill_filters.h"
#include "features/character/stats/rules/equipment_parameter.h"
#include "features/character/stats/rules/job_parameter.h"
#include "features/character/stats/rules/passive_skills/additional_parameter.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "puser/equipment.pb.h"
#include "schema/enumeration.h"

namespace character {
namespace {

// Pools the main pieces of all counted lines, because both bonuses depend on the deck as a whole.
// Sub and stylish pieces take no part.
DeckBonus CalcDeckBonus(const DeckLines& lines, bool isIncludeAll) {
  std::vector<const puser::Equipment*> pieces;
  for (const auto& line : lines)
    if (isIncludeAll || line.hasFront) pieces.insert(pieces.end(), line.main.begin(), line.main.end());
  const uint32_t rank = EquipmentParameter::CalcEnhancementBonusEffectRank(pieces);
  const auto& race = EquipmentParameter::GetSpecialEffectRaceBonus(pieces);
  return {rank, EquipmentParameter::GetEnhancementBonus(rank),
          schema::Known<proto::Race_Enum>(race.special_effect_race()), race.passive_skill_id_1(),
          race.equipment_count()};
}

FrontEquipmentFilter FrontFilterOf(const DeckLineEquipment& line) {
  // hasFront must be tested as well as emptiness: empty slots are left out of main, so without a
  // front weapon its first element could be the rear piece.
  if (!line.hasFront || line.main.empty()) return FrontEquipmentFilter::NoMain();
  const auto front = master::Find<pmaster::Equipment>(line.main.front()->equipment_id());
  return front ? FrontEquipmentFilter{front->job_id(), front->special_effect_race()} : FrontEquipmentFilter::NoMain();
}

}  // namespace

// The bonus is computed from this->lines because the parameter has been moved from by then. That
// works only while lines is declared before bonus in the class, as members are initialized in
// declaration order.
DeckCalculator::DeckCalculator(const app::StoredContext& stored, uint32_t jobId, uint32_t jobLevel, DeckLines lines,
                               bool isIncludeAll)
    : stored(stored),
      jobId(jobId),
      jobBase(JobParameter::FindBaseParameter(jobId, jobLevel)),
      lines(std::move(lines)),
      bonus(CalcDeckBonus(this->lines, isIncludeAll)) {}

const DeckLineEquipment& DeckCalculator::Line(size_t index) const {
  // A deck has three lines, so index 3 is the first to throw. A negative number converted to
  // size_t becomes huge and throws too.
  if (index >= lines.size())
    throw engine::ArgumentOutOfRange(engine::Format("Provider out of range {0}/{1}.", index, lines.size()), "index");
  return lines[index];
}

ParameterInputs DeckCalculator::InputsOf(const DeckLineEquipment& line, const LinePassiveSkills& skills,
                                         bool withRaceBonus) const {
  // A skill must pass all four filters. The front filter is built once per call from this line's
  // weapon, so the same skill can count in one line and not in another.
  const auto counts = [job = JobFilter{jobId}, front = FrontFilterOf(line)](const pmaster::PassiveSkill& skill) {
    return AllPassiveSkillFilter::Apply(skill) && job.Apply(skill) && front.Apply(skill) && EventIdFilter::Apply(skill);
  };
  // Skills of sub equipment must pass the four filters above and one more.
  const auto countsForSub = [&counts](const pmaster::PassiveSkill& skill) {
    return counts(skill) && SubEquipmentFilter::Apply(skill);
  };
  // Id 0 takes the place of the race skill when its bonus isn't wanted, so the table below is
  // built the same way in both cases.
  const uint32_t raceSkill = withRaceBonus ? bonus.specialEffectRaceBonusPassiveSkillId : 0;

  ParameterInputs inputs{
      .base = jobBase,
      .main = PassiveSkillAdditionalParameter::CalcByTable(skills.main, counts),
      .sub = PassiveSkillAdditionalParameter::CalcByTable(skills.sub, countsForSub),
      .enhanceBonus = bonus.enhancementBonus,
      .specialEffectRaceBonus = PassiveSkillAdditionalParameter::CalcByTable(CountPassiveSkills({raceSkill}), counts),
  };
  // Equipment goes into the base, so the rates act on it too. With 500 from the job and 300 and
  // 200 from equipment, a rate of 0.1 yields 100, not 50.
  inputs.base += EquipmentParameter::CalcMainParameter(line.main, stored);
  inputs.base += EquipmentParameter::CalcSubParameter(line.sub, stored);
  return inputs;
}

}  // namespace character
