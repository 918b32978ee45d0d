#include "app/stored_data/stored_context.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "proto/stored_data.pb.h"
#include "puser/player.pb.h"
#include "schema/fields.h"

namespace app {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::Message;

template <StoredContainer T>
void MergeTable(void* held, const std::shared_ptr<const Message>& whole) {
  auto& table = *static_cast<StoredTable<T>*>(held);
  const auto& delta = static_cast<const T&>(*whole);
  using Record = typename StoredList<T>::mapped_type;
  // Appending in the order of the ids is fast, even for thousands of records.
  const auto take = [&](const auto& records, const auto& hold) {
    using Entry = std::pair<typename StoredTable<T>::key_type, const Record*>;
    std::vector<Entry> inOrder;
    inOrder.reserve(records.size());
    for (const auto& [id, record] : records) inOrder.emplace_back(id, &record);
    std::ranges::sort(inOrder, {}, &Entry::first);
    for (const auto& [id, record] : inOrder) table.insert_or_assign(table.end(), id, hold(*record));
  };

  if (!delta.list().empty()) table.clear();
  // A whole table points into the reply and keeps it alive. A few records are copied, so that they don't keep a whole
  // reply.
  take(delta.list(), [&](const Record& record) { return std::shared_ptr<const Record>(whole, &record); });
  for (const auto& id : delta.del()) {
    if constexpr (std::is_same_v<std::decay_t<decltype(id)>, typename StoredTable<T>::key_type>)
      table.erase(id);
    else
      engine::LogWarning(engine::Format("{0}: {1} is no id of this table.", T::descriptor()->name(), id));
  }
  take(delta.add(), [](const Record& record) { return std::make_shared<const Record>(record); });
}

struct TableType {
  std::shared_ptr<void> (*make)();
  void (*merge)(void* held, const std::shared_ptr<const Message>& delta);
};

template <StoredContainer... T>
std::unordered_map<const Descriptor*, TableType> TableTypes() {
  return {{T::descriptor(),
           {[]() -> std::shared_ptr<void> { return std::make_shared<StoredTable<T>>(); }, MergeTable<T>}}...};
}

// Finds each field of proto::StoredData that contains a table.
const TableType* FindTableType(const Descriptor& type) {
  using namespace proto;
  static const auto types = TableTypes<
      StoredSample, StoredEquipment, StoredJob, StoredJobSkill, StoredConditionProgress, StoredAchievement, StoredItem,
      StoredAnima, StoredAnimaArea, StoredRune, StoredElixir, StoredContents, StoredDailyMission,
      StoredDailyMissionReward, StoredOrderMission, StoredOrderMissionReward, StoredOrderMissionReroll,
      StoredMercenaryHire, StoredEventMission, StoredEventMissionReward, StoredContentsCondition, StoredTitle,
      StoredShopItem, StoredLoginBonus, StoredEventSugoroku, StoredBoost, StoredBlock, StoredExchange,
      StoredContentsHero, StoredContentsTreasure, StoredContentsWeekMonster, StoredFunctionalTutorial,
      StoredEventRoulette, StoredAngelBattleWeeklyReward, StoredAchievementEquipment, StoredAchievementEquipmentReceive,
      StoredAchievementEquipmentStamp, StoredEquipmentLiberation, StoredJobDeck, StoredRorizFurnitureSetting,
      StoredRorizAp, StoredRorizItemArea, StoredRorizRelotteryInterval, StoredRorizVisitor, StoredRorizGoodHistory,
      StoredGachaHistory, StoredRorizCountReward, StoredSeasonPass, StoredSeasonPassDailyMission,
      StoredSeasonPassWeeklyMission, StoredImportantMissionGroup, StoredImportantMission, StoredSpecialItemProgress,
      StoredAdvertising, StoredReliefPointSending, StoredReliefPointReward, StoredContentsRiskDungeon,
      StoredContentsClearAncientTowerEx, StoredJobDeckGroup, StoredGvgPracticeReward, StoredShopSpecialSale>();
  const auto found = types.find(&type);
  return found == types.end() ? nullptr : &found->second;
}

}  // namespace

StoredContext::StoredContext() {
  const auto& all = *proto::StoredData::descriptor();
  for (int i = 0; i < all.field_count(); ++i) {
    const auto* type = all.field(i)->message_type();
    if (!type) continue;  // the field with the generation
    auto& field = *fields.emplace_back(std::make_unique<Field>());
    field.descriptor = all.field(i);
    fieldsByType[type] = &field;
    if (const auto* table = FindTableType(*type)) {
      field.table = table->make();
      field.mergeTable = table->merge;
    } else if (type->FindFieldByName("add")) {
      throw engine::InvalidOperation("Can not resolve property " + field.descriptor->name() +
                                     ": name its table above.");
    }
  }
}

StoredContext StoredContext::OutOfReach() {
  StoredContext nobodys;
  nobodys.isOutOfReach = true;
  return nobodys;
}

void StoredContext::OnDestroy() {
  for (const auto& field : fields) field->held.OnCompleted();
}

StoredContext::Field& StoredContext::FieldOf(const Descriptor& type) const {
  if (isOutOfReach) engine::LogError(type.name() + " is out of reach here: take the player's data as an argument.");
  const auto found = fieldsByType.find(&type);
  if (found != fieldsByType.end()) return *found->second;
  throw engine::ArgumentError("StoredData does not have a member of " + type.full_name(), "T");
}

void StoredContext::Merge(const Record& reply) {
  if (const auto delta = schema::FindPart<proto::StoredData>(reply)) Merge(delta);
}

void StoredContext::Merge(const Delta& delta) {
  generation = delta->generation();
  for (const auto& field : fields) MergeField(*field, delta);
  merged.OnNext(delta);
}

void StoredContext::MergeField(Field& field, const Delta& delta) {
  const auto& reflection = *delta->GetReflection();
  if (!reflection.HasField(*delta, field.descriptor)) return;
  const Record part(delta, &reflection.GetMessage(*delta, field.descriptor));
  if (field.mergeTable)
    field.mergeTable(field.table.get(), part);
  else
    field.record = part;
  field.held.OnNext(field.record);
  field.deltas.OnNext(part);
}

}  // namespace app
