// Master data, time and players. The field, facilities, battles and snapshot have their own source files.

#include "features/gvg/war/rules/war.h"

#include <algorithm>

#include "features/gvg/war/rules/required.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "schema/enumeration.h"

namespace gvg {

// Needs gvgId and gvgBattleFieldContentsId to be set. It must run before SetTeam, because a Team
// reads the score row, the buildings and the field contents while it is constructed.
void War::SetMasterTables() {
  gvgBattleFieldContents = master::Find<pmaster::GvgBattleFieldContents>(gvgBattleFieldContentsId);
  gvgBattleScore = master::FirstWith<&pmaster::GvgBattleScore::gvg_id>(gvgId);
  gvgInitBuildingInfos =
      master::AllWith<&pmaster::GvgInitBuildingInfo::gvg_battle_field_contents_id>(gvgBattleFieldContentsId);
  LoadBuildings();
  LoadBeasts();
}

void War::LoadBuildings() {
  const auto groups = master::AllWith<&pmaster::GvgBuildingGroup::gvg_id>(gvgId);
  // Keeps the buildings that belong to this gvgId's group and whose category isn't the zero value.
  gvgBuildings = master::Where(master::MasterRepository::Get<pmaster::GvgBuilding>(), [&](const auto& building) {
    return CategoryOf(building) != eMapObjType{} &&
           std::ranges::count(groups, building.id(), &pmaster::GvgBuildingGroup::gvg_building_id) > 0;
  });

  // Without this, emplace would keep the limits of an earlier load.
  buildingLimit.clear();
  for (const auto* group : groups) {
    // A limit of 0 leaves no entry, so a later row of the same category can still set one.
    if (group->build_limit() == 0) continue;
    const auto building = master::FirstWith<&pmaster::GvgBuilding::id>(group->gvg_building_id());
    // The first row of a category counts.
    if (building) buildingLimit.emplace(CategoryOf(*building), group->build_limit());
  }
}

void War::LoadBeasts() {
  beastInfos.clear();
  for (const auto* mob : master::AllWith<&pmaster::GvgMob::battle_field_contents_id>(gvgBattleFieldContentsId)) {
    // remainCoolTime starts with the appearance time, like delaySec, and not with cool_time.
    beastInfos.push_back({.id = Wrapped(mob->id()),
                          .cellId = CellId(mob->appear_pos_x(), mob->appear_pos_y()),
                          .waveId = mob->wave_id(),
                          .dropItem = schema::Known<eDropItem>(mob->drop_item_type()),
                          .dropNum = Wrapped(mob->drop_item_quantity()),
                          .hp = Wrapped(GetTotalMonsterHP(mob->wave_id())),
                          .delaySec = Wrapped(mob->appear_time()),
                          .coolTime = Wrapped(mob->cool_time()),
                          .remainCoolTime = Wrapped(mob->appear_time()),
                          .remainPop = Wrapped(mob->appear_count())});
  }
}

void War::Clear() {
  frame = 0;
  state = eWarState::WaitingForStart;
  // Only the contents of the slots go, so the capacity given to Initialize remains.
  for (auto& player : players) player = nullptr;
  battles.clear();
  facilities.clear();
  // Must be emptied along with the facilities, since StepFacilities dereferences the facility of
  // each id in it.
  baseKeys.clear();
  // The limits return only with the next SetMasterTables.
  buildingLimit.clear();
}

void War::SetTeam(eTeam team, GuildInfo guild) {
  // try_emplace would keep an existing side, and a Team can't be assigned because of its constant
  // and reference members. References from TeamOf to the old side become invalid here.
  teams.erase(team);
  teams.try_emplace(team, *this, std::move(guild));
}

Team& War::TeamOf(eTeam team) { return Required(teams, team, "team"); }
const Team& War::TeamOf(eTeam team) const { return Required(teams, team, "team"); }

void War::WarStart() {
  state = eWarState::War;
  // Opens the sanctuaries that PreparedMap closed.
  map.OpenImpassableCells();
}

void War::SetTimer(engine::DateTime startTime) {
  timeStarted = true;
  warStartTime = startTime;
}

// Checks the time first, then steps the facilities and the players. TimeUp is returned once, as
// the state it sets makes later calls return None at once. A war that still waits for its start is
// stepped too.
eWarEndReason War::OnUpdate() {
  if (state == eWarState::Room || state == eWarState::WarIsOver) return eWarEndReason::None;

  // Only whole elapsed seconds count. With a limit of 600 and 12.7 seconds gone, 588 remain; the
  // war ends when 600 full seconds have passed.
  remainSec = engine::TruncateTo<int>(gvgTimeLimitSec - std::trunc((Now() - warStartTime).TotalSeconds()));
  if (remainSec < 1) {
    state = eWarState::WarIsOver;
    return eWarEndReason::TimeUp;
  }

  for (auto& player : players) {
    if (player) player->ResetBuffCount();
  }
  StepFacilities();
  StepPlayers();
  // Counted last, so the first step after Clear runs as frame 0, and the step that ends the war
  // isn't counted.
  AddWrapping(frame, 1);
  return eWarEndReason::None;
}

// Goes through the facilities in the order in which they were added, which copies of the war
// share. Artillery counts its steps, and a held shrine becomes neutral once it has no battle,
// isn't invincible and IsShrineResetRemain is false.
void War::StepFacilities() {
  for (const int id : baseKeys) {
    Facility& facility = *GetFacility(id);
    if (facility.mapObjType == eMapObjType::Artillery) AddWrapping(facility.autoShootingCounter, 1);

    const bool isHeldShrine = facility.mapObjType == eMapObjType::Shrine && facility.occupiedTeam != eTeam::None;
    if (!isHeldShrine || !facility.battleIds.empty() || facility.IsInvincible() || facility.IsShrineResetRemain())
      continue;
    // The shrine is already neutral when the callback runs, so the previous holder has to be
    // passed along.
    const eTeam holder = std::exchange(facility.occupiedTeam, eTeam::None);
    facility.raidId.reset();
    // Runs inside the loop over baseKeys, so the callback must not add or remove facilities.
    if (onShrineReset) onShrineReset(holder);
  }
}

// All auras must apply before any player moves.
void War::StepPlayers() {
  for (const auto& player : players) {
    if (player) player->Search(players);
  }
  // Players act by ascending number, and each one finishes all five steps before the next begins.
  // Changing either order could make copies of the war differ.
  for (auto& player : players) {
    if (!player) continue;
    player->Move();
    player->HpRecover();
    player->MpRecover();
    player->DashGaugeRecover();
    player->PenaltyCountdown();
  }
}

const PlayerPtr& War::AddNewPlayer(int number, const PlayerSpec& spec, eTeam team, bool isMaster) {
  Part<Player>& slot = engine::At(players, number);
  // Replaces a player who already has this number. Initialize must have created the slots before.
  slot = std::make_shared<Player>(number, SanctuaryCell(team), spec, team, isMaster, *this);
  return slot;
}

const PlayerPtr& War::UpdatePlayer(int playerNo, const PlayerSpec& spec) {
  const PlayerPtr& player = GetPlayer(playerNo);
  player->Update(spec);
  return player;
}

void War::RequireSlot(int index) const {
  // std::ssize is signed, so the comparison also works with negative numbers. Ten slots allow 0 to
  // 9.
  if (index < 0 || index >= std::ssize(players)) {
    throw engine::ArgumentOutOfRange(engine::Format("Invalid player index:{0}/{1}.", index, players.size()), "index");
  }
}

const PlayerPtr& War::GetPlayer(int index) {
  RequireSlot(index);
  return players[index];
}

ConstPlayerPtr War::GetPlayer(int index) const {
  RequireSlot(index);
  return players[index];
}

void War::SetPos(int playerNo, Pos end) {
  Player& player = *GetPlayer(playerNo);
  // A new target given on the way starts from where the player is now, not from the old start.
  player.startPos = player.nowPos;
  player.targetPos = end;
  // Called after both positions are set, so that a view sees the complete new path.
  if (player.warSetPosAction) player.warSetPosAction();
}

void War::SetRespawnCellId(int playerNo, int facilityId) {
  Player& player = *GetPlayer(playerNo);
  // Id 0 stands for no facility. The lookup in the map keeps GetFacility from throwing for an id
  // that is gone.
  const bool isThere = facilityId != 0 && facilities.contains(facilityId);
  // Stores the cell and not the facility, so removing the facility later doesn't by itself change
  // where the player returns.
  player.spawnCellId = isThere ? GetFacility(facilityId)->cellId : SanctuaryCell(player.team);
}

}  // namespace gvg
