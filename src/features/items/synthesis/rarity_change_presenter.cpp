#include "features/items/synthesis/rarity_change_presenter.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/results/equipment_result_view.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/enumeration_texts.h"

namespace items {

StatusRow RarityRow(uint32_t before, uint32_t after) {
  const auto name = [](uint32_t rarity) { return master::Localize(static_cast<proto::Rarity::Enum>(rarity)); };
  return {app::Term("Blacksmith/Rarity"), name(before), name(after), StatusRow::Trend::Plus};
}

StatusRows RarityChangePresenter::ChangeRows(const puser::Equipment& before, const puser::Equipment& after) {
  return {RarityRow(before.rarity(), after.rarity()),
          StatusRow::Of(app::Term("Blacksmith/Level"), before.level(), after.level()),
          StatusRow::Of(app::Term("Blacksmith/Power"), FightPoint(before), FightPoint(after))};
}

std::vector<net::ItemQuantity> RarityChangePresenter::ToRequestItems(const ItemQuantities& quantities) {
  std::vector<net::ItemQuantity> items;
  for (const auto& [id, quantity] : quantities) items.push_back({id, quantity});
  return items;
}

engine::Task<> RarityChangePresenter::Raise(std::function<net::Call<proto::Nocontent>()> request, std::string caption,
                                            ResultVoice voice) {
  const Record before = Base();
  RequestLocks locks(choice);
  const uint32_t powerBefore = character::TotalFightingPower();
  co_await request();
  const Record after = FindUserEquipment(before->id());
  SelectBase();
  co_await PlayEffect(before);

  const StatusRow rarity = RarityRow(before->rarity(), after->rarity());
  const auto result = OpenResult<EquipmentResultView>();
  result->SetSuccessVoice(voice);
  co_await result->Play(
      {caption, *before, *after, {rarity.before, rarity.after}, {powerBefore, character::TotalFightingPower()}});
  locks.ReleaseInput();
  co_await result->WaitForTap();
}

}  // namespace items
