/*
 * Turns the master rows with event id 0 into fragment exchanges and finds the one for an item.
 * Rows are checked when added, so a search can rely on a first material. Entries point to their
 * rows and mustn't outlive that master data.
 */
#include "features/items/inventory/rules/fragment_exchanges.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/queries/events.h"
#include "pmaster/item.pb.h"

namespace items {

FragmentExchangeRepository::FragmentExchangeRepository() {
  for (const auto* row : master::AllWith<&pmaster::Exchange::event_id>(0u)) Add(*row);
}

engine::Checked<const FragmentExchange> FragmentExchangeRepository::FindByFragmentItemId(uint32_t itemId) {
  const FragmentExchange* found = nullptr;
  for (const auto& exchange : master::MasterRepository::Derived<FragmentExchangeRepository>().exchanges) {
    if (exchange.materials.front().id != itemId) continue;
    // A match is replaced by a later one only while it is out of its period. The first open
    // exchange wins; if none is open, the last match is given, so callers must check the period
    // themselves.
    if (!found || !master::IsInPeriod(*found->exchangeMaster)) found = &exchange;
  }
  return found && found->materials.size() <= 2 && found->results.size() == 1 ? found : nullptr;
}

void FragmentExchangeRepository::Add(const pmaster::Exchange& row) {
  FragmentExchange exchange{.id = row.id(),
                            .materials = common::BonusFactory::CreateList(master::GetMaterialList(row)),
                            .results = common::BonusFactory::CreateList(master::GetResultList(row)),
                            .exchangeMaster = &row};
  // Leave out exchanges with a material that the screen can't show.
  const bool isWhole = exchange.materials.size() == master::GetMaterialList(row).size();
  // The sizes above are compared before the cost is taken out; afterwards each exchange with a
  // cost would look incomplete.
  const auto cost = std::ranges::find_if(exchange.materials, [](const common::Bonus& material) {
    return material.type == common::BonusType::Dodo || material.type == common::BonusType::RedOrb;
  });
  if (cost != exchange.materials.end()) {
    // Copied before the erase, which ends the iterator. The fragment is then in front even if the
    // row lists the cost first.
    exchange.cost = *cost;
    exchange.materials.erase(cost);
  }

  const auto skip = [&](const char* reason) {
    engine::LogError(engine::Format("Master exchange(id={0}) {1}.", row.id(), reason));
  };
  if (!isWhole) return skip("has an unknown material");
  // Comes after the cost is removed, so a row that asks for nothing but currency is left out too.
  if (exchange.materials.empty()) return skip("has not material");
  if (exchange.results.empty()) return skip("has not result");
  exchanges.push_back(std::move(exchange));
}

}  // namespace items
