// One participant of a war. The war updates each player 50 times a second.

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
  // Don't use it after its war is destroyed.
  Player(int number, int spawnCellId, const PlayerSpec& spec, eTeam team, bool isMaster, War& war);

  // Applies a newer description of the same player.
  void Update(const PlayerSpec& spec);
  PlayerSpec Spec() const;

  // HP of the current character.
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
  // Each death increases the next penalty.
  void Dead();
  void Respawn();
  // The price of the next return, in time or orbs: the row with the highest death count that the player has reached, or
  // none.
  master::RowPtr<pmaster::GvgRespawnPenalty> RespawnPenalty() const;
  // ReturnToSanctuary and ReturnToRespawnPoint keep the state and the penalties.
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
  // Applies the player's aura to others, also while dead or in a battle.
  void Search(std::span<Part<Player>> players) const;
  void Move();
  void HpRecover();
  void MpRecover();
  void DashGaugeRecover();
  void PenaltyCountdown();

  const uint64_t playerId;
  const int playerNo;
  const eTeam team;
  bool isMaster;  // may surrender for their side
  std::string name;
  eJob job{};
  int gender = 0;
  int distancePerSec = 0;
  int viewLength = 0;  // in cells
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
  // Counted in frames, despite their names.
  int deathPenaltySec = 0, exitPenaltySec = 0, stunPenaltySec = 0;
  int contributionPoint = 0;
  int64_t lastContribution;  // Unix seconds

  Pos startPos, targetPos, nowPos;
  int virtualStickAngle = kVirtualStickOff;  // 0 to 15; any other value means that the stick isn't held
  int virtualStickBeforeAngle = kVirtualStickOff;
  bool isVirtualStick = false;  // set only for the client's own player
  bool isStopped = true;
  bool isDash = false;  // only the code that owns the model resets it
  float dashGauge = kDashGaugeMax;
  float speed = 0;  // the speed of the last step, in units per frame

  // Callbacks for views, which aren't part of the model's state. The model outlives the views, so each view clears its
  // callbacks when it is destroyed.
  mutable std::function<void()> warSetPosAction, stoppedAction, changeJob;
  mutable std::function<void(bool)> dashEndAction;  // called on every frame of a dash with an empty gauge

 private:
  void Describe(const PlayerSpec& spec);
  void LeaveBattleAs(ePlayerState next);
  void PlaceAt(Pos pos) { startPos = targetPos = nowPos = pos; }
  bool MayRecover() const { return state == ePlayerState::Field && !buffDebuff.recoverCancel; }
  // Consumes the dash gauge.
  float GetCurrentSpeed();

  War& war;
  int viewRadius = 0;
  float hpRecoverCounter = 0, mpRecoverCounter = 0;  // frames until the next recovery
};

}  // namespace gvg
