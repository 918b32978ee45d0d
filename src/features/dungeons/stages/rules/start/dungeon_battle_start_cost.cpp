#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/rx/operators.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_character.pb.h"

namespace dungeons {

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
  if (!item) return 0;
  const auto held = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredItem>(), item->id);
  return held ? held->quantity() : 0;
}

rx::Observable<uint32_t> DungeonBattleStartCost::CurrentQuantityObservable() const {
  const auto deltas = app::StoredContext::Instance().ObserveStoredDataDelta().AsUnit();
  return deltas.StartWith({}).Select([cost = *this](auto) { return cost.Quantity(); }).DistinctUntilChanged();
}

DungeonChallengeRightsByContentsResource::DungeonChallengeRightsByContentsResource(const pmaster::Contents& contents,
                                                                                   const pmaster::Stage& stage)
    : DungeonChallengeRights(contents, stage),
      cost(std::make_shared<DungeonBattleStartCost>(
          DungeonBattleStartCost::Find(contents.contents_resource_id(), stage.id()))) {}

int32_t DungeonChallengeRightsByContentsResource::CurrentCount() const {
  return cost->IsFree() ? 1 : static_cast<int32_t>(cost->Quantity() / cost->RequiredQuantity());
}

}  // namespace dungeons
