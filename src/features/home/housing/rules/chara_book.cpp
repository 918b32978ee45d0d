#include "features/home/housing/rules/chara_book.h"

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/queries/housing.h"
#include "pmaster/item.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/roriz.pb.h"

namespace home {
namespace {

struct CharaBookOpenings : app::Singleton<CharaBookOpenings> {
  rx::Subject<rx::Unit> opened;
};

uint32_t BitOf(const pmaster::RorizVisitorPointReward& reward) { return 1u << ((reward.seq() - 1) % 32); }

master::Rows<pmaster::RorizVisitorPointReward> RewardRowsOf(const pmaster::RorizVisitor& visitor) {
  return master::AllWith<&pmaster::RorizVisitorPointReward::id>(visitor.roriz_visitor_point_reward_id());
}

}  // namespace

proto::RorizVisitorReturn KnownReturns(proto::RorizVisitorReturn returns) {
  const auto isUnknown = [](const proto::RorizVisitorReturnReward& visit) {
    const bool isKnown =
        master::RorizVisitorMaster::FindById(visit.equipment_id()) && master::Find<pmaster::Item>(visit.item_id());
    if (!isKnown)
      engine::LogError(engine::Format("The master data lacks the visitor {0} or their item {1}.", visit.equipment_id(),
                                      visit.item_id()));
    return !isKnown;
  };
  auto& visits = *returns.mutable_receive_reward_list();
  visits.erase(std::remove_if(visits.begin(), visits.end(), isUnknown), visits.end());
  return returns;
}

uint32_t CharaBookData::Closeness() const { return user ? user->visitor_point() : 0; }

std::vector<CharaBookData::RewardData> CharaBookData::GetRewards() const {
  const uint32_t received = user ? user->received_visitor_point_seq() : 0;
  std::vector<RewardData> rewards;
  for (const auto* row : RewardRowsOf(*master))
    rewards.push_back({row, ReceiveStateOf(Closeness(), row->value(), received & BitOf(*row))});
  std::ranges::stable_sort(rewards, {},
                           [](const RewardData& data) { return std::pair(data.state, data.master->value()); });
  return rewards;
}

bool CharaBookData::IsReceiveReward() const {
  return user && std::ranges::count(GetRewards(), RewardReceiveState::CanReceive, &RewardData::state) > 0;
}

bool CharaBookData::IsComplete() const {
  uint32_t all = 0;
  for (const auto* row : RewardRowsOf(*master)) all |= BitOf(*row);
  return user && user->received_visitor_point_seq() == all;
}

bool CharaBookData::IsNewEntry(engine::DateTime lastOpenDate) const {
  const auto firstVisit = user ? app::AppDateTime::TryParseDateTime(user->first_visited_at()) : std::nullopt;
  return firstVisit && *firstVisit > lastOpenDate;
}

CharaBookData RorizCharaBookRepository::FindById(uint32_t equipmentId) const {
  const auto row = master::RorizVisitorMaster::FindById(equipmentId);
  if (!row) throw engine::KeyNotFound("The master data has no visitor " + std::to_string(equipmentId) + ".");
  return {&*row, app::FindRecord(stored.Get<proto::StoredRorizVisitor>(), equipmentId)};
}

std::vector<CharaBookData> RorizCharaBookRepository::All() const {
  std::vector<CharaBookData> entries;
  for (const auto* row : master::MasterRepository::Get<pmaster::RorizVisitor>())
    entries.push_back(FindById(row->equipment_id()));
  return entries;
}

std::vector<CharaBookData> RorizCharaBookRepository::GetDialogList() const {
  std::vector<CharaBookData> entries = All();
  std::erase_if(entries, [now = app::AppDateTime::Now()](const CharaBookData& entry) {
    return !app::AppDateTime::IsAfterEq(now, entry.master->open_date());
  });
  std::ranges::sort(entries, {}, [](const CharaBookData& entry) {
    return std::pair(!entry.IsReceiveReward(), entry.master->equipment_id());
  });
  return entries;
}

uint32_t RorizCharaBookRepository::GetCompleteNum() const {
  return static_cast<uint32_t>(std::ranges::count_if(All(), &CharaBookData::IsComplete));
}

bool RorizCharaBookRepository::IsHaveUpdate() const {
  return std::ranges::any_of(All(), [opened = GetDialogOpenDate()](const CharaBookData& entry) {
    return entry.IsReceiveReward() || entry.IsNewEntry(opened);
  });
}

engine::DateTime RorizCharaBookRepository::GetDialogOpenDate() const {
  return app::SaveData::Instance().GetData(app::SaveDataKey::RorizCharaBookCheckDateTime, engine::DateTime());
}

void RorizCharaBookRepository::UpdateDialogOpenDate() const {
  app::SaveData::Instance().SetData(app::SaveDataKey::RorizCharaBookCheckDateTime, app::AppDateTime::Now());
  CharaBookOpenings::Instance().opened.OnNext({});
}

std::vector<uint32_t> RorizCharaBookRepository::CreateClosenessListForThanksRewardDialog(
    const proto::RorizVisitorReturn& returns) const {
  const auto& visits = returns.receive_reward_list();
  std::vector<uint32_t> list;
  for (auto visit = visits.begin(); visit != visits.end(); ++visit) {
    uint32_t closeness = FindById(visit->equipment_id()).Closeness();
    for (auto later = std::next(visit); later != visits.end(); ++later) {
      if (later->equipment_id() == visit->equipment_id()) closeness -= std::min(later->add_point(), closeness);
    }
    list.push_back(closeness);
  }
  return list;
}

rx::Observable<rx::Unit> RorizCharaBookRepository::ObserveUpdate() const {
  return stored.ObserveChangedStoredDataDelta<proto::StoredRorizVisitor>().AsUnit().Merge(
      CharaBookOpenings::Instance().opened);
}

}  // namespace home
