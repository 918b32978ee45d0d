#include "features/character/achievement_equipment/rules/equipment_achievements.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <set>
#include <tuple>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "master/master_cache.h"
#include "master/master_repository.h"
#include "pmaster/achievement.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"

namespace character {

using app::StoredContext;
using app::Term;
using engine::EnumName;
using engine::Format;
using Position = proto::EquipmentGroupPosition;

namespace {

template <class Record>
AchievementKey KeyOf(const Record& record, uint32_t position) {
  const auto category = schema::Known<proto::AchievementEquipmentCategory::Enum>(record.category());
  std::string value = record.category_value();
  if (category != proto::AchievementEquipmentCategory::BgRbg)  // "01" is the same race as "1"
    while (value.size() > 1 && value.starts_with('0')) value.erase(0, 1);
  return {static_cast<Position::Enum>(position), schema::Known<proto::AchievementEquipmentType::Enum>(record.type()),
          category, value};
}

template <class Row>
bool IsOpen(const Row& row, engine::DateTime now) {
  return row.open_date().empty() || app::AppDateTime::IsAfterEq(now, row.open_date());
}

constexpr auto kStatusOf = [](const auto& part) {
  if constexpr (requires { part.status; })
    return part.status;
  else
    return part.Status();
};

// The status of a group: CanReceive if any part has it, Received if all parts have it.
template <class Parts>
ReceiveStatus Sum(const Parts& parts) {
  for (const auto status : {ReceiveStatus::CanReceive, ReceiveStatus::None})
    if (std::ranges::find(parts, status, kStatusOf) != std::ranges::end(parts)) return status;
  return ReceiveStatus::Received;
}

// Positions are listed from head to feet, then the accessories.
int OrderOf(Position::Enum position) {
  constexpr Position::Enum kOrder[] = {Position::Weapon,          Position::ArmorHead,    Position::ArmorUpperBody,
                                       Position::ArmorLowerBody,  Position::ArmorArm,     Position::AccessoryWaist,
                                       Position::AccessoryFinger, Position::AccessoryArm, Position::AccessoryFace,
                                       Position::AccessorySpecial};
  return static_cast<int>(std::ranges::find(kOrder, position) - kOrder);
}

// The terms of the achievements are named after these enumerations, so an unknown value has no text.
void RequireKnownKind(const pmaster::AchievementEquipment& row) {
  if (!Position::Enum_IsValid(static_cast<int>(row.target_equipment_part())) ||
      !proto::AchievementEquipmentType::Enum_IsValid(static_cast<int>(row.type())) ||
      !proto::AchievementEquipmentCategory::Enum_IsValid(static_cast<int>(row.category())))
    throw engine::ArgumentError("The achievement is of an unknown kind.", "row");
}

class Evaluation {
 public:
  explicit Evaluation(const StoredContext& stored) {
    for (const auto& [id, record] : stored.Get<proto::StoredAchievementEquipment>())
      progresses[AchievementKey::Of(*record)] = record->value();
    for (const auto& [id, record] : stored.Get<proto::StoredAchievementEquipmentReceive>())
      received.emplace(record->achievement_equipment_id(), record->seq());
  }

  ReceiveStatus StatusOf(const pmaster::AchievementEquipment& row) const {
    if (received.contains({row.id(), row.seq()})) return ReceiveStatus::Received;
    const auto progress = progresses.find(AchievementKey::Of(row));
    const bool isReached = progress != progresses.end() && progress->second >= row.type_value();
    return isReached ? ReceiveStatus::CanReceive : ReceiveStatus::None;
  }

