/*
 * Turns a deck's race bonus record into a glow, a button and a dialog. The views look up the
 * record's passive skill by its id; a null skill stands for no bonus, and each text has its own
 * form for that. The dialog shows what the deck has reached, then fills a table with the steps for
 * its race.
 */
#include "features/character/decks/views/race_bonus_views.h"

#include "app/text/localized_format_string.h"
#include "features/character/decks/rules/deck_constants.h"
#include "features/character/stats/rules/parameter.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/queries/skills.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_system.pb.h"
#include "schema/enumeration.h"

namespace character {
namespace {

using RaceBonus = pmaster::SpecialEffectRaceBonus;

proto::Race::Enum RaceOf(const RaceBonus& bonus) {
  return schema::Known<proto::Race::Enum>(bonus.special_effect_race());
}

// Null without a bonus.
master::RowPtr<pmaster::PassiveSkill> SkillOf(const RaceBonus& bonus) {
  return master::Find<pmaster::PassiveSkill>(bonus.passive_skill_id_1());
}

}  // namespace

void SpecialEffectRaceBonusEffect::SetEffect(const RaceBonus& bonus) {
  // Indexed by RaceEffectType, so the entries must match that enum in number and order.
  constexpr std::array kOpacityBySize{0.f, 0.16f, 0.26f, 0.38f};
  const auto size = DeckConstants::RaceBonusEffect(bonus.equipment_count());
  Object().SetActive(size != DeckConstants::RaceEffectType::None);
  SetColor(common::RaceColor(RaceOf(bonus)));
  SetTint({1, 1, 1, kOpacityBySize[static_cast<size_t>(size)]});
}

void SpecialEffectRaceBonusButtonView::SetBonus(const RaceBonus& bonus) {
  raceView->SetRace(RaceOf(bonus));
  effect->SetEffect(bonus);
  const auto skill = SkillOf(bonus);
  bonusText->SetText(skill ? "+" + master::FormatValue(*skill, 0) : "+0%");
}

void RaceBonusElementView::Show(const RaceBonus& step, bool isReached) {
  equipmentCountText->SetText(app::Term("Deck/RaceBonusCount", step.equipment_count()));
  const auto skill = SkillOf(step);
  effectBonusText->SetText(
      app::Term("Dialog/SpecialEffectRaceBonusEffect", skill ? master::FormatValue(*skill, 1) : "-"));
  reached->SetActive(isReached);
}

rx::Disposable SpecialEffectRaceBonusDialogView::Open(const RaceBonus& bonus) {
  // The record is copied into the callback, so the dialog doesn't depend on the caller's
  // reference.
  return ui::OpenClosable<SpecialEffectRaceBonusDialogView>([bonus](auto& view) { view.Show(bonus); });
}

void SpecialEffectRaceBonusDialogView::Show(const RaceBonus& bonus) {
  achievedRace->SetRace(RaceOf(bonus));
  // These texts stand for no bonus and are replaced below if there is a skill.
  achievedNameText->SetText(app::Term("SkillDetail/None"));
  achievedValueText->SetText("");
  if (const auto skill = SkillOf(bonus)) {
    // A target that covers exactly one parameter goes by that parameter's name; otherwise the
    // target's own name is used.
    const auto raised = ToParameters(skill->target_param());
    achievedNameText->SetText(raised.size() == 1
                                  ? Localize(raised.front())
                                  : master::Localize(proto::EnumGroup::TargetParam, skill->target_param()));
    achievedValueText->SetText("+" + master::FormatValue(*skill, 1));
  }
  // Without a bonus, the first race's table serves as the example.
  const auto table = master::AllWith<&RaceBonus::special_effect_race>(std::max(bonus.special_effect_race(), 1u));
  steps->ForEach(table, [&](RaceBonusElementView& row, const RaceBonus* step) {
    // Only the exact step is marked: with a count of 3, the row for 3 is marked and the row for 2
    // isn't.
    row.Show(*step, step->equipment_count() == bonus.equipment_count());
  });
}

}  // namespace character
