#include "world/handlers/economy/presents.h"

#include <algorithm>
#include <map>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "features/items/inventory/rules/master_item.h"
#include "features/items/inventory/rules/stacked_rune.h"
#include "master/look_up.h"
#include "master/queries/equipment.h"
#include "master/queries/items.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/reward.pb.h"
#include "world/belongings.h"
#include "world/people.h"
#include "world/routes.h"

namespace world {
namespace {

using PresentList = google::protobuf::RepeatedPtrField<proto::PresentBoxDetail>;
using StorageKind = items::InventoryPossession::Kind;

bool IsBeyondCap(Request& request, const pmaster::Item& item, uint64_t more) {
  const uint64_t held = HeldQuantity(request, app::Currency::Item, item.id());
  return item.max_possession_quantity() != 0 && held + more > item.max_possession_quantity();
}

// The free places in the player's storages, counted once for all rewards of a request.
class FreePlaces {
 public:
  explicit FreePlaces(Request& request) : request(request) {}

  // Takes the places for a reward that is granted next. Returns the storage without room, if any; for an item at its
  // limit that is the bag.
  std::optional<StorageKind> Take(const proto::RewardInfo& reward) {
    using Category = proto::RewardItemCategory;
    if (reward.target_type() == Category::Item)
      return TakeForItem(Existing(master::Find<pmaster::Item>(reward.target_id())), reward.quantity());
    if (reward.target_type() == Category::Rune)
      return TakeInBag(CountRunes(reward.target_id()), reward.quantity(), items::StackedRuneInventory::StackLimit());
    if (reward.target_type() != Category::Equipment) return {};

    const auto& row = Existing(master::Find<pmaster::Equipment>(reward.target_id()));
    const bool isAccessory = master::IsAccessoryInventory(row.equipment_category());
    const auto storage = isAccessory ? StorageKind::Accessory : StorageKind::Character;
    if (PlacesIn(storage) < reward.quantity()) return storage;
    PlacesIn(storage) -= reward.quantity();
    return {};
  }

 private:
  uint64_t& PlacesIn(StorageKind kind) {
    if (places.empty()) {
      const auto stored = ToStoredContext(request.Data());
      const items::LightweightInventory inventory(stored);
      for (const auto* storage : {&inventory.Bag(), &inventory.Character(), &inventory.Accessory()})
        places[storage->GetKind()] = storage->Free();
    }
    return places.at(kind);
  }

  std::optional<StorageKind> TakeForItem(const pmaster::Item& item, uint32_t quantity) {
    if (IsBeyondCap(request, item, quantity)) return StorageKind::Bag;
    if (master::IsInvisibleInBag(item.type())) return {};
    return TakeInBag(HeldQuantity(request, app::Currency::Item, item.id()), quantity, items::MaxStack(item));
  }

  // Items that fit into a started stack need no place. Several new stacks need only one free place.
  std::optional<StorageKind> TakeInBag(uint64_t held, uint64_t more, uint64_t stackLimit) {
    const auto stacksOf = [stackLimit](uint64_t quantity) { return (quantity + stackLimit - 1) / stackLimit; };
    const uint64_t added = stacksOf(held + more) - stacksOf(held);
    if (added == 0) return {};
    uint64_t& free = PlacesIn(StorageKind::Bag);
    if (free == 0) return StorageKind::Bag;
    free -= std::min(added, free);
    return {};
  }

  uint64_t CountRunes(uint64_t runeId) {
    return static_cast<uint64_t>(std::ranges::count_if(request.Data().rune().list(), [runeId](const auto& entry) {
      return entry.second.rune_id() == runeId && !entry.second.is_equipped();
    }));
  }

