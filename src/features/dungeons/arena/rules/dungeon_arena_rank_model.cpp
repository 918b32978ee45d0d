/*
 * Turns the rank rows of the master data into a list with running point totals, and finds a
 * player's rank by searching those totals. GetRankByPoint builds the list for one answer, while a
 * model keeps its own and also derives the gauge from it. Both use ReachedAt, which needs a list
 * that isn't empty for its index to be usable, so each checks that first.
 */
#include "features/dungeons/arena/rules/dungeon_arena_rank_model.h"

#include <algorithm>

#include "master/look_up.h"
#include "master/queries/dungeons.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/passive_skill.pb.h"

namespace dungeons {

namespace {

using proto::TargetParam;

// Pairs each stat with the getter for the id of its passive skill. A stat that isn't in this table
// is not raised by any rank.
constexpr std::pair<TargetParam::Enum, uint32_t (pmaster::ArenaRank::*)() const> kBuffs[] = {
    {TargetParam::Hp, &pmaster::ArenaRank::hp},
    {TargetParam::PhyAtk, &pmaster::ArenaRank::phy_atk},
    {TargetParam::Heal, &pmaster::ArenaRank::heal},
    {TargetParam::PhyDef, &pmaster::ArenaRank::phy_def},
    {TargetParam::Accuracy, &pmaster::ArenaRank::accuracy},
    {TargetParam::Dodge, &pmaster::ArenaRank::dodge},
    {TargetParam::Critical, &pmaster::ArenaRank::critical},
    {TargetParam::Agility, &pmaster::ArenaRank::agility}};

std::vector<DungeonArenaRankBuffStatus> BuffsOf(const pmaster::ArenaRank& row) {
  std::vector<DungeonArenaRankBuffStatus> buffs;
  for (const auto& [status, skillId] : kBuffs) {
    // A skill that isn't found adds a value of 0 instead of being left out, so each rank lists the
    // same stats in the same order.
    const auto skill = master::Find<pmaster::PassiveSkill>((row.*skillId)());
    buffs.push_back({status, skill ? skill->op_value() : 0});
  }
  return buffs;
}

// The highest rank whose points are reached, or else the first.
size_t ReachedAt(const std::vector<DungeonArenaRankDetail>& details, uint64_t totalPoint) {
  // Finds the first rank that begins above the points; the one before it is reached. With totals
  // 0, 100 and 300, exactly 100 points stop at 300 and give index 1.
  const auto next = std::ranges::upper_bound(details, totalPoint, {}, &DungeonArenaRankDetail::totalRequiredPoint);
  return next == details.begin() ? 0 : static_cast<size_t>(next - details.begin() - 1);
}

}  // namespace

float DungeonArenaRankDetail::StatusValue(TargetParam::Enum status) const {
  const auto found = std::ranges::find(buffStatusList, status, &DungeonArenaRankBuffStatus::targetStatus);
  return found == buffStatusList.end() ? 0 : found->statusValue;
}

float DungeonArenaRankDetail::TotalBuffStatus() const {
  float total = 0;
  for (const auto& buff : buffStatusList) total += buff.statusValue;
  return total;
}

std::vector<DungeonArenaRankDetail> DungeonArenaRankModel::CreateDetailList() {
  std::vector<const pmaster::ArenaRank*> rows;
  for (const auto* row : master::ArenaRankMaster::GetAll()) rows.push_back(row);
  // The running total below is only right if the rows come in rank order.
  std::ranges::sort(rows, {}, &pmaster::ArenaRank::id);

  std::vector<DungeonArenaRankDetail> details;
  uint32_t total = 0;
  for (const auto* row : rows) {
    // The total is stored before this row's points are added, because they lead to the next rank.
    // Requirements of 100 and 200 make the first three ranks begin at 0, 100 and 300.
    details.push_back({row->id(), row->required_pt(), total, BuffsOf(*row)});
    total += row->required_pt();
  }
  return details;
}

uint32_t DungeonArenaRankModel::GetRankByPoint(uint64_t totalPoint) {
  const auto details = CreateDetailList();
  return details.empty() ? 0 : details[ReachedAt(details, totalPoint)].rank;
}

DungeonArenaRankModel::DungeonArenaRankModel(uint32_t totalPoint) : details(CreateDetailList()) {
  // Without ranks the gauge keeps its defaults, 0 of 1, so its maximum isn't zero.
  if (details.empty()) return;
  now = ReachedAt(details, totalPoint);
  nowPoint = totalPoint;
  if (details.size() == 1) return;
  // There is no rank above the top one, so its gauge is that of the rank below, filled.
  const auto& shown = details[std::min(now, details.size() - 2)];
  // With ranks that begin at 0, 100 and 300, 150 points show as 50 of 200.
  nowPoint = totalPoint - shown.totalRequiredPoint;
  requiredPoint = shown.requiredPoint;
}

// Points into this model's own list, so it must not outlive the model.
const DungeonArenaRankDetail* DungeonArenaRankModel::NowArenaRankDetail() const {
  return details.empty() ? nullptr : &details[now];
}

}  // namespace dungeons
