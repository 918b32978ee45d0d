/*
 * Looks up what a guild's levels give its side in a war, then answers questions about materials,
 * buildings, the fortress boost and the score. The constructor copies the level-dependent rows
 * into maps once, so later calls need no search in the master tables. It reads the war's score
 * row, buildings and field contents, which must therefore be loaded before a side is created. The
 * boost depends on the war's clock and frame and is cached between checks.
 */
#include "features/gvg/war/rules/team.h"

#include "features/gvg/war/rules/required.h"
#include "features/gvg/war/rules/war.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/gvg_building.pb.h"

namespace gvg {
namespace {

template <class Row>
master::RowPtr<Row> BonusOfLevel(uint32_t gvgId, uint32_t level) {
  return master::FirstWith<&Row::gvg_id, &Row::lv>(gvgId, level);
}

// The amounts must come as wood, stone, mineral, A, B and C, the order that both callers use.
BuildingMaterial Materials(auto... amounts) { return {Wrapped(amounts)...}; }

// Links a type of building to the getters of its two score columns. Types without an entry in the
// table don't change the score.
struct ScoreColumns {
  eMapObjType type;
  uint32_t (pmaster::GvgBattleScore::*construction)() const;
  uint32_t (pmaster::GvgBattleScore::*dismantle)() const;
};
using ScoreRow = pmaster::GvgBattleScore;
constexpr ScoreColumns kScoreColumns[] = {
    {eMapObjType::Wall, &ScoreRow::score_construction_barrier, &ScoreRow::score_penalty_dismantle_barrier},
    {eMapObjType::Castle, &ScoreRow::score_construction_castle, &ScoreRow::score_penalty_dismantle_castle},
    {eMapObjType::WatchTower, &ScoreRow::score_construction_tower, &ScoreRow::score_penalty_dismantle_tower},
    {eMapObjType::Artillery, &ScoreRow::score_construction_battery, &ScoreRow::score_penalty_dismantle_battery},
};

}  // namespace

// The boost's end lies ten seconds in the past, so that a new side starts without a boost. The
// initializers read the parameter `war`, as the member of that name is set after them; the two
// load functions use the member and so run in the body.
Team::Team(const War& war, GuildInfo guild)
    : guildInfo(std::move(guild)),
      battleScore(Wrapped(war.gvgBattleScore->score_default())),
      fortressBuffEndTime(war.Now().AddSeconds(-10)),
      war(war) {
  LoadBuildings();
  LoadBonuses();
}

// If a category has several rows, the first one counts.
void Team::LoadBuildings() {
  const auto market = BonusOfLevel<pmaster::GvgFacilityBonusMarket>(war.gvgId, guildInfo.MarketLv());
  for (const auto* row : war.gvgBuildings) {
    if (row->lv() != guildInfo.CitadelLv()) continue;
    const auto type = CategoryOf(*row);
    // emplace keeps an existing entry, which is what makes the first row count.
    buildingInfos.emplace(type, gvg::GetBuildingInfo(*row, market->bonus()));
    // Types that can't be constructed get their building info but no costs. The missing entry is
    // how HasEnoughMaterials and UseMaterials recognise them.
    if (row->building_type() != static_cast<uint32_t>(eBuildType::Build)) continue;

    requiredMaterial.emplace(type, Materials(row->require_wood(), row->require_stone(), row->require_mineral(),
                                             row->require_a(), row->require_b(), row->require_c()));
    returnMaterial.emplace(type, Materials(row->return_wood(), row->return_stone(), row->return_mineral(),
                                           row->return_a(), row->return_b(), row->return_c()));
  }
}

void Team::LoadBonuses() {
  using namespace pmaster;
  using master::AllWith;

  // The skills of all levels are kept, not just that of the guild's present level.
  for (const auto* row : AllWith<&GvgFacilityBonusArtillery::gvg_id>(war.gvgId)) {
    artillerySkillIds[row->lv()] = row->active_skill_id();
  }
  recoverer = Recoverer(*BonusOfLevel<GvgFacilityBonusDormitory>(war.gvgId, guildInfo.DormitoryLv()));
  respawnPenaltyCut = BonusOfLevel<GvgFacilityBonusTemple>(war.gvgId, guildInfo.TempleLv());
  gvgCheerings = AllWith<&GvgCheering::lv>(guildInfo.TrainingCenterLv());

  const uint32_t boostGroup = war.gvgBattleFieldContents->gvg_fortress_boost_bonus_group_id();
  for (const auto* row :
       AllWith<&GvgFortressBoostBonus::group_id, &GvgFortressBoostBonus::guild_lv>(boostGroup, guildInfo.level)) {
    // Assignment lets the last row win if a target parameter occurs twice, unlike the emplace in
    // LoadBuildings. The two maps below follow the same rule.
    gvgFortressBoostBonus[row->target_param()] = row->target_value();
  }
  for (const auto* row : AllWith<&GvgBaseBonus::guildhole_lv>(guildInfo.GuildHallLv())) {
    gvgBaseBonus[row->target_param()] = row->target_value();
  }
  for (const auto* row : master::MasterRepository::Get<GvgBuildingVisibilityBonus>()) {
    // Each row names the guild facility it depends on, so the level to compare with differs from
    // row to row.
    if (row->lv() != guildInfo.GetLevelById(row->guild_facility_id())) continue;
    gvgBuildingVisibilityBonus[row->target_param()] = row->target_value();
  }
}

bool Team::HasEnoughMaterials(eMapObjType type) const {
  return requiredMaterial.contains(type) && holdingMaterials.CanBuild(requiredMaterial.at(type));
}

bool Team::UseMaterials(eMapObjType type) {
  if (!requiredMaterial.contains(type)) return false;
  holdingMaterials.Use(requiredMaterial.at(type));
  return true;
}

void Team::ReturnMaterials(eMapObjType type) {
  // Throws KeyNotFound for a type without construction costs, where UseMaterials returns false.
  holdingMaterials.Return(Required(returnMaterial, type, "construction"));
}

// The reference points into this side's map or to the shared plain building. It must not be kept
// beyond a call of War::SetTeam, which destroys the side.
const BuildingInfo& Team::GetBuildingInfo(eMapObjType type) const {
  const auto found = buildingInfos.find(type);
  return found == buildingInfos.end() ? kPlainBuilding : found->second;
}

// The check runs in the frames 1, 52, 103…, also in a war restored between two of them. Otherwise the boost would begin
// in another frame than on the server, and the players' positions would differ.
bool Team::IsFortressBonusTime() const {
  // At 50 frames a second and one check per second, the period is 51. The initial lastCheckedFrame
  // of -50 then makes frame 1 the first one to be checked.
  constexpr int kPeriod = kCheckFortressBonusTimeFrequency * kFrameRate + 1;
  if (int64_t{lastCheckedFrame} + kPeriod <= war.frame) {
    isFortressBonusTime = war.Now() < fortressBuffEndTime;
    // Moves back to the regular check frame. A first call in frame 60 stores 60 - 59 % 51 = 52, so
    // the next check is due in frame 103, as if frame 52 had been checked.
    lastCheckedFrame = war.frame - (war.frame - 1) % kPeriod;
  }
  return isFortressBonusTime;
}

int Team::GetViewLengthBuff() const {
  return IsFortressBonusTime() ? Wrapped(war.gvgBattleFieldContents->fortress_visiblitily_bonus()) : 0;
}

int Team::GetMoveSpeedBuff() const {
  return IsFortressBonusTime() ? Wrapped(war.gvgBattleFieldContents->fortress_move_speed_bonus()) : 0;
}

void Team::GainBattleScore_Construction(eMapObjType type) {
  for (const auto& columns : kScoreColumns) {
    if (columns.type == type) AddWrapping(battleScore, std::invoke(columns.construction, *war.gvgBattleScore));
  }
}

void Team::GainBattleScore_Dismantle(eMapObjType type) {
  for (const auto& columns : kScoreColumns) {
    // The value is widened before the minus sign. In uint32_t, minus 5 would be 4294967291.
    if (columns.type == type) AddWrapping(battleScore, -int64_t{std::invoke(columns.dismantle, *war.gvgBattleScore)});
  }
}

}  // namespace gvg