  Request& request;
  std::map<StorageKind, uint64_t> places;  // free ones; empty until they are needed
};

bool GrantOrSend(Request& request, const proto::RewardInfo& reward, FreePlaces& places) {
  const bool fits = !places.Take(reward);
  if (fits)
    Grant(request, reward);
  else
    SendPresent(request, reward, "There was no room for this");
  return fits;
}

proto::RewardInfo ContentOf(const proto::PresentBoxDetail& present) {
  proto::RewardInfo reward;
  reward.set_target_type(present.box_info().target_type());
  reward.set_target_id(present.box_info().target_id());
  reward.set_quantity(present.box_info().quantity());
  reward.set_equipment_rarity(present.equipment_info().rarity());
  reward.set_equipment_level(present.equipment_info().level());
  reward.set_enhancement(present.equipment_info().enhancement());
  reward.set_limit_break(present.equipment_info().limit_break());
  reward.set_is_protected(std::max(present.equipment_info().is_protected(), present.rune_info().is_protected()));
  return reward;
}

// The player's presents, without those that have expired.
proto::PresentBoxList& OpenPresentBox(Request& request, uint64_t playerId) {
  const auto isExpired = [now = request.Now()](const proto::PresentBoxDetail& present) {
    const std::string& end = present.box_info().expired_at();
    return !end.empty() && app::AppDateTime::IsAfter(now, end);
  };
  auto& box = request.RecordsOf(playerId).Get<proto::PresentBoxList>();
  for (PresentList* const list : {box.mutable_list(), box.mutable_accountlist()})
    list->erase(std::remove_if(list->begin(), list->end(), isExpired), list->end());
  return box;
}

void UpdatePresentBadge(Request& request, uint64_t playerId) {
  const auto& box = OpenPresentBox(request, playerId);
  request.RecordsOf(playerId).Get<proto::StoredData>().mutable_present_box_info()->set_unreceived_present(
      box.list_size() + box.accountlist_size() > 0);
}

puser::PresentBoxList& LeftBehindList(proto::PresentBoxReceiveList& reply, StorageKind full) {
  if (full == StorageKind::Bag) return *reply.mutable_err_inventory_list();
  return full == StorageKind::Character ? *reply.mutable_err_character_list() : *reply.mutable_err_accessory_list();
}

// A present that is gone is skipped: it may have expired since the client listed it.
proto::PresentBoxReceiveList ReceiveFrom(Request& request, PresentList& presents) {
  proto::PresentBoxReceiveList reply;
  FreePlaces places(request);
  for (const uint64_t id : request.Ids("present_box_ids")) {
    const auto present = std::ranges::find(presents, id, [](const auto& each) { return each.box_info().id(); });
    if (present == presents.end()) continue;
    const proto::RewardInfo reward = ContentOf(*present);
    if (const auto full = places.Take(reward)) {
      *LeftBehindList(reply, *full).add_list() = present->box_info();
      continue;
    }
    (*reply.mutable_list())[id] = Grant(request, reward);
    presents.erase(present);
  }
  UpdatePresentBadge(request, request.PlayerId());
  return reply;
}

proto::PresentBoxList ListPresents(Request& request) {
  UpdatePresentBadge(request, request.PlayerId());
  return OpenPresentBox(request, request.PlayerId());
}

proto::PresentBoxReceiveList ReceivePresents(Request& request) {
  return ReceiveFrom(request, *OpenPresentBox(request, request.PlayerId()).mutable_list());
}

proto::PresentBoxReceiveList ReceiveAccountPresents(Request& request) {
  return ReceiveFrom(request, *OpenPresentBox(request, request.PlayerId()).mutable_accountlist());
}

const Routes presentRoutes = {{"/present/list", ListPresents},
                              {"/present/receive", ReceivePresents},
                              {"/present/receive/account", ReceiveAccountPresents}};

}  // namespace

void SendPresent(Request& request, const proto::RewardInfo& reward, const std::string& title) {
  SendPresentTo(request, request.PlayerId(), reward, title, proto::PresentBoxSenderCategory::Game);
}

void SendPresentTo(Request& request, uint64_t playerId, const proto::RewardInfo& reward, const std::string& title,
                   proto::PresentBoxSenderCategory::Enum sender) {
  constexpr int64_t kKeptSeconds = 30 * 24 * 60 * 60;
  auto& present = *OpenPresentBox(request, playerId).add_list();
  auto& info = *present.mutable_box_info();
  info.set_id(request.NewId());
  info.set_sender(sender);
  if (sender == proto::PresentBoxSenderCategory::UserGift) info.set_sender_nick_name(request.Player().nickname());
  info.set_present_title(title);
  info.set_target_type(reward.target_type());
  info.set_target_id(reward.target_id());
  info.set_quantity(reward.quantity());
  info.set_expired_at(request.Date(kKeptSeconds));
  if (reward.target_type() == proto::RewardItemCategory::Equipment) {
    auto& piece = *present.mutable_equipment_info();
    piece.set_equipment_id(reward.target_id());
    piece.set_rarity(reward.equipment_rarity());
    piece.set_level(reward.equipment_level());
    piece.set_enhancement(reward.enhancement());
    piece.set_limit_break(reward.limit_break());
    piece.set_is_protected(reward.is_protected());
  } else if (reward.target_type() == proto::RewardItemCategory::Rune) {
    auto& rune = *present.mutable_rune_info();
    rune.set_rune_id(reward.target_id());
    rune.set_is_protected(reward.is_protected());
  }
  UpdatePresentBadge(request, playerId);
}

void SendPrize(Request& request, uint64_t playerId, const common::RankingRewardMapDefinition& bands, uint64_t value,
               const std::string& title) {
  if (IsBot(request, playerId)) return;
  for (const auto& band : bands) {
    if (!band.range.Contains(static_cast<uint32_t>(value)) || band.rewardGroup->empty()) continue;
    for (const auto& reward : DrawRewards(request, band.rewardGroup->front().groupRow->id()))
      SendPresentTo(request, playerId, reward, title, proto::PresentBoxSenderCategory::Game);
  }
}

bool GrantOrSendPresent(Request& request, const proto::RewardInfo& reward) {
  FreePlaces places(request);
  return GrantOrSend(request, reward, places);
}

void GrantOrSendGroup(Request& request, uint32_t rewardGroupId,
                      google::protobuf::RepeatedPtrField<proto::RewardInfo>* received) {
  FreePlaces places(request);
  for (const auto& reward : DrawRewards(request, rewardGroupId)) {
    GrantOrSend(request, reward, places);
    if (received) *received->Add() = reward;
  }
}

uint32_t CountPresents(Request& request) {
  const auto& box = OpenPresentBox(request, request.PlayerId());
  return static_cast<uint32_t>(box.list_size() + box.accountlist_size());
}

}  // namespace world
