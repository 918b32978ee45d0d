/*
 * Builds the rows that compare a piece before and after its rarity rises, and carries a request
 * through to its result. Raise locks input, sends the request, reads the piece again, gives up the
 * base, plays the effect and then opens the result. The old record and the old total power are
 * taken before the request, as neither can be read once it has succeeded.
 */
#include "features/items/synthesis/rarity_change_presenter.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/results/equipment_result_view.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/enumeration_texts.h"

namespace items {

StatusRow RarityRow(uint32_t before, uint32_t after) {
  const auto name = [](uint32_t rarity) { return master::Localize(static_cast<proto::Rarity::Enum>(rarity)); };
  // The trend is fixed, since rarity only goes up here.
  return {app::Term("Blacksmith/Rarity"), name(before), name(after), StatusRow::Trend::Plus};
}

namespace {

// The piece restarts at level 1 under a higher cap, so the lower level isn't coloured as a loss.
StatusRows LevelRows(const puser::Equipment& before, const puser::Equipment& after) {
  StatusRows rows{LevelCapRow(before, after),
                  {app::Term("Blacksmith/Level"), std::to_string(before.level()), std::to_string(after.level())}};
  // Rows with equal texts are dropped: a piece that was already at level 1 gets no level row.
  std::erase_if(rows, [](const StatusRow& row) { return row.before == row.after; });
  return rows;
}

}  // namespace

StatusRows RarityChangePresenter::ChangeRows(const puser::Equipment& before, const puser::Equipment& after) {
  StatusRows rows = LevelRows(before, after);
  // Put in front, so the order is rarity, level cap, level, power.
  rows.insert(rows.begin(), RarityRow(before.rarity(), after.rarity()));
  rows.push_back(StatusRow::Of(app::Term("Blacksmith/Power"), FightPoint(before), FightPoint(after)));
  return rows;
}

std::vector<net::ItemQuantity> RarityChangePresenter::ToRequestItems(const ItemQuantities& quantities) {
  std::vector<net::ItemQuantity> items;
  for (const auto& [id, quantity] : quantities) items.push_back({id, quantity});
  return items;
}

engine::Task<> RarityChangePresenter::Raise(std::function<net::Call<proto::Nocontent>()> request, std::string caption,
                                            ResultStyle style) {
  const Record before = Base();
  RequestLocks locks(choice);
  const uint32_t powerBefore = character::TotalFightingPower();
  co_await request();
  const Record after = FindUserEquipment(before->id());
  // From here on Base() no longer gives this piece, so the effect and the result work with the two
  // local records.
  SelectBase();
  // The default effect finishes at once, and the result follows directly.
  co_await PlayEffect(before);

  // Built only for its two localized names, which the result shows as its numbers.
  const StatusRow rarity = RarityRow(before->rarity(), after->rarity());
  const auto result = OpenResult<EquipmentResultView>();
  result->SetSuccessVoice(style.voice);
  co_await result->Play({.caption = caption,
                         .before = *before,
                         .after = *after,
                         .numbers = {rarity.before, rarity.after},
                         .power = {powerBefore, character::TotalFightingPower()},
                         .firstRows = LevelRows(*before, *after),
                         .comparesStats = style.comparesStats});
  // The locks last through the request and the animations; the closing tap needs input again.
  locks.ReleaseInput();
  co_await result->WaitForTap();
}

}  // namespace items
