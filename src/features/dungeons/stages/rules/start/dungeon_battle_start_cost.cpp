#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/rx/operators.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {
namespace {

uint32_t QuantityOf(const app::StoredContext& stored, uint32_t itemId) {
  return static_cast<uint32_t>(app::GetItemQuantity(stored, proto::RewardItemCategory::Item, itemId));
}

}  // namespace

DungeonBattleStartCost::DungeonBattleStartCost(uint32_t itemId, uint32_t requiredQuantity)
    : item(items::MasterItemRepository::Find(itemId)), requiredQuantity(requiredQuantity) {
  if (!item) throw engine::ArgumentError(engine::Format("A stage costs the unknown item {0}.", itemId), "itemId");
}

DungeonBattleStartCost DungeonBattleStartCost::Find(uint32_t contentsResourceId, uint32_t stageId) {
  using Row = pmaster::ContentsResource;
  const auto row = master::FirstWith<&Row::id, &Row::target_id>(contentsResourceId, stageId);
  if (!row || stageId == 0) return {};
  if (row->type() != uint32_t(app::Currency::Item))
    throw engine::ArgumentError(engine::Format("The start cost of stage {0} is no item.", stageId), "costType");
  return {row->item_id(), row->cost()};
}

uint32_t DungeonBattleStartCost::Quantity() const {
  return item ? QuantityOf(app::StoredContext::Instance(), item->id) : 0;
}

rx::Observable<uint32_t> DungeonBattleStartCost::CurrentQuantityObservable() const {
  const auto deltas = app::StoredContext::Instance().ObserveStoredDataDelta().AsUnit();
  return deltas.StartWith({}).Select([cost = *this](auto) { return cost.Quantity(); }).DistinctUntilChanged();
}

DungeonChallengeRightsByContentsResource::DungeonChallengeRightsByContentsResource(const app::StoredContext& stored,
                                                                                   const pmaster::Contents& contents,
                                                                                   const pmaster::Stage& stage)
    : DungeonChallengeRights(stored, contents, stage),
      cost(std::make_shared<DungeonBattleStartCost>(
          DungeonBattleStartCost::Find(contents.contents_resource_id(), stage.id()))) {}

int32_t DungeonChallengeRightsByContentsResource::CurrentCount() const {
  return cost->IsFree() ? 1 : static_cast<int32_t>(QuantityOf(stored, cost->Item()->id) / cost->RequiredQuantity());
}

}  // namespace dungeons
