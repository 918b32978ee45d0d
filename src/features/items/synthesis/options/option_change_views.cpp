/*
 * Fills rows with the options of a piece, one row for each skill: a single list for the chosen
 * base, and two lists, before and after, for the result of a redraw.
 */
#include "features/items/synthesis/options/option_change_views.h"

#include "features/character/stats/rules/passive_skills/equipment_passive_skills.h"
#include "features/items/equipment/rules/user_equipment.h"

namespace items {

namespace {

void FillOptions(OptionRows& rows, const puser::Equipment& piece) {
  rows.ForEach(character::GetOptionSkills(piece),
               [](character::ParameterElementView& row, const auto* skill) { row.SetPassive(*skill); });
}

}  // namespace

void BlacksmithOptionChangeView::ShowOptions(const puser::Equipment& piece) { FillOptions(*options, piece); }

engine::Task<> BlacksmithOptionChangeResultView::Play(const puser::Equipment& before, const puser::Equipment& after,
                                                      PowerChange power) {
  FillOptions(*beforeOptions, before);
  FillOptions(*afterOptions, after);
  ActivateIfPowerChanged(power);
  SetSuccessVoice({audio::VoiceCategory::Adv, 17});
  // Stays last, so the lists, the power and the voice are set when the result appears.
  return Appear(app::Term("Blacksmith/OptionChangeResult"), true, &MasterOf(after));
}

}  // namespace items
