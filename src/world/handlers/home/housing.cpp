// The player's room: furnishing it, its visitors and their rewards.

#include "world/handlers/home/housing.h"

#include <bit>

#include "app/collections/keys.h"
#include "features/home/housing/rules/roriz_areas.h"
#include "features/home/housing/rules/roriz_constants.h"
#include "features/home/housing/rules/usable_favorite_charas.h"
#include "master/look_up.h"
#include "master/queries/housing.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/field.pb.h"
#include "proto/roriz.pb.h"
#include "world/belongings.h"
#include "world/draw_by_weight.h"
#include "world/periods.h"
#include "world/routes.h"

namespace world {
namespace {

using home::RorizConstants;
using home::RorizVisit;
using Milestone = proto::RorizVisitorCountRewardType;
using ThanksRecord = proto::RorizVisitorReturnReward;

auto& PlacementsOf(Request& request) { return *request.Data().mutable_roriz_item_area()->mutable_list(); }
uint32_t PlacementKey(uint32_t slot) { return RorizConstants::RoomId << 16 | slot; }
puser::RorizAp& LightOf(Request& request) { return Owned(*request.Data().mutable_roriz_ap(), RorizConstants::RoomId); }

// Lineup 0 frees the position.
void SetVisit(puser::RorizItemArea& area, const RorizVisit& visit) {
  const auto field = [&](const std::string& name) {
    return area.descriptor()->FindFieldByName(name + std::to_string(visit.position));
  };
  area.GetReflection()->SetUInt32(&area, field("roriz_visitor_lineup_id_"), visit.lineupId);
  area.GetReflection()->SetUInt32(&area, field("received_flag"), visit.isReceived);
  area.GetReflection()->SetString(&area, field("lineup_return_at"), visit.returnAt);
}

void RequireHeld(Request& request, uint32_t itemId, std::ptrdiff_t count) {
  Require(Owned(*request.Data().mutable_item(), itemId).quantity() >= count, "the player has too few of the item");
}

// The steps at which the room's tutorial resumes.
enum class RoomTutorialStep : uint32_t { Furnish = 2, Light, FirstGuest, FirstThanks };

// Says whether the tutorial was at that step.
bool PassTutorialStep(Request& request, RoomTutorialStep step) {
  constexpr uint32_t kId = proto::FunctionalTutorialID::Roriz;
  auto& tutorials = *request.Data().mutable_functional_tutorial()->mutable_list();
  const uint32_t current =
      std::max(tutorials.contains(kId) ? tutorials[kId].step() : 0, uint32_t(RoomTutorialStep::Furnish));
  if (current != uint32_t(step)) return false;
  tutorials[kId].set_function_id(kId);
  tutorials[kId].set_step(std::min(current + 1, uint32_t(RoomTutorialStep::FirstThanks)));
  return true;
}

// ---- visitors

void CountMilestones(Request& request) {
  std::map<uint32_t, uint32_t> counts;
  for (const auto& [id, visitor] : request.Data().roriz_visitor().list()) {
    ++counts[Milestone::Register];
    counts[Milestone::MaxFriendship] +=
        visitor.visitor_point() >= master::RorizVisitorMaster::FindById(id)->max_visitor_point();
    counts[Milestone::FriendshipRewardCount] +=
        static_cast<uint32_t>(std::popcount(visitor.received_visitor_point_seq()));
  }
  for (const auto& [type, count] : counts) {
    auto& record = (*request.Data().mutable_roriz_count_reward()->mutable_list())[type];
    record.set_type(type);
    record.set_count(count);
  }
}

puser::RorizVisitor& BookEntry(Request& request, uint32_t equipmentId) {
  auto& entry = (*request.Data().mutable_roriz_visitor()->mutable_list())[equipmentId];
  entry.set_equipment_id(equipmentId);
  if (entry.first_visited_at().empty()) entry.set_first_visited_at(request.Date());
  return entry;
}

// Grants the thanks of a visitor. Thanks that the player has already received are only described.
ThanksRecord GiveThanks(Request& request, uint32_t itemId, const RorizVisit& visit) {
  const auto& lineup = Existing(master::Find<pmaster::RorizVisitorLineup>(visit.lineupId));
  ThanksRecord thanks;
  thanks.set_item_id(itemId);
  thanks.set_equipment_id(lineup.equipment_id());
  thanks.set_is_received(visit.isReceived);
  if (visit.isReceived) return thanks;

  const auto& visitor = Existing(master::RorizVisitorMaster::FindById(lineup.equipment_id()));
  auto& entry = BookEntry(request, lineup.equipment_id());
  const uint32_t closeness =
      std::min(entry.visitor_point() + visitor.base_visitor_point(), visitor.max_visitor_point());
  thanks.set_add_point(closeness - entry.visitor_point());
  entry.set_visitor_point(closeness);
  GrantGroup(request, lineup.reward_group_id(), thanks.mutable_receive_reward_list());
  CountMilestones(request);
  return thanks;
}

void SendVisitorsHome(Request& request, proto::RorizVisitorReturn& returns, bool isEarly) {
  constexpr int64_t kLongestStay = 24 * 60 * 60;  // of the sample's first guests; all others leave sooner
  for (auto& [key, area] : PlacementsOf(request)) {
    for (RorizVisit& visit : home::VisitsOf(area)) {
      LimitDate(request, visit.returnAt, kLongestStay);
      SetVisit(area, visit);
      if (!isEarly && app::AppDateTime::IsBefore(request.Now(), visit.returnAt)) continue;
      *returns.add_receive_reward_list() = GiveThanks(request, area.item_id(), visit);
      SetVisit(area, {visit.position, 0, false, ""});
    }
  }
  // Thanks that the player has received already come last. Alone, they aren't worth a window.
  auto& thanks = *returns.mutable_receive_reward_list();
  std::ranges::stable_sort(thanks, {}, &ThanksRecord::is_received);
  if (!isEarly && !thanks.empty() && thanks[0].is_received()) thanks.Clear();
}

struct Invitation {
  puser::RorizItemArea* area;
  int position;
  const pmaster::RorizVisitorLineup* lineup;
};

// Everybody who isn't here, at each free position that would draw them.
std::vector<Invitation> OpenInvitations(Request& request) {
  std::vector<Invitation> invitations;
  std::set<uint32_t> present;
  for (const uint32_t slot : home::SummonItemSlots()) {
    if (!PlacementsOf(request).contains(PlacementKey(slot))) continue;
    auto& area = PlacementsOf(request)[PlacementKey(slot)];
    const auto& item = Existing(master::RorizItemMaster::FindById(area.item_id()));
    std::map<int, uint32_t> pools{{1, item.roriz_visitor_lineup_id_1()},
                                  {2, item.roriz_visitor_lineup_id_2()},
                                  {3, item.roriz_visitor_lineup_id_3()}};
    for (const RorizVisit& visit : home::VisitsOf(area)) {
      pools.erase(visit.position);
      present.insert(home::VisitorOfLineup(visit.lineupId)->member_id());
    }
    for (const auto& [position, pool] : pools) {
      for (const auto* lineup : master::AllWith<&pmaster::RorizVisitorLineup::lineup_id>(pool))
        invitations.push_back({&area, position, lineup});
    }
  }
  std::erase_if(invitations, [&](const Invitation& each) {
    return present.contains(home::VisitorOfLineup(each.lineup->id())->member_id());
  });
  return invitations;
}

void DrawVisitor(Request& request, proto::FieldTopResponse& reply) {
  const auto invitations = OpenInvitations(request);
  const auto drawn =
      DrawByWeight(request.Random(), invitations, [](const Invitation& each) { return each.lineup->weight(); });
  if (drawn == invitations.end()) return;
  const auto& [area, position, lineup] = *drawn;
  const auto& visitor = Existing(master::RorizVisitorMaster::FindById(lineup->equipment_id()));
  SetVisit(*area, {position, lineup->id(), false, request.Date(int64_t{visitor.stay_interval()} * 60)});
  auto& entry = BookEntry(request, lineup->equipment_id());
  entry.set_visit_count(entry.visit_count() + 1);
  // The client introduces all guests of this list. One is enough, if possible somebody who comes for the first time.
  auto& introduced = *reply.mutable_roriz_new_lineup_ids();
  if (introduced.empty()) introduced.Add(lineup->id());
  if (entry.visit_count() == 1) introduced[0] = lineup->id();
  CountMilestones(request);
}

// The client asks for a new light once the old one has gone out. While it shows the thanks of guests, that can wait:
// the last lottery is held when the player comes home again.
void HoldLotteries(Request& request, proto::FieldTopResponse& reply) {
  puser::RorizAp& light = LightOf(request);
  if (light.ap() == 0) return;
  const auto& row = Existing(master::RorizApItemMaster::FindById(light.item_id()));
  const uint32_t cost = std::max(row.lot_cost(), 1u);
  const uint32_t kept = reply.roriz_visitor_return().receive_reward_list().empty() ? 0 : cost;
  const int64_t interval = int64_t{row.lot_interval()} * 60;
  const auto due = app::AppDateTime::ParseDateTime(light.next_lottery_at()) - request.Now();
  int64_t secondsToNext = std::min(static_cast<int64_t>(due.TotalSeconds()), interval);
  for (; secondsToNext <= 0 && light.ap() > kept; secondsToNext += interval) {
    light.set_ap(light.ap() - std::min(cost, light.ap()));
    for (uint32_t i = 0; i < row.lot_count(); ++i) DrawVisitor(request, reply);
  }
  light.set_next_lottery_at(request.Date(std::max<int64_t>(secondsToNext, 0)));
}

proto::RorizVisitorRewardReceive ReceiveThanks(Request& request) {
  auto& area = Owned(*request.Data().mutable_roriz_item_area(), PlacementKey(request.Number("roriz_item_area_id")));
  const auto visits = home::VisitsOf(area);
  const auto visit = std::ranges::find(visits, request.Number("lineup_id"), &RorizVisit::lineupId);
  Require(visit != visits.end() && !visit->isReceived, "no such visitor waits with their thanks");
  proto::RorizVisitorRewardReceive reply;
  *reply.mutable_receive_reward() = GiveThanks(request, area.item_id(), *visit);
  SetVisit(area, {visit->position, visit->lineupId, true, visit->returnAt});
  return reply;
}

void ReceiveClosenessReward(Request& request) {
  using Reward = pmaster::RorizVisitorPointReward;
  auto& entry = Owned(*request.Data().mutable_roriz_visitor(), request.Number("equipment_id"));
  const auto& visitor = Existing(master::RorizVisitorMaster::FindById(entry.equipment_id()));
  const auto& reward = Existing(master::FirstWith<&Reward::id, &Reward::seq>(visitor.roriz_visitor_point_reward_id(),
                                                                             request.Number("receive_seq")));
  const uint32_t bit = 1u << (reward.seq() - 1);
  Require(entry.visitor_point() >= reward.value() && !(entry.received_visitor_point_seq() & bit),
          "the reward isn't due");
  entry.set_received_visitor_point_seq(entry.received_visitor_point_seq() | bit);
  GrantGroup(request, reward.reward_group_id());
  CountMilestones(request);
}

void ReceiveMilestoneReward(Request& request) {
  using Reward = pmaster::RorizVisitorCountReward;
  auto& record = Owned(*request.Data().mutable_roriz_count_reward(), request.Number("receive_type"));
  const auto& reward =
      Existing(master::FirstWith<&Reward::type, &Reward::seq>(record.type(), request.Number("receive_seq")));
  app::BitFlagExtend2 received{record.received_count_seq(), record.received_count_seq2()};
  const int bit = static_cast<int>(reward.seq()) - 1;
  Require(record.count() >= reward.value() && !received.IsBit(bit), "the milestone isn't due");
  received.OnBit(bit);
  record.set_received_count_seq(received.bitFlag1);
  record.set_received_count_seq2(received.bitFlag2);
  GrantGroup(request, reward.reward_group_id());
}

// ---- furnishing

void SetLight(Request& request) {
  const auto& row = Existing(master::RorizApItemMaster::FindById(request.Number("item_id")));
  TakeItem(request, row.item_id(), row.infinite_flag() ? 0 : 1);
  puser::RorizAp& light = LightOf(request);
  light.set_item_id(row.item_id());
  light.set_ap(row.ap());
  PassTutorialStep(request, RoomTutorialStep::Light);
  light.set_next_lottery_at(request.Date(int64_t{row.lot_interval()} * 60));
}

void SetFurniture(Request& request) {
  const std::vector<uint32_t> ids = request.Numbers("item_ids");
  Require(ids.size() == home::InteriorAreas().size(), "'item_ids' must name every area");
  auto& setting = Owned(*request.Data().mutable_roriz_furniture_setting(), RorizConstants::RoomId);
  for (size_t i = 0; i < ids.size(); ++i) {
    const auto area = home::InteriorAreas()[i].type;
    app::SetItem(setting, area, ids[i]);
    if (ids[i] == 0) continue;
    const auto type = static_cast<home::FurnitureType>(Existing(master::RorizFurnitureMaster::FindById(ids[i])).type());
    Require(home::EnableSetting(area, type), "the interior doesn't fit its area");
    RequireHeld(request, ids[i], std::ranges::count(ids, ids[i]));
  }
}

// Removes the item in a slot. The visitors that it has attracted leave their thanks.
void ClearSlot(Request& request, uint32_t slot) {
  const auto placed = PlacementsOf(request).find(PlacementKey(slot));
  if (placed == PlacementsOf(request).end()) return;
  for (const RorizVisit& visit : home::VisitsOf(placed->second)) GiveThanks(request, placed->second.item_id(), visit);
  PlacementsOf(request).erase(placed);
}

void SetSummonItem(Request& request) {
  const uint32_t slot = request.Number("roriz_item_area_id"), itemId = request.Number("item_id");
  ClearSlot(request, slot);
  if (itemId == 0) return;
  const home::SummonItemSize size = home::SizeOfSlot(slot);
  Require(Existing(master::RorizItemMaster::FindById(itemId)).type() == static_cast<uint32_t>(size),
          "the item doesn't fit the slot");
  for (const uint32_t other : home::ConflictingSlots(slot)) ClearSlot(request, other);

  auto& area = PlacementsOf(request)[PlacementKey(slot)];
  area.set_room_number(RorizConstants::RoomId);
  area.set_roriz_item_area_id(slot);
  area.set_item_id(itemId);
  const auto& placed = PlacementsOf(request);
  RequireHeld(request, itemId,
              std::ranges::count(placed, itemId, [](const auto& each) { return each.second.item_id(); }));
  const auto ofSize = std::ranges::count_if(
      placed, [size](const auto& each) { return home::SizeOfSlot(each.second.roriz_item_area_id()) == size; });
  Require(ofSize <= home::SummonItemLimit(size), "too many items of that size are placed");
  PassTutorialStep(request, RoomTutorialStep::Furnish);
}

const Routes housingRoutes = {
    {"/roriz/apitem/set", SetLight},
    {"/roriz/furniture/set", SetFurniture},
    {"/roriz/item/set", SetSummonItem},
    {"/roriz/item/receive", ReceiveThanks},
    {"/roriz/reward/visitor_point", ReceiveClosenessReward},
    {"/roriz/reward/visitor_count", ReceiveMilestoneReward},
};

}  // namespace

bool FeedLight(Request& request, uint64_t ownerId) {
  auto& lights = *request.RecordsOf(ownerId).Get<proto::StoredData>().mutable_roriz_ap()->mutable_list();
  const auto light = lights.find(RorizConstants::RoomId);
  if (light == lights.end() || light->second.item_id() == 0) return false;
  const auto& row = Existing(master::RorizApItemMaster::FindById(light->second.item_id()));
  if (light->second.ap() >= row.ap()) return false;
  if (light->second.ap() == 0) light->second.set_next_lottery_at(request.Date(int64_t{row.lot_interval()} * 60));
  light->second.set_ap(std::min(light->second.ap() + std::max(row.lot_cost(), 1u), row.ap()));
  return true;
}

void EnterRoom(Request& request, proto::FieldTopResponse& reply) {
  // The tutorial doesn't wait: each time it asks for the room anew, a guest comes or goes.
  const bool isRemake = !request.Flag("present_box_refresh");
  // With two login bonuses there are windows enough, so guests come and go when the player comes home again.
  if (isRemake || reply.login_bonus().size() < 2) {
    SendVisitorsHome(request, *reply.mutable_roriz_visitor_return(),
                     isRemake && PassTutorialStep(request, RoomTutorialStep::FirstThanks));
    if (isRemake && PassTutorialStep(request, RoomTutorialStep::FirstGuest)) DrawVisitor(request, reply);
    HoldLotteries(request, reply);
  }
  const auto& likes = request.Private<proto::RorizGoodHistoryList>().receive_player_summary();
  if (request.Data().roriz().total_good_count() > 0 && !likes.empty())
    reply.set_last_roriz_received_good_at(likes[0].good_at());
}

}  // namespace world