 private:
  std::map<AchievementKey, uint32_t> progresses;
  std::set<std::pair<uint32_t, uint32_t>> received;
};

// "Dragon" for the race 1.
std::string NameOfCategoryValue(const AchievementKey& key) {
  using Category = proto::AchievementEquipmentCategory;
  const std::string& text = key.categoryValue;
  int number = 0;
  if (std::from_chars(text.data(), text.data() + text.size(), number).ec != std::errc()) return text;
  if (key.category == Category::Race) return EnumName(static_cast<proto::Race::Enum>(number));
  if (key.category == Category::MonsterCategory) return EnumName(static_cast<proto::MonsterCategory::Enum>(number));
  return text;
}

}  // namespace

// ---- achievements

AchievementKey AchievementKey::Of(const pmaster::AchievementEquipment& row) {
  return KeyOf(row, row.target_equipment_part());
}
AchievementKey AchievementKey::Of(const puser::AchievementEquipment& record) {
  return KeyOf(record, record.equipment_part());
}

ReceiveStatus EquipmentAchievement::Status() const { return Sum(steps); }
ReceiveStatus AchievementsOfType::Status() const { return Sum(achievements); }
ReceiveStatus AchievementsOfPosition::Status() const { return Sum(types); }

float EquipmentAchievement::AchievementRate() const {
  const auto missing = std::ranges::count(steps, ReceiveStatus::None, &AchievementStep::status);
  return static_cast<float>(std::ssize(steps) - missing) / static_cast<float>(steps.size());
}

std::vector<AchievementsOfPosition> FindEquipmentAchievements(const StoredContext& stored, engine::DateTime now) {
  const Evaluation evaluation(stored);
  std::map<std::tuple<int, int>, std::map<uint32_t, EquipmentAchievement>> groups;  // by position and type
  schema::UseEach(master::MasterRepository::Data().GetOrEmpty<pmaster::AchievementEquipment>(), [&](const auto* row) {
    if (!IsOpen(*row, now)) return;
    RequireKnownKind(*row);
    const AchievementKey key = AchievementKey::Of(*row);
    EquipmentAchievement& achievement = groups[{OrderOf(key.position), key.type}][row->id()];
    if (achievement.steps.empty()) achievement = {key, row->priority(), {}};
    achievement.steps.push_back({row, evaluation.StatusOf(*row)});
  });

  std::vector<AchievementsOfPosition> positions;
  for (auto& [group, byId] : groups) {
    AchievementsOfType ofType{byId.begin()->second.key.type, {}};
    const auto position = byId.begin()->second.key.position;
    for (auto& [id, achievement] : byId) ofType.achievements.push_back(std::move(achievement));
    std::ranges::stable_sort(ofType.achievements, {}, [](const EquipmentAchievement& achievement) {
      const ReceiveStatus status = achievement.Status();
      return std::tuple(status == ReceiveStatus::Received, status != ReceiveStatus::CanReceive, achievement.priority);
    });
    if (positions.empty() || positions.back().position != position) positions.push_back({position, {}});
    positions.back().types.push_back(std::move(ofType));
  }
  return positions;
}

// ---- stamps

StampRewards::StampRewards(const StoredContext& stored, engine::DateTime now) {
  for (const auto& [id, record] : stored.Get<proto::StoredAchievementEquipmentReceive>()) {
    const auto step = master::MasterCache::GetAchievementEquipment(record->achievement_equipment_id(), record->seq());
    if (step) receivedStampPoint += step->stamp_point();
  }
  std::set<uint32_t> received;
  for (const auto& [key, record] : stored.Get<proto::StoredAchievementEquipmentStamp>())
    received.insert(record->stamp_reward_step_id());
  for (const auto* row : master::MasterRepository::Data().GetOrEmpty<pmaster::StampRewardStep>()) {
    if (!IsOpen(*row, now)) continue;
    steps.push_back({row, received.contains(row->id())                ? ReceiveStatus::Received
                          : receivedStampPoint >= row->target_value() ? ReceiveStatus::CanReceive
                                                                      : ReceiveStatus::None});
  }
  std::ranges::stable_sort(steps, {}, [](const StampRewardStep& step) {
    return std::pair(step.status == ReceiveStatus::Received, step.row->target_value());
  });
}

ReceiveStatus StampRewards::Status() const { return Sum(steps); }

uint32_t StampRewards::NextRewardStampPoint() const {
  const auto next = std::ranges::find(steps, ReceiveStatus::None, &StampRewardStep::status);
  return next == steps.end() ? 0 : next->row->target_value() - receivedStampPoint;
}

bool HasEquipmentAchievementBadge(const StoredContext& stored, engine::DateTime now) {
  return StampRewards(stored, now).Status() == ReceiveStatus::CanReceive ||
         Sum(FindEquipmentAchievements(stored, now)) == ReceiveStatus::CanReceive;
}

// ---- texts

std::string AchievementEquipmentUtility::PositionName(Position::Enum position) {
  return Term(Format("AchievementEquipment/{0}", EnumName(position)));
}

std::string AchievementEquipmentUtility::TypeTabName(proto::AchievementEquipmentType::Enum type) {
  return Term(Format("AchievementEquipment/AchievementTypeTab_{0}", EnumName(type)));
}

std::string AchievementEquipmentUtility::TypeName(proto::AchievementEquipmentType::Enum type, uint32_t value) {
  return Term(Format("AchievementEquipment/AchievementType_{0}", EnumName(type)), value);
}

std::string AchievementEquipmentUtility::CategoryName(const AchievementKey& key) {
  const std::string category = EnumName(key.category), value = NameOfCategoryValue(key);
  if (key.position == Position::Weapon && key.category != proto::AchievementEquipmentCategory::BgRbg)
    return Term(Format("AchievementEquipment/AchievementCategory_{0}_Weapon_{1}", category, value));
  return Term(Format("AchievementEquipment/AchievementCategory_{0}_{1}", category, value));
}

}  // namespace character
