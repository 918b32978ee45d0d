/*
 * Fills a rune's detail rows from its computed stats. Both Setup overloads end in the one that
 * takes a player's record; the one that takes a level first makes up such a record.
 */
#include "features/items/equipment/runes/rune_details_view.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/equipment/rules/lightweight_rune.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"

namespace items {

void RuneDetailsView::Setup(const pmaster::Rune& rune, uint32_t level) {
  // A local copy, so setting the level touches no record of the player's.
  puser::Rune record = GetDammyUserRune(rune);
  record.set_level(level);
  Setup(rune, record);
}

void RuneDetailsView::Setup(const pmaster::Rune& rune, const puser::Rune& owned) {
  const character::ParameterEntity stats = character::ParameterFactory::CreateByRune(owned);
  parameterViews->ForEach(stats.Parameter(), [](character::ParameterElementView& row, const auto& stat) {
    row.Set(stat.first, stat.second, true);
  });
  runeNameView->SetText(RuneExtensions::GetName(rune));
  // The rarity mark is optional in the layout, hence the check.
  if (rareMarkView) rareMarkView->SetRarity(rune.rarity());

  // Power and description exclude each other. Both are switched on every call, so a view reused
  // for another kind of rune shows nothing left over.
  const bool isMaterial = IsMaterial(rune);
  runePowerView->SetValue(stats.Power());
  runePowerView->Object().SetActive(!isMaterial);
  descriptionText->Object().SetActive(isMaterial);
  if (isMaterial) descriptionText->SetText(RuneExtensions::GetMaterialText(rune));
}

}  // namespace items
