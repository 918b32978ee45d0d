/*
 * Turns values from before and after an operation into rows of text and draws them. The text and
 * the trend are settled when a row is made, so the views only choose a colour and hide the parts
 * that a row lacks.
 */
#include "features/items/blacksmith/parts/status_rows.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/common/icons/parameter_icon.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "ui/styles/color_palette.h"

namespace items {

StatusRow StatusRow::Of(std::string name, int64_t before, int64_t after) {
  // From 10 to 12 is Plus, from 12 to 10 is Minus, and 10 to 10 stays Default.
  const Trend trend = after == before ? Trend::Default : after > before ? Trend::Plus : Trend::Minus;
  return {std::move(name), app::ToCommaString(before), app::ToCommaString(after), trend};
}

StatusRow StatusRow::Of(const StatusChange& change) {
  return {change.name, change.ValueToString(change.before), change.ValueToString(change.after),
          change.HasRisen() ? Trend::Plus : Trend::Minus, change.kind};
}

StatusRow StatusRow::ValueOf(const StatusChange& change) {
  // The empty text replaces the default "-" of `after`, which makes Show hide the part for the
  // change.
  return {change.name, change.ValueToString(change.after), {}, Trend::Default, change.kind};
}

StatusRow LevelCapRow(const puser::Equipment& before, const puser::Equipment& after) {
  return StatusRow::Of(app::Term("Blacksmith/LevelCap"), LevelMax(before), LevelMax(after));
}

void BlacksmithResultStatus::Show(const StatusRow& row) {
  using Name = ui::TextColorPalette::ColorName;
  // Indexed by Trend, so the order must match the enum: Default, Plus, Minus.
  constexpr Name kColors[] = {Name::DefaultWhite, Name::PlusValue, Name::MinusValue};
  const auto icon = row.kind == character::Parameter::None ? nullptr : common::ParameterIcon(row.kind);
  statusIcon->Object().SetActive(icon != nullptr);
  statusIcon->SetSprite(icon);
  statusName->SetText(row.name);
  statusBefore->SetText(row.before);
  change->SetActive(!row.after.empty());
  statusAfter->SetText(row.after);
  statusAfter->SetColor(ui::TextColorPalette::ToColor(kColors[static_cast<int>(row.trend)]));
}

void BlacksmithResultStatusGroup::Show(const StatusRows& values) {
  // Set on every call, so a group that was hidden for lack of rows appears again with the next
  // ones.
  Object().SetActive(!values.empty());
  rows->ForEach(values, [](BlacksmithResultStatus& view, const StatusRow& row) { view.Show(row); });
}

}  // namespace items
