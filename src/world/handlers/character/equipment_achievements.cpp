// Achievements for growing equipment, and the rewards for their stamps. This world knows weapons and armour.

#include "world/handlers/character/equipment_achievements.h"

#include <algorithm>

#include "engine/text/format.h"
#include "features/character/achievement_equipment/rules/equipment_achievements.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_repository.h"
#include "pmaster/achievement.pb.h"
#include "pmaster/equipment.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/routes.h"

namespace world {
namespace {

using character::AchievementKey;

bool IsOfKind(const pmaster::Equipment& row, const AchievementKey& key) {
  using Position = proto::EquipmentGroupPosition;
  using Group = proto::EquipmentGroupCategory;
  using Category = proto::AchievementEquipmentCategory;
  const bool isWornThere = (key.position == Position::Weapon && row.equipment_category() == Group::Weapon) ||
                           (key.position == Position::ArmorUpperBody && row.equipment_category() == Group::Armor);
  if (!isWornThere) return false;
  if (key.category == Category::Race) return std::to_string(row.special_effect_race()) == key.categoryValue;
  if (key.category == Category::MonsterCategory)
    return std::to_string(row.special_effect_monster_category()) == key.categoryValue;
  return row.bg_rgb() == key.categoryValue;
}

uint32_t GrowthOf(const puser::Equipment& piece, proto::AchievementEquipmentType::Enum type) {
  using Type = proto::AchievementEquipmentType;
  if (type == Type::Level) return piece.level();
  if (type == Type::Enhancement) return piece.enhancement();
  if (type == Type::WeaponSkillLevel)
    return std::max({piece.weapon_skill_level1(), piece.weapon_skill_level2(), piece.weapon_skill_level3()});
  return 0;
}

void ReceiveStep(Request& request) {
  const auto& row = Existing(master::MasterCache::GetAchievementEquipment(request.Number("id"), request.Number("seq")));
  const AchievementKey key = AchievementKey::Of(row);
  const auto& progresses = request.Data().achievement_equipment().list();
  Require(std::ranges::any_of(progresses,
                              [&](const auto& entry) {
                                return AchievementKey::Of(entry.second) == key &&
                                       entry.second.value() >= row.type_value();
                              }),
          "the step isn't reached");
  auto& received = *request.Data().mutable_achievement_equipment_receive()->mutable_list();
  auto& record = received[engine::Format("{0}_{1}", row.id(), row.seq())];
  Require(record.seq() == 0, "the step was received before");
  record.set_achievement_equipment_id(row.id());
  record.set_seq(row.seq());
}

void ReceiveStamp(Request& request) {
  const auto& row = Existing(master::FirstWith<&pmaster::StampRewardStep::id>(request.Number("id")));
  uint32_t points = 0;
  for (const auto& [id, step] : request.Data().achievement_equipment_receive().list())
    points += Existing(master::MasterCache::GetAchievementEquipment(step.achievement_equipment_id(), step.seq()))
                  .stamp_point();
  auto& record = (*request.Data().mutable_achievement_equipment_stamp()->mutable_list())[row.id()];
  Require(points >= row.target_value() && record.stamp_reward_step_id() == 0, "the reward isn't due");
  record.set_stamp_reward_step_id(row.id());
  for (const auto& reward : DrawRewards(request, row.reward_group_id()))
    SendPresent(request, reward, "For your stamps");
}

const Routes equipmentAchievementRoutes = {
    {"/achievement_equipment/receive", ReceiveStep},
    {"/achievement_equipment/receive_stamp", ReceiveStamp},
    {"/achievement_equipment/updateall", NoteEquipmentGrowth},
};

}  // namespace

void NoteEquipmentGrowth(Request& request) {
  std::map<AchievementKey, uint32_t> best;
  for (const auto* row : master::MasterRepository::Get<pmaster::AchievementEquipment>())
    best[AchievementKey::Of(*row)] = 0;
  for (const auto& [id, piece] : request.Data().equipment().list()) {
    const auto& row = Existing(master::Find<pmaster::Equipment>(piece.equipment_id()));
    for (auto& [key, value] : best)
      if (IsOfKind(row, key)) value = std::max(value, GrowthOf(piece, key.type));
  }
  auto& records = *request.Data().mutable_achievement_equipment()->mutable_list();
  for (const auto& [key, value] : best) {
    if (value == 0) continue;
    auto& record = records[engine::Format("{0}-{1}-{2}-{3}", int(key.position), int(key.type), int(key.category),
                                          key.categoryValue)];
    record.set_equipment_part(key.position);
    record.set_type(key.type);
    record.set_category(key.category);
    record.set_category_value(key.categoryValue);
    record.set_value(std::max(record.value(), value));
  }
}

}  // namespace world
