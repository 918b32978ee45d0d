/*
 * Turns the server's frames into changes of the war model. ApplyFrame looks up the command in a
 * table, and ReadAndApply decodes the payload and hands it to the Apply overload for its type;
 * commands outside the table change nothing. Decoding finishes before any change, so a payload
 * that can't be read leaves the model as it was. The end of a battle has two stages: SettleBattle
 * writes the last lives, the fate of the target and the scores, and War::BattleEnd follows
 * separately.
 */
#include "features/gvg/war/rules/protocol/frame_effects.h"

#include <algorithm>
#include <map>

#include "master/master_util.h"
#include "pmaster/gvg_building.pb.h"

namespace gvg {
namespace {

namespace frames = from_server;

void SetScores(War& war, BattleScores scores) {
  war.TeamOf(eTeam::Red).battleScore = scores.red;
  war.TeamOf(eTeam::Blue).battleScore = scores.blue;
}

// A record without a beast or facility item means 0 HP, because the writer leaves out zeros, so
// the value is stored even when it is 0.
void UpdateLives(War& war, const BattleInfoRecord& info) {
  const auto& battle = war.GetBattle(info.battleId);
  if (battle->beast) battle->beast->hp = info.monsterHp;
  if (battle->facility) battle->facility->hp = info.facilityHp;
  for (const auto& item : info.players) {
    Player& player = *war.GetPlayer(item.playerNo);
    for (int i = 0; i < PlayerDeck::kLength; ++i) player.deck.UpdateHpMp(i, item.lives[i]);
    player.stunPenaltySec = item.stunPenalty;
  }
}

BattleOutcome SettleTarget(War& war, const Battle& battle, eTeam winner) {
  const bool attackerWon = winner == battle.battleMasterTeam;
  if (battle.beast && attackerWon) {
    war.KilledBeast(battle.beast->beastId, winner);
    return {eMapObjResult::KilledMonster};
  }
  // Another battle may have destroyed the facility meanwhile.
  if (!battle.facility || !war.facilities.contains(battle.facility->facilityId)) return {};

  // Read before BeatFacility, which may change the holder that the outcome has to report.
  const eTeam holder = battle.facility->occupiedTeam;
  // If the attackers lose, only a facility without a holder can still be beaten: when Red attacks
  // it and Blue wins the battle, BeatFacility gets Blue as the winner. A facility that has a
  // holder stays as it is, and so does a free one if nobody won.
  if (!attackerWon && (holder != eTeam::None || winner == eTeam::None)) return {};
  return {war.BeatFacility(battle.facility->facilityId, winner), holder};
}

using FrameEffect = void (*)(War&, std::string_view payload, int ownPlayerNo);

template <class Frame>
void ReadAndApply(War& war, std::string_view payload, int ownPlayerNo) {
  const auto frame = FromBytes<Frame>(payload);
  // Only overloads that depend on the client's own player take the third argument; the others are
  // called without it.
  if constexpr (requires { Apply(war, frame, ownPlayerNo); }) {
    Apply(war, frame, ownPlayerNo);
  } else {
    Apply(war, frame);
  }
}

template <class... Frames>
std::map<eCom, FrameEffect> EffectsOf() {
  return {{Frames::kId, ReadAndApply<Frames>}...};
}

}  // namespace

void ApplyFrame(War& war, std::string_view frame, int ownPlayerNo) {
  using namespace from_server;
  // Built at the first call. A new frame type needs an entry here besides its Apply overload, or
  // its frames are ignored without an error.
  static const auto effects =
      EffectsOf<RoomJoin, WarStart, WarEnd, SyncMaterial, CmdDisconnected, Respawn, FieldTap, VirtualStick, Dash,
                MapPin, PlayerBattleStart, FacilityBattleStart, BeastBattleStart, BattleJoin, BattleCheer, BattleFailed,
                BattleExit, BattleInfo, BattleInfoEnd, BattleLeave, Construction, Dismantle, ArtilleryShoot,
                PopMonster>();
  const auto effect = effects.find(CommandOf(frame));
  // The command takes one byte, and CommandOf has already thrown for an empty frame, so the
  // payload starts at 1.
  if (effect != effects.end()) effect->second(war, frame.substr(1), ownPlayerNo);
}

bool IsIgnoredInRoom(eCom command) {
  constexpr eCom kIgnored[] = {eCom::Respawn,    eCom::BattleLeave, eCom::Construction, eCom::Dismantle,
                               eCom::PopMonster, eCom::PushMessage, eCom::SyncMaterial};
  return std::ranges::count(kIgnored, command) > 0;
}

void Apply(War& war, const frames::RoomJoin& frame) {
  if (!war.GetPlayer(frame.playerNo)) {
    war.AddNewPlayer(frame.playerNo, frame.spec, frame.team, frame.isMaster);
    return;
  }
  Player& player = *war.UpdatePlayer(frame.playerNo, frame.spec);
  player.nowPos = frame.pos;
  player.isMaster = frame.isMaster;
}

void Apply(War& war, const frames::WarStart& frame) {
  war.WarStart();
  war.SetTimer(frame.time);
}

void Apply(War& war, const frames::WarEnd&) { war.state = eWarState::WarIsOver; }

void Apply(War& war, const frames::SyncMaterial& frame) {
  war.TeamOf(eTeam::Red).holdingMaterials = frame.red;
  war.TeamOf(eTeam::Blue).holdingMaterials = frame.blue;
}

void Apply(War& war, const frames::CmdDisconnected& frame) {
  // A player who disconnects before `RoomJoin` isn't in the model.
  if (const auto player = war.GetPlayer(frame.playerNo)) player->ReturnToSanctuary();
}

void Apply(War& war, const frames::Respawn& frame) {
  Player& player = *war.GetPlayer(frame.playerNo);
  player.spawnCellId = frame.cellId;
  if (frame.type == eRespawnType::Penalty) {
    // Holds frames in spite of its name, because the constant is multiplied by kFrameRate.
    player.exitPenaltySec = master::MasterUtil::GetConstantValue<int32_t>("gvg_transition_penalty") * kFrameRate;
    return player.ReturnToSanctuary();
  }
  if (frame.type == eRespawnType::Orb || frame.type == eRespawnType::Ticket || frame.type == eRespawnType::Revive) {
    player.HpMpToFull();
  }
  player.Respawn();
}

void Apply(War& war, const frames::FieldTap& frame) {
  if (war.GetPlayer(frame.playerNo)) war.SetPos(frame.playerNo, frame.end);
}

void Apply(War& war, const frames::VirtualStick& frame, int ownPlayerNo) {
  for (const auto& entry : frame.entries) {
    Player& player = *war.GetPlayer(entry.playerNo);
    const bool isForced = entry.sync == ePosSync::ForceSync;
    // The own player has already moved, so the server's echo is ignored.
    const bool isEcho = entry.sync == ePosSync::Sync || (!isForced && !player.isVirtualStick);
    if (entry.playerNo == ownPlayerNo && isEcho) continue;

    player.virtualStickAngle = entry.angle;
    const bool stoppedFarOff =
        entry.angle == kVirtualStickOff && PosUtil::Distance(player.nowPos, entry.target) >= kApprovalDistance;
    // Sets the position at once for a forced sync or for a stop that is kApprovalDistance or more
    // away. Otherwise nowPos keeps its value here, and only the target goes to SetPos.
    if (isForced || stoppedFarOff) player.nowPos = entry.target;
    war.SetPos(entry.playerNo, entry.target);
  }
}

void Apply(War& war, const frames::Dash& frame) {
  Player& player = *war.GetPlayer(frame.playerNo);
  player.isDash = frame.enable;
  player.dashGauge = frame.gauge;
}

// The frame doesn't contain the side, because the server sends it only to the pin's own side.
void Apply(War& war, const frames::MapPin& frame, int ownPlayerNo) {
  engine::At(war.TeamOf(war.GetPlayer(ownPlayerNo)->team).mapPinPos, frame.pin.pinNumber) = frame.pin;
}

void Apply(War& war, const frames::PlayerBattleStart& frame) {
  war.AddPlayerBattle(frame.battleId, frame.room.text, frame.leader.playerNo, frame.leader.target, frame.enemy.playerNo,
                      frame.enemy.target);
}

void Apply(War& war, const frames::FacilityBattleStart& frame) {
  Facility& facility = *war.GetFacility(frame.facilityId);
  // The first raid id stays; later battles for the facility don't replace it.
  if (!facility.raidId) facility.raidId = frame.raidId;
  war.AddFacilityBattle(frame.battleId, frame.room.text, frame.facilityId, frame.playerNo);
  // Comes after AddFacilityBattle, so the frame's HP stands whatever that call does to it.
  facility.hp = frame.facilityHp;
}

void Apply(War& war, const frames::BeastBattleStart& frame) {
  war.AddBeastBattle(frame.battleId, frame.room.text, frame.beastId, frame.playerNo);
}

void Apply(War& war, const frames::BattleJoin& frame) {
  if (frame.ok) war.JoinToBattle(frame.value, frame.playerNo);
}

void Apply(War& war, const frames::BattleCheer& frame) { war.BattleCheer(frame.battleId, frame.team); }

void Apply(War& war, const frames::BattleFailed& frame) {
  // Without a player number the battle failed for everybody, so all leave before it ends. With
  // one, only that player leaves, and a battle that is already gone is tolerated.
  if (!frame.playerNo) {
    for (auto& player : war.GetBattle(frame.battleId)->inPlayers) player->ExitBattle();
    return war.BattleEnd(frame.battleId);
  }
  Player& player = *war.GetPlayer(*frame.playerNo);
  if (const auto battle = war.FindBattle(frame.battleId)) battle->Leave(player);
  player.ExitBattle();
}

void Apply(War& war, const frames::BattleExit& frame) { war.GetPlayer(frame.playerNo)->ExitBattle(); }

void Apply(War& war, const frames::BattleInfo& frame) { UpdateLives(war, frame); }

// The order matters: IsDead has to see the final lives, and the frame's scores come last so that
// they stand whatever settling the target does to them.
BattleOutcome SettleBattle(War& war, const frames::BattleInfoEnd& frame) {
  UpdateLives(war, frame);
  const BattlePtr battle = war.GetBattle(frame.battleId);
  const auto outcome = SettleTarget(war, *battle, frame.winner);
  for (auto& player : battle->inPlayers) {
    if (player->IsDead()) player->Dead();
  }
  SetScores(war, frame.scores);
  return outcome;
}

void Apply(War& war, const frames::BattleInfoEnd& frame) {
  SettleBattle(war, frame);
  // Comes last, because SettleBattle still looks the battle up by its id.
  war.BattleEnd(frame.battleId);
}

void Apply(War& war, const frames::BattleLeave& frame) { war.BattleLeave(frame.battleId, frame.playerNo, frame.rates); }

void Apply(War& war, const frames::Construction& frame) {
  // A refused frame ends after its value, so the scores would still be 0 here and would overwrite
  // the real ones.
  if (!frame.ok) return;
  SetScores(war, frame.scores);
  war.AddFacility({.facilityId = frame.value,
                   .cellId = frame.cellId,
                   .type = frame.type,
                   .team = frame.team,
                   .rotate = frame.rotate});
}

void Apply(War& war, const frames::Dismantle& frame) {
  SetScores(war, frame.scores);
  war.Dismantle(frame.facilityId);
}

void Apply(War& war, const frames::ArtilleryShoot& frame) {
  const auto found = war.facilities.find(frame.facilityId);
  if (found == war.facilities.end() || found->second->mapObjType != eMapObjType::Artillery) return;
  Facility& artillery = *found->second;
  const int64_t interval = int64_t{war.GetArtillery(artillery.occupiedTeam)->interval_time()} * kFrameRate;
  // Converts the remaining frames into elapsed ones: with an interval of 600 and 150 remaining,
  // 450 have passed. Below 1, the count starts again at 0.
  artillery.autoShootingCounter = frame.remainCounter < 1 ? 0 : Wrapped(interval - frame.remainCounter);
}

void Apply(War& war, const frames::PopMonster& frame) {
  for (const auto& beast : frame.beasts) war.AddBeast(beast.beastId, beast.cellId, beast.hp, beast.type);
}

}  // namespace gvg
