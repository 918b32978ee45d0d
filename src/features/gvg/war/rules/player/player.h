// One participant of a war. The war steps it 50 times a second.

#pragma once

#include <functional>
#include <span>

#include "features/gvg/war/rules/constants.h"
#include "features/gvg/war/rules/map/pos.h"
#include "features/gvg/war/rules/part.h"
#include "features/gvg/war/rules/player/job_skill.h"
#include "features/gvg/war/rules/player/player_deck.h"
#include "master/master_data.h"

namespace pmaster {
class GvgRespawnPenalty;
}

namespace gvg {

class Player;
class War;
using PlayerPtr = engine::CheckedShared<Player>;
using ConstPlayerPtr = engine::CheckedShared<const Player>;

class Player {
 public:
  // Must not be used after its war is destroyed.
  Player(int number, int spawnCellId, const PlayerSpec& spec, eTeam team, bool isMaster, War& war);

  // Takes over a newer description of the same player.
  void Update(const PlayerSpec& spec);

  // Of the current character.
  int Hp() const { return deck.Current().hp.current; }
  int Mp() const { return deck.Current().mp.current; }
  int MaxHp() const { return deck.Current().hp.max; }
  int MaxMp() const { return deck.Current().mp.max; }
  bool IsDead() const { return deck.IsAllDead(); }
  int CurrentViewLength() const { return viewRadius; }  // in position units

  // ---- battles and death
  void InBattle(int id);
  void ExitBattle();
  void WinBattle() { LeaveBattleAs(ePlayerState::Field); }
  void Leave() { LeaveBattleAs(ePlayerState::Leave); }
  // Each death costs a longer penalty.
  void Dead();
  void Respawn();
  // What the next return costs, in time or at once: the row with the largest count that has been reached, or none.
  master::RowPtr<pmaster::GvgRespawnPenalty> RespawnPenalty() const;
  // These two keep the state and the penalties.
  void ReturnToSanctuary();
  void ReturnToRespawnPoint();
  void HpMpToFull() { deck.FullRecoveryAll(); }
  void AddContribution(int point);

  // ---- moving
  void HoldStick() { isVirtualStick = true; }
  void ReleaseStick();
  void ForcedStop() { PlaceAt(nowPos); }
  void MoveToCell();
  void ChangeSpeed(int amount) { AddWrapping(distancePerSec, amount); }

  // ---- the step, in the war's order
  void ResetBuffCount();
  // Casts its aura, also while dead or in a battle.
  void Search(std::span<Part<Player>> players) const;
  void Move();
  void HpRecover();
  void MpRecover();
  void DashGaugeRecover();
  void PenaltyCountdown();

  const uint64_t playerId;
  const int playerNo;
  const eTeam team;
  const bool isMaster;
  std::string name;
  eJob job{};
  int gender = 0;
  int distancePerSec = 0;
  int viewLength = 0;  // cells
  eJobSkillType skillType{};
  float skillValue = 0;
  PlayerDeck deck;
  BuffDebuff buffDebuff;

  ePlayerState state = ePlayerState::Field;
  int battleId = kNoneBattleId;
  int spawnCellId;
  bool isPrepared = false;
  bool waitingPvP = false;
  int deathCount = 0;
  // In frames, despite their names.
  int deathPenaltySec = 0, exitPenaltySec = 0, stunPenaltySec = 0;
  int contributionPoint = 0;
  int64_t lastContribution;  // Unix seconds

  Pos startPos, targetPos, nowPos;
  int virtualStickAngle = kVirtualStickOff;  // 0 to 15; anything else is off
  int virtualStickBeforeAngle = kVirtualStickOff;
  bool isVirtualStick = false;  // only the own client knows
  bool isStopped = true;
  bool isDash = false;  // only the owner of the model switches it off
  float dashGauge = kDashGaugeMax;
  float speed = 0;  // of the last step, in units a frame

  // Listeners, which are no part of the model. It outlives the field's views: each clears its own when it is destroyed.
  mutable std::function<void()> warSetPosAction, stoppedAction, changeJob;
  mutable std::function<void(bool)> dashEndAction;  // on every moving frame with an empty gauge

 private:
  void Describe(const PlayerSpec& spec);
  void LeaveBattleAs(ePlayerState next);
  void PlaceAt(Pos pos) { startPos = targetPos = nowPos = pos; }
  bool MayRecover() const { return state == ePlayerState::Field && !buffDebuff.recoverCancel; }
  // Uses up dash gauge.
  float GetCurrentSpeed();

  War& war;
  int viewRadius = 0;
  float hpRecoverCounter = 0, mpRecoverCounter = 0;  // frames until the next tick
};

}  // namespace gvg
