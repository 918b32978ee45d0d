/*
 * Moves one participant through the war frame by frame and switches them between field, battle and
 * death. In a step, ResetBuffCount must have run for all players before the first Search, because
 * Search writes auras into other players. Move, HpRecover and MpRecover then read those auras.
 * Penalties and recovery counters are measured in frames.
 */
#include "features/gvg/war/rules/player/player.h"

#include <algorithm>

#include "features/gvg/war/rules/gvg_date_time.h"
#include "features/gvg/war/rules/player/walls.h"
#include "features/gvg/war/rules/war.h"
#include "master/look_up.h"
#include "pmaster/gvg_building.pb.h"

namespace gvg {

master::RowPtr<pmaster::GvgRespawnPenalty> Player::RespawnPenalty() const {
  const pmaster::GvgRespawnPenalty* found = nullptr;
  for (const auto* row : master::AllWith<&pmaster::GvgRespawnPenalty::gvg_id>(war.gvgId)) {
    // With 4 deaths and rows for 1, 3 and 5, the row for 3 is found.
    if (std::cmp_less_equal(row->count(), deathCount) && (!found || row->count() > found->count())) found = row;
  }
  return found;
}

Player::Player(int number, int spawnCellId, const PlayerSpec& spec, eTeam team, bool isMaster, War& war)
    : playerId(spec.playerId),
      playerNo(number),
      team(team),
      isMaster(isMaster),
      deck(spec.parameters),
      spawnCellId(spawnCellId),
      lastContribution(GvgDateTime::ToUnixTime(war.Now())),
      war(war) {
  // Must precede ResetBuffCount, which derives the view radius from viewLength. The war's clock
  // and teams are already used here, so they must exist before its players.
  Describe(spec);
  ResetBuffCount();
  PlaceAt(GetPosFromCellId(spawnCellId));
}

void Player::Describe(const PlayerSpec& spec) {
  name = spec.name;
  job = spec.job;
  gender = spec.gender;
  distancePerSec = spec.distancePerSec;
  viewLength = spec.viewLength;
  skillType = spec.skillType;
  skillValue = spec.skillValue;
}

void Player::Update(const PlayerSpec& spec) {
  // Compared before Describe overwrites the job; the callback waits until the deck is updated too.
  const bool hasOtherJob = job != spec.job;
  Describe(spec);
  for (int index = 0; index < PlayerDeck::kLength; ++index) {
    const auto listed = std::ranges::find(spec.parameters, index, &PlayerParameter::index);
    // A slot that the description doesn't list is emptied.
    listed != spec.parameters.end() ? deck.Replace(index, listed->life) : deck.Empty(index);
  }
  if (hasOtherJob && changeJob) changeJob();
}

PlayerSpec Player::Spec() const {
  // Takes the maxima, so current HP and MP aren't part of the description. distancePerSec includes
  // what ChangeSpeed added, and Update overwrites it.
  const auto parameters = deck.GetMaxParameters();
  return {playerId,  name,      job, gender, distancePerSec, viewLength, {parameters.begin(), parameters.end()},
          skillType, skillValue};
}

// The server and all clients release the stick here; no frame announces it.
void Player::InBattle(int id) {
  ReleaseStick();
  state = ePlayerState::Battle;
  battleId = id;
}

void Player::LeaveBattleAs(ePlayerState next) {
  state = next;
  battleId = kNoneBattleId;
}

void Player::ExitBattle() {
  // Sets the state alone; counting the death and its penalty is left to Dead.
  LeaveBattleAs(IsDead() ? ePlayerState::Dead : ePlayerState::Field);
  ForcedStop();
}

void Player::Dead() {
  LeaveBattleAs(ePlayerState::Dead);
  // Counted before the lookup, so the first death already finds a row for 1.
  AddWrapping(deathCount, 1);
  const auto temple = war.TeamOf(team).respawnPenaltyCut;
  const auto penalty = RespawnPenalty();
  const float seconds = (temple ? temple->bonus() : 1) * static_cast<float>(penalty ? penalty->time() : 0);
  // Whole seconds, rounded up, then frames: 10 seconds with a bonus of 0.75 give 8 seconds, or 400
  // frames.
  deathPenaltySec = engine::TruncateTo<int>(double{std::ceil(seconds)} * kFrameRate);
}

void Player::Respawn() {
  // HP and the exit penalty stay as they are.
  ReturnToRespawnPoint();
  deathPenaltySec = 0;
  state = ePlayerState::Field;
}

void Player::ReturnToSanctuary() {
  // Replaces the spawn cell for good, so later respawns lead there too.
  spawnCellId = war.SanctuaryCell(team);
  ReturnToRespawnPoint();
}

void Player::ReturnToRespawnPoint() {
  PlaceAt(GetPosFromCellId(spawnCellId));
  battleId = kNoneBattleId;
}

void Player::AddContribution(int point) {
  AddWrapping(contributionPoint, point);
  lastContribution = GvgDateTime::ToUnixTime(war.Now());
}

// Leaves targetPos alone, so the player walks on until ForcedStop or MoveToCell sets a nearer
// target.
void Player::ReleaseStick() {
  isVirtualStick = false;
  virtualStickAngle = kVirtualStickOff;
}

void Player::MoveToCell() { targetPos = GetPosFromCellId(GetCellIdFromPos(nowPos)); }

void Player::ResetBuffCount() {
  buffDebuff = {};
  // viewLength is a diameter in cells: 7 plus a buff of 2 gives a radius of 45 units.
  viewRadius = Wrapped((int64_t{viewLength} + war.TeamOf(team).GetViewLengthBuff()) * kCellSize / 2);
}

void Player::Search(std::span<Part<Player>> players) const {
  if (!HasVisibilitySkill(skillType)) return;
  for (auto& other : players) {
    // The distance is truncated and the limit inclusive, so 45.9 units are still within a radius
    // of 45.
    if (!other || other->playerNo == playerNo || PosUtil::Distance(nowPos, other->nowPos) > viewRadius) continue;
    other->buffDebuff.Apply(skillType, other->team == team, skillValue);
  }
}

void Player::Move() {
  // Close enough counts as arrived. The callback runs on the first such frame only, and the early
  // return keeps a standing player from using up the dash gauge.
  if (PosUtil::Compare(nowPos, targetPos)) {
    nowPos = targetPos;
    if (!isStopped && stoppedAction) stoppedAction();
    isStopped = true;
    return;
  }

  speed = GetCurrentSpeed();
  if (virtualStickAngle >= 0 && virtualStickAngle < PosUtil::kVirtualStickDivideNum) {
    // Renewed in each moving frame, so the target stays far ahead while the stick is held.
    targetPos = nowPos + PosUtil::VirtualStickMoveStep(virtualStickAngle);
  }
  const Walls walls{war.map, team, war.SanctuaryZone(Opponent(team))};
  nowPos = walls.CheckWall(nowPos, PosUtil::MovedPos(nowPos, targetPos, speed));
  isStopped = false;
}

float Player::GetCurrentSpeed() {
  // The team's bonus is added after the auras, so they don't scale it, but a dash does. A base of
  // 100 with rates 0.8 and 1.5 and a bonus of 10 gives 130 a second, or 2.6 a frame.
  float perSecond = buffDebuff.speedDownRate * static_cast<float>(distancePerSec) * buffDebuff.speedUpRate +
                    static_cast<float>(war.TeamOf(team).GetMoveSpeedBuff());
  if (isDash) {
    perSecond *= kDashSpeedRate;
    dashGauge = std::max(0.f, dashGauge - kDashConsumption / kFrameRate);
    if (dashGauge == 0 && dashEndAction) dashEndAction(true);
  }
  return perSecond / kFrameRate;
}

void Player::DashGaugeRecover() {
  if (!isDash && dashGauge < kDashGaugeMax) dashGauge = std::min(dashGauge + kDashRecover / kFrameRate, kDashGaugeMax);
}

void Player::HpRecover() {
  if (!MayRecover() || deck.IsAllHpFull()) return;
  // A rate of 2 halves the wait. The counter starts at 0, so the first frame that needs recovery
  // triggers it, and it pauses while recovery isn't possible.
  hpRecoverCounter -= buffDebuff.hpHealQuickRate;
  if (hpRecoverCounter <= 0) hpRecoverCounter = static_cast<float>(deck.RecoverHp(war.TeamOf(team).recoverer));
}

void Player::MpRecover() {
  if (!MayRecover() || deck.IsAllMpFull()) return;
  mpRecoverCounter -= buffDebuff.mpHealQuickRate;
  if (mpRecoverCounter <= 0) mpRecoverCounter = static_cast<float>(deck.RecoverMp(war.TeamOf(team).recoverer));
}

// The exit penalty runs before the death penalty. Either of them ends a stun.
void Player::PenaltyCountdown() {
  if (stunPenaltySec > 0) --stunPenaltySec;
  // The death penalty waits for the exit penalty: with 2 and 3 frames left, both are over after
  // five calls.
  int& running = exitPenaltySec > 0 ? exitPenaltySec : deathPenaltySec;
  if (running <= 0) return;
  --running;
  stunPenaltySec = 0;
}

}  // namespace gvg
