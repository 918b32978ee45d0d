#include "features/character/details/requests/equipment_sale.h"

#include "engine/errors.h"
#include "features/character/details/rules/equipment_sale_settings.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "master/queries/equipment.h"
#include "net/api/equipment_api.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "proto/equipment.pb.h"

namespace character {
namespace {

bool IsDodo(const common::Bonus& bonus) { return bonus.type == common::BonusType::Dodo; }

auto SaleOrder(const items::EquipmentPtr& piece) {
  const auto& user = piece->User();
  return std::tuple(user.rarity(), piece->Category(), user.enhancement(), user.level(), user.equipment_id());
}

}  // namespace

EquipmentSale::EquipmentSale(const items::LightweightEquipmentRepository& owned,
                             const items::IEquipmentStateProvider& states)
    : owned(owned), states(states) {
  const auto changes = states.ObserveEquipmentStateChanged().Merge(owned.ObserveEquipments().AsUnit());
  subscriptions << changes.Subscribe([this](auto) { DropUnsaleable(); });
}

uint32_t EquipmentSale::GetSalePrice(const items::LightweightEquipment& equipment) {
  const auto row = master::EquipmentSellingMaster::Find(equipment.Category(), equipment.User().rarity());
  return row ? row->sell_price() : 0;
}

bool EquipmentSale::CanSale(const items::LightweightEquipment& equipment) const {
  return !equipment.User().is_protected() && states.GetEquipmentState(equipment.Id()) == items::EquipmentState::Free;
}

bool EquipmentSale::CanSelect(const items::LightweightEquipment& equipment) const {
  return marked.size() < SaleLimitCount ? CanSale(equipment) : IsSelected(equipment);
}

bool EquipmentSale::IsSelected(const items::LightweightEquipment& equipment) const {
  return std::ranges::any_of(marked, [&](const auto& piece) { return piece->Id() == equipment.Id(); });
}

uint64_t EquipmentSale::SalesPrice() const {
  uint64_t price = 0;
  for (const auto& piece : marked) price += GetSalePrice(*piece);
  return price;
}

EquipmentSale::Proceeds EquipmentSale::MakeReward() const {
  std::vector<uint32_t> groupIds;
  for (const auto& piece : marked) {
    const auto row =
        master::EquipmentRecycleMaster::Find(piece->Master().equipment_recycle_id(), piece->User().rarity());
    if (row) groupIds.push_back(row->reward_group_id());
  }
  Proceeds proceeds{SalesPrice(), common::BonusFactory::CreateListByGroupIDs(
                                      groupIds, common::BonusFactory::ListType::GroupByAndSumStackQuantity)};
  for (const auto& reward : proceeds.rewards) {
    if (IsDodo(reward)) proceeds.dodo += reward.quantity;
  }
  std::erase_if(proceeds.rewards, IsDodo);
  return proceeds;
}

void EquipmentSale::Select(const items::EquipmentPtr& equipment) {
  const bool wasMarked = std::erase_if(marked, [&](const auto& piece) { return piece->Id() == equipment->Id(); }) > 0;
  if (!wasMarked && CanSelect(*equipment) && !items::AnyEquipRune(equipment->User())) marked.push_back(equipment);
  changed.OnNext({});
}

void EquipmentSale::SelectFromSettings(EquipmentDetailGroup group, const EquipmentSaleSettings& settings) {
  marked.clear();
  for (const auto category : CategoriesOf(group)) {
    if (!settings.GetEquipmentCategory(category)) continue;
    std::ranges::copy_if(owned.GetEquipments(category), std::back_inserter(marked), [&](const auto& piece) {
      return piece->User().rarity() <= settings.GetRarity() && !items::AnyEquipRune(piece->User()) && CanSale(*piece);
    });
  }
  std::ranges::stable_sort(marked, {}, SaleOrder);
  marked.resize(std::min(marked.size(), SaleLimitCount));
  changed.OnNext({});
}

engine::Task<common::Bonuses> EquipmentSale::SellAsync() {
  if (marked.empty()) throw engine::InvalidOperation("Sale equipments is not selected.");
  const auto dodo = static_cast<uint32_t>(MakeReward().dodo);
  std::vector<uint64_t> ids;
  for (const auto& piece : std::exchange(marked, {})) ids.push_back(piece->Id());
  changed.OnNext({});

  const auto reply = co_await net::EquipmentApi::Sell(ids);
  auto received = common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->inventory_receive_list());
  std::ranges::copy(common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reply->present_receive_list()),
                    std::back_inserter(received));
  std::erase_if(received, IsDodo);
  received.push_back(
      common::BonusFactory::Create(common::BonusSource{.type = common::BonusType::Dodo, .quantity = dodo}));
  co_return received;
}

void EquipmentSale::DropUnsaleable() {
  std::erase_if(marked, [this](const auto& piece) { return !owned.Find(piece->Id()) || !CanSale(*piece); });
  changed.OnNext({});
}

}  // namespace character
