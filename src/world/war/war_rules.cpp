#include "world/war/war_rules.h"

#include <algorithm>
#include <cmath>

#include "engine/text/format.h"
#include "engine/values/guid.h"
#include "features/gvg/field/rules/a_star_pathfinding.h"
#include "features/gvg/war/rules/map/map_reader.h"
#include "features/gvg/war/rules/required.h"
#include "features/gvg/war/rules/war_texts.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "world/war/sample_map.h"

namespace world {
namespace {

namespace in = gvg::to_server;
namespace out = gvg::from_server;
using gvg::eMapObjType;
using gvg::ePlayerState;
using gvg::eTeam;

eTeam TeamOfSlot(size_t slot) { return slot % 2 == 0 ? eTeam::Red : eTeam::Blue; }

gvg::GuildInfo SampleGuild(eTeam team) {
  const bool isRed = team == eTeam::Red;
  gvg::GuildInfo guild{.guildId = static_cast<uint64_t>(team),
                       .team = team,
                       .name = isRed ? "Lamplighters" : "Ashen Company",
                       .level = 1,
                       .symbol = isRed ? gvg::GuildSymbol{3, 2, 0xb8403cff} : gvg::GuildSymbol{7, 1, 0x3c62b8ff}};
  for (uint32_t type = 1; type <= proto::GuildFacilityType::GuildHall; ++type) guild.facilityLvs[type] = 1;
  return guild;
}

// Missing facilities count as level 1.
gvg::GuildInfo GuildOf(eTeam team, const WarTerms& terms) {
  gvg::GuildInfo guild = SampleGuild(team);
  if (terms.guilds.empty()) return guild;
  const size_t side = team == eTeam::Red ? 0 : 1;
  for (const auto& [type, level] : terms.castles.at(side)) guild.facilityLvs[type] = std::max(1u, level);
  const auto& known = terms.guilds.at(side);
  guild.guildId = known.guild_id();
  guild.name = known.name();
  guild.level = known.lv();
  guild.symbol = {static_cast<int32_t>(known.symbol()), static_cast<int32_t>(known.symbol_frame()),
                  known.symbol_frame_color()};
  return guild;
}

std::string NewSecret() {
  std::string digits = engine::Guid::New().ToString();
  std::erase(digits, '-');
  return digits.substr(16);
}

bool IsFree(const gvg::Player& player) { return player.state == ePlayerState::Field && player.exitPenaltySec == 0; }

// Adds the characters that a returning player has taken out of their deck. A new character starts with full health, so
// a player could heal one by coming back first without it, and then with it.
void KeepCharacters(gvg::PlayerSpec& spec, const gvg::PlayerDeck& deck) {
  for (const auto& former : deck.GetMaxParameters()) {
    if (former.life.hp > 0 && std::ranges::count(spec.parameters, former.index, &gvg::PlayerParameter::index) == 0)
      spec.parameters.push_back(former);
  }
}

}  // namespace

WarRules::WarRules(uint32_t battleFieldId, const WarTerms& terms, gvg::War::Clock clock, Send send)
    : practiceId(terms.practiceId),
      war(std::move(clock)),
      send(std::move(send)),
      secret(NewSecret()),
      isBetweenGuilds(!terms.guilds.empty()) {
  const auto field = master::Find<pmaster::GvgBattleField>(battleFieldId);
  const auto schedule = master::Find<pmaster::Gvg>(field->gvg_id());
  war.gvgId = field->gvg_id();
  war.gvgBattleFieldId = battleFieldId;
  war.gvgBattleFieldContentsId = field->battle_field_contents_id();
  war.gvgType = static_cast<gvg::eGvgType>(schedule->type());
  war.gvgTimeLimitSec = terms.seconds;
  war.warStartTime = war.Now().AddSeconds(terms.secondsToStart);
  war.Clear();
  war.SetMasterTables();

  const auto& contents = *war.gvgBattleFieldContents;
  const uint32_t most = contents.max_admission_member_num();
  war.Initialize(static_cast<int>(2 * (terms.playersOnSide == 0 ? most : std::min(most, terms.playersOnSide))));
  for (const eTeam team : {eTeam::Red, eTeam::Blue}) war.SetTeam(team, GuildOf(team, terms));
  gvg::MapReader::Maps()[contents.map_id()] = SampleWarMap();
  war.PreparedMap(contents.map_id(), [this](gvg::FacilitySetup setup) {
    setup.facilityId = ++lastId;
    war.AddFacility(setup);
  });
}

bool WarRules::IsStillOf(const Player& player) const {
  return records.guildOf(player.playerId) == war.TeamOf(player.team).guildInfo.guildId;
}

std::optional<int> WarRules::SlotFor(uint64_t playerId) const {
  const auto known =
      std::ranges::find_if(war.players, [=](const auto& player) { return player && player->playerId == playerId; });
  if (known != war.players.end()) {
    const auto slot = static_cast<int>(known - war.players.begin());
    return !isBetweenGuilds || slot < botCount || IsStillOf(**known) ? std::optional(slot) : std::nullopt;
  }

  const auto isOf = [&, guild = records.guildOf(playerId)](eTeam team) {
    return war.TeamOf(team).guildInfo.guildId == guild;
  };
  const bool isOfNeither = !isOf(eTeam::Red) && !isOf(eTeam::Blue);
  for (size_t slot = 0; slot < war.players.size(); ++slot) {
    const bool isForAll = !isBetweenGuilds || std::cmp_less(slot, botCount);
    if (!war.players[slot] && (isOf(TeamOfSlot(slot)) || (isOfNeither && isForAll))) return static_cast<int>(slot);
  }
  return std::nullopt;
}

// Slots fill from the front, so the sides alternate. In a war without guilds the first player of each side is its
// master.
void WarRules::Join(gvg::PlayerSpec spec) {
  const int slot = SlotFor(spec.playerId).value();
  spec.ApplyJob(gvg::GvgJobSkill::GetJob(spec.job));
  const bool isMaster =
      isBetweenGuilds ? records.maySurrender(spec.playerId, practiceId != 0) : slot >= botCount && slot < botCount + 2;
  const eTeam team = TeamOfSlot(static_cast<size_t>(slot));
  const auto& known = war.players[slot];
  const bool isNew = !known;
  if (known) KeepCharacters(spec, known->deck);
  Broadcast(out::RoomJoin{slot, isMaster, team, spec,
                          known ? known->nowPos : gvg::GetPosFromCellId(war.SanctuaryCell(team))});
  if (isNew) StepAside(*war.GetPlayer(slot));
}

bool WarRules::MaySurrender(const Player& player) const {
  return isBetweenGuilds ? IsStillOf(player) && records.maySurrender(player.playerId, practiceId != 0)
                         : player.isMaster;
}

// A guild may get another leader or deputy during the war. The clients learn of it as if the player joined again.
void WarRules::RenewMasters() {
  for (const auto& player : war.players) {
    if (!player || player->playerNo < botCount || player->isMaster == MaySurrender(*player)) continue;
    Broadcast(out::RoomJoin{player->playerNo, !player->isMaster, player->team, player->Spec(), player->nowPos});
  }
}

void WarRules::StepAside(const Player& player) {
  constexpr double kGoldenAngle = 2.4;  // spreads any number of players evenly
  constexpr float kSpacing = 12;
  const int place = player.playerNo / 2;  // the sides alternate
  const auto offset =
      gvg::PosUtil::Offset(kGoldenAngle * place, kSpacing * std::sqrt(static_cast<float>(place) + 0.5f));
  Broadcast(out::FieldTap{player.playerNo, player.nowPos, player.nowPos + offset});
}

void WarRules::Disconnect(int playerNo) {
  Player& player = *war.GetPlayer(playerNo);
  LeaveBattle(player);
  // The snapshot contains neither stick nor dash. If they stayed on, a player who returns would walk elsewhere on the
  // server.
  StopStick(player);
  if (player.isDash) Do(player, in::Dash{false});
  Broadcast(out::CmdDisconnected{.playerNo = playerNo});
}

template <class... Commands>
void WarRules::Dispatch(Player& player, std::string_view frame) {
  const auto tryAs = [&]<class Command>() {
    if (gvg::CommandOf(frame) == Command::kId) Do(player, gvg::FromBytes<Command>(frame.substr(1)));
  };
  (tryAs.template operator()<Commands>(), ...);
}

void WarRules::Handle(int playerNo, std::string_view frame) {
  if (war.state == gvg::eWarState::WarIsOver) return;
  // Any command shows that the client is there. Otherwise players could avoid duels by not answering.
  Do(*war.GetPlayer(playerNo), in::HealthOk{});
  Dispatch<in::FieldTap, in::VirtualStick, in::Dash, in::MapPin, in::Respawn, in::Surrender, in::Construction,
           in::Dismantle, in::ArtilleryShoot, in::HealthCheck, in::HealthOk, in::FacilityBattleStart,
           in::BeastBattleStart, in::BattleJoin, in::BattleCheer, in::BattleFailed, in::BattleExit>(
      *war.GetPlayer(playerNo), frame);
}

bool WarRules::CanAct(const Player& player, gvg::Pos at) const {
  return war.state == gvg::eWarState::War && IsFree(player) &&
         gvg::PosUtil::Distance(player.nowPos, at) <= player.CurrentViewLength();
}

bool WarRules::CanAct(const Player& player, const gvg::Battle& battle) const {
  const auto isSeen = [&](const auto& target) {
    return target && CanAct(player, gvg::GetPosFromCellId(target->cellId));
  };
  return CanAct(player, battle.battleFieldPos) || isSeen(battle.facility) || isSeen(battle.beast) ||
         std::ranges::any_of(battle.inPlayers, [&](const auto& fighter) { return CanAct(player, fighter->nowPos); });
}

// ---- moving

void WarRules::Do(Player& player, const in::FieldTap& command) {
  if (IsFree(player) && gvg::IsInField(command.target))
    Broadcast(out::FieldTap{player.playerNo, player.nowPos, command.target});
}

void WarRules::Do(Player& player, const in::VirtualStick& command) {
  const bool isHeld = IsFree(player) && command.angle < gvg::PosUtil::kVirtualStickDivideNum;
  // A released stick leaves the player at the position that the client reports, if it is near ours.
  const bool isNear = gvg::PosUtil::Distance(player.nowPos, command.nowPos) < gvg::kApprovalDistance;
  const gvg::Pos target = isHeld   ? player.nowPos + gvg::PosUtil::VirtualStickMoveStep(command.angle)
                          : isNear ? command.nowPos
                                   : player.nowPos;
  Broadcast(out::VirtualStick{{{player.playerNo, isHeld ? command.angle : gvg::kVirtualStickOff, target}}});
}

void WarRules::StopStick(Player& player) {
  if (player.virtualStickAngle != gvg::kVirtualStickOff)
    Do(player, in::VirtualStick{gvg::kVirtualStickOff, player.nowPos});
}

void WarRules::Do(Player& player, const in::Dash& command) {
  Broadcast(out::Dash{player.playerNo, command.enable && player.dashGauge > 0, player.dashGauge});
}

void WarRules::Do(Player& player, const in::MapPin& command) {
  const out::MapPin pin{command.pin};
  gvg::Apply(war, pin, player.playerNo);
  send(gvg::ToFrame(pin), [&player](const Player& each) { return each.team == player.team; });
}

// A dead player waits for `deathPenaltySec`, or pays to return at once.
void WarRules::Do(Player& player, const in::Respawn& command) {
  using enum gvg::eRespawnType;
  if (player.state != ePlayerState::Dead || player.exitPenaltySec > 0) return;
  out::Respawn respawn{player.playerNo, 0, war.Now(), Revive};
  if (player.deathPenaltySec > 0) {
    const auto price = player.RespawnPenalty();
    const bool isPaid = command.type == Orb || command.type == Ticket;
    if (!isPaid || !price || !records.pay(player.playerId, command.type, *price)) return;
    respawn.type = command.type;
    respawn.consumption = command.type == Orb ? price->require_red_orb() : price->require_ticket();
  }
  const bool isOwn =
      war.facilities.contains(command.facilityId) && war.GetFacility(command.facilityId)->occupiedTeam == player.team;
  war.SetRespawnCellId(player.playerNo, isOwn ? command.facilityId : 0);
  respawn.cellId = player.spawnCellId;
  Broadcast(respawn);
}

void WarRules::Do(Player& player, const in::Surrender&) {
  if (MaySurrender(player)) End(gvg::eWarEndReason::Surrender, gvg::Opponent(player.team));
}

// ---- building

int WarRules::ConstructionFailure(const Player& player, const in::Construction& command) const {
  using Failure = out::Construction::Failure;
  if (!war.TeamOf(player.team).HasEnoughMaterials(command.type)) return Failure::LackMaterial;

  const auto built = std::ranges::count_if(war.facilities, [&](const auto& entry) {
    return entry.second->mapObjType == command.type && entry.second->occupiedTeam == player.team;
  });
  const bool isAtLimit = war.buildingLimit.contains(command.type) && built >= war.buildingLimit.at(command.type);
  const bool isAngle = command.rotate >= 0 && command.rotate < 360;
  if (isAtLimit || !isAngle || !CanAct(player, gvg::GetPosFromCellId(command.cellId))) return Failure::IllegalityArea;

  switch (war.CheckBuildArea(command.cellId, command.type, command.rotate)) {
    case gvg::eBuildReason::CanBuild:
      break;
    case gvg::eBuildReason::SomePlayer:
      return Failure::PersonInArea;
    case gvg::eBuildReason::OtherWall:
      return Failure::CouldNotBuildBarrier;
    default:
      return Failure::IllegalityArea;
  }
  // A wall's ruin would float on the water, and stay a place for walls.
  if (command.type == eMapObjType::Wall && !war.map.IsOnLand(command.cellId, command.rotate))
    return Failure::IllegalityArea;
  // A new wall replaces the facility on its cell, which may only be a broken wall.
  const bool isTaken = std::ranges::any_of(war.facilities, [&](const auto& entry) {
    return entry.second->cellId == command.cellId && entry.second->mapObjType != eMapObjType::BrokenWall;
  });
  return isTaken ? Failure::IllegalityArea : 0;
}

void WarRules::Do(Player& player, const in::Construction& command) {
  if (const int failure = ConstructionFailure(player, command))
    return Tell(player, out::Construction{.value = failure});
  gvg::Team& team = war.TeamOf(player.team);
  team.UseMaterials(command.type);
  team.GainBattleScore_Construction(command.type);
  player.AddContribution(gvg::kContributionConstruction);
  Broadcast(out::Construction{true, ++lastId, command.type, command.cellId, player.team, command.rotate, Scores()});
  SyncMaterials();
}

void WarRules::Do(Player& player, const in::Dismantle& command) {
  const auto& facility = *war.GetFacility(command.id);
  const bool isOwn = gvg::IsConstruction(facility.mapObjType) && facility.occupiedTeam == player.team;
  if (!isOwn || !facility.battleIds.empty() || !CanAct(player, gvg::GetPosFromCellId(facility.cellId))) return;
  war.TeamOf(player.team).GainBattleScore_Dismantle(facility.mapObjType);
  Broadcast(out::Dismantle{command.id, 0, Scores()});
}

void WarRules::Do(Player& player, const in::ArtilleryShoot& command) {
  auto& artillery = *war.GetFacility(command.facilityId);
  const bool isOwn = artillery.occupiedTeam == player.team && CanAct(player, gvg::GetPosFromCellId(artillery.cellId));
  if (!isOwn || !artillery.Search(*war.GetBattle(command.battleId))) return;
  if (!artillery.AutoShooting()) return;
  player.AddContribution(gvg::kContributionArtillery);
  Shoot(artillery, {command.battleId});
}

void WarRules::Shoot(const gvg::Facility& artillery, const std::vector<int>& battleIds) {
  for (const int id : battleIds)
    if (auto* const fight = FindFight(id)) fight->AddSupport(artillery.occupiedTeam, 0);
  Broadcast(out::ArtilleryShoot{artillery.facilityId, battleIds});
}

// ---- battles

gvg::RoomName WarRules::RoomOf(int battleId) const { return {secret + engine::Format("{0:D16}", battleId)}; }

bool WarRules::HasRoom(const std::string& name) const { return name.starts_with(secret); }

template <class Frame>
WarFight& WarRules::StartBattle(const Frame& start) {
  Broadcast(start);
  return fights.try_emplace(start.battleId, *this, war, start.battleId, battleSeconds).first->second;
}

WarFight* WarRules::FindFight(int battleId) {
  const auto found = fights.find(battleId);
  return found == fights.end() || found->second.IsOver() ? nullptr : &found->second;
}

WarFight* WarRules::FindFight(const std::string& room) {
  const auto found =
      std::ranges::find(fights, room, [](const auto& entry) { return entry.second.Battle().multiplayRoomId; });
  return found == fights.end() ? nullptr : FindFight(found->first);
}

void WarRules::HoldBack(int playerNo) {
  constexpr int kSeconds = 30;
  heldBack[playerNo] = war.frame + kSeconds * gvg::kFrameRate;
}

bool WarRules::IsHeldBack(const Player& player) const {
  const auto found = heldBack.find(player.playerNo);
  return found != heldBack.end() && war.frame < found->second;
}

bool WarRules::CanAttack(const Player& player, const Player& enemy) const {
  return !IsHeldBack(player) && enemy.team != player.team && IsFree(enemy) && CanAct(player, enemy.nowPos) &&
         !war.TargetIsInSanctuary(enemy);
}

// A duel begins once the opponent's client has answered, or the attacker would wait for one that hangs.
void WarRules::Do(Player& player, const in::HealthCheck& command) {
  if (IsHeldBack(player)) return Tell(player, out::PushMessage{WarMessage::HasMissedDuel});
  const Player& enemy = *war.GetPlayer(command.id);
  if (!CanAttack(player, enemy)) return;
  if (enemy.playerNo < botCount) return Meet(player.playerNo, enemy.playerNo);
  attacks[enemy.playerNo] = {player.playerNo, war.frame + gvg::kHealthCheckWaitTime};
  Tell(enemy, out::HealthCheck{});
}

void WarRules::Do(Player& player, const in::HealthOk&) {
  const auto attack = attacks.extract(player.playerNo);
  if (attack.empty() || war.frame > attack.mapped().deadline) return;
  const int attackerNo = attack.mapped().attackerNo;
  if (CanAttack(*war.GetPlayer(attackerNo), player)) Meet(attackerNo, player.playerNo);
}

void WarRules::Meet(int attackerNo, int enemyNo) {
  const Player &player = *war.GetPlayer(attackerNo), &enemy = *war.GetPlayer(enemyNo);
  const int id = ++lastId;
  StartBattle(out::PlayerBattleStart{
      id,
      RoomOf(id),
      {player.playerNo, player.playerId, gvg::PosUtil::GetAdjacentPos(player.nowPos, enemy.nowPos)},
      {enemy.playerNo, enemy.playerId, enemy.nowPos}});
}

void WarRules::Do(Player& player, const in::FacilityBattleStart& command) {
  if (IsHeldBack(player)) return Tell(player, out::PushMessage{WarMessage::HasMissedDuel});
  const auto& facility = *war.GetFacility(command.id);
  const bool isTarget = facility.HasHp() && facility.occupiedTeam != player.team;
  const bool isCrowded = std::ssize(facility.battleIds) >= gvg::kMaxFacilityBattle;
  if (!isTarget || isCrowded || !CanAct(player, gvg::GetPosFromCellId(facility.cellId))) return;
  if (facility.IsInvincible())
    return Tell(player, out::PushMessage{proto::GvgGeneralMessage::InvincibleFacilityNotAttack});
  const int id = ++lastId;
  StartBattle(
      out::FacilityBattleStart{id, RoomOf(id), command.id, facility.hp, player.playerNo, static_cast<uint32_t>(id)});
}

void WarRules::Do(Player& player, const in::BeastBattleStart& command) {
  if (IsHeldBack(player)) return Tell(player, out::PushMessage{WarMessage::HasMissedDuel});
  const auto& beast = *gvg::Required(war.beasts, command.id, "beast");
  if (beast.battleId != gvg::kNoneBattleId || !CanAct(player, gvg::GetPosFromCellId(beast.cellId))) return;
  const int id = ++lastId;
  StartBattle(out::BeastBattleStart{id, RoomOf(id), command.id, player.playerNo});
}

// Returns the facility's oldest battle with a free place, or else its oldest, whose error tells the player why they
// can't join.
int WarRules::FindBattleToJoin(const Player& player, int facilityId) const {
  const auto& ids = war.GetFacility(facilityId)->battleIds;
  const auto open = std::ranges::find_if(ids, [&](int id) {
    const auto battle = war.FindBattle(id);
    return battle && battle->CanJoin(player) == gvg::BattleErr::None;
  });
  if (open != ids.end()) return *open;
  return ids.empty() ? gvg::kNoneBattleId : ids.front();
}

void WarRules::Do(Player& player, const in::BattleJoin& command) {
  const int id = command.battleId != -1 ? command.battleId : FindBattleToJoin(player, command.facilityId);
  const auto battle = war.FindBattle(id);
  auto error = gvg::BattleErr::BattleNotFound;
  if (battle) error = CanAct(player, *battle) ? battle->CanJoin(player) : gvg::BattleErr::CantJoin;
  if (error != gvg::BattleErr::None) return Tell(player, out::BattleJoin{.value = static_cast<int32_t>(error)});
  Broadcast(out::BattleJoin{true, id, player.playerNo});
}

void WarRules::Do(Player& player, const in::BattleCheer& command) {
  const auto battle = war.FindBattle(command.id);
  if (!battle || !CanAct(player, *battle)) return;
  if (war.CanCheer(command.id, player.team) != gvg::eCheerResult::CanCheer) return;
  const auto cheering = master::First(war.TeamOf(player.team).gvgCheerings, [&](const auto& row) {
    return row.job_id() == static_cast<uint32_t>(player.job);
  });
  player.AddContribution(gvg::kContributionCheer);
  if (auto* const fight = FindFight(command.id)) fight->AddSupport(player.team, cheering->active_skill_id_1());
  Broadcast(out::BattleCheer{player.playerNo, command.id, player.team, gvg::Wrapped(cheering->active_skill_id_1())});
}

void WarRules::Do(Player& player, const in::BattleFailed&) { LeaveBattle(player); }
void WarRules::Do(Player& player, const in::BattleExit&) { LeaveBattle(player); }

// The battle may be over already. The winners stay in it until their clients show the field again.
void WarRules::LeaveBattle(const Player& player) {
  if (const auto fight = fights.find(player.battleId); fight != fights.end()) fight->second.Leave(player);
  Broadcast(out::BattleExit{player.playerNo});
}

void WarRules::CallOffLateBattles() {
  for (auto& [id, fight] : fights) fight.CancelIfLate();
}

void WarRules::CountVictory(const gvg::Battle& battle, eTeam winner) {
  const auto& row = *war.gvgBattleScore;
  war.TeamOf(winner).battleScore += gvg::Wrapped(battle.facility ? row.score_pvm()
                                                 : battle.beast  ? row.score_pve()
                                                                 : row.score_pvp());
  const auto hero = std::ranges::find(battle.inPlayers, winner, &Player::team);
  const std::string name = hero == battle.inPlayers.end() ? "The enemy" : (*hero)->name;
  const std::string deed = battle.facility ? "won the battle for: " + gvg::FacilityName(battle.facility->mapObjType)
                           : battle.beast  ? "slew a beast"
                                           : "won a fight";
  auto& moment = timelines[static_cast<int32_t>((war.Now() - war.warStartTime).TotalSeconds())];
  moment.scores = Scores();
  moment.timelines.push_back({winner, {name + " " + deed}});
}

void WarRules::Defeat(int playerNo) {
  const auto place = std::ranges::find_if(
      war.facilities, [](const auto& entry) { return IsNeutralFacility(entry.second->mapObjType); });
  const int id = ++lastId;
  StartBattle(
      out::FacilityBattleStart{id, RoomOf(id), place->first, place->second->hp, playerNo, static_cast<uint32_t>(id)})
      .Decide(false);
}

// ---- time

void WarRules::Step() {
  if (war.state == gvg::eWarState::WarIsOver) return;
  if (war.state == gvg::eWarState::WaitingForStart && war.Now() >= war.warStartTime)
    Broadcast(out::WarStart{war.Now()});
  if (war.state == gvg::eWarState::War && war.frame % gvg::kFrameRate == 0) EachSecond(war.frame / gvg::kFrameRate);

  if (war.OnUpdate() != gvg::eWarEndReason::TimeUp) return;
  const auto [red, blue] = Scores();
  End(gvg::eWarEndReason::TimeUp, red == blue ? eTeam::None : red > blue ? eTeam::Red : eTeam::Blue);
}

void WarRules::EachSecond(int second) {
  PopBeasts();
  RenewMasters();
  FireArtilleries();
  EndFortressBoosts();
  FreePlayersFromWater();
  if (second % gvg::kMaterialSyncFrequency == 0) Produce();
  if (second % gvg::kTimeReminderFrequency == 0) Broadcast(out::SyncTime{war.Now()});

  for (auto& [id, fight] : fights)
    if (war.state == gvg::eWarState::War) fight.Step();
}

// A released stick leaves players where their client reports them. In the water they couldn't move.
void WarRules::FreePlayersFromWater() {
  for (const auto& player : war.players) {
    if (!player || player->state != ePlayerState::Field) continue;
    const int cell = gvg::GetCellIdFromPos(player->nowPos);
    if (war.map[cell] != eMapObjType::Block) continue;
    const auto bank = gvg::AStarPathfinding(war, player->team).FindOpenCellNear(gvg::MapUtil::GetIndexFromCellId(cell));
    if (!bank) continue;
    const gvg::Pos place = gvg::GetPosFromCellId(gvg::MapUtil::GetCellIdFromIndex(*bank));
    Broadcast(out::VirtualStick{{{player->playerNo, gvg::kVirtualStickOff, place, gvg::ePosSync::ForceSync}}});
  }
}

// Artillery shoots into the battles in its view in which its side fights.
void WarRules::FireArtilleries() {
  for (auto& [id, facility] : war.facilities) {
    if (!facility->AutoShooting()) continue;
    auto battles = facility->Search();
    std::erase_if(battles, [&, side = facility->occupiedTeam](int battleId) {
      return std::ranges::count(war.GetBattle(battleId)->inPlayers, side, &Player::team) == 0;
    });
    if (!battles.empty()) Shoot(*facility, battles);
  }
}

void WarRules::Produce() {
  for (const auto& [id, facility] : war.facilities) {
    if (!gvg::IsNeutralFacility(facility->mapObjType) || facility->occupiedTeam == eTeam::None) continue;
    gvg::Team& holder = war.TeamOf(facility->occupiedTeam);
    const auto yield = [&, type = facility->mapObjType](eMapObjType producer) {
      return type == producer ? holder.GetBuildingInfo(type).productivity : 0;
    };
    holder.holdingMaterials.Return(
        {yield(eMapObjType::Lumber), yield(eMapObjType::BrokeStone), yield(eMapObjType::Ironworks)});
  }
  SyncMaterials();
}

void WarRules::PopBeasts() {
  out::PopMonster pop;
  for (auto& info : war.beastInfos) {
    if (war.beasts.contains(info.id) || info.remainPop < 1) continue;
    if (--info.remainCoolTime > 0) continue;
    --info.remainPop;
    pop.beasts.push_back({static_cast<gvg::eBeastType>(info.dropItem), info.id, info.cellId, info.hp});
  }
  if (!pop.beasts.empty()) Broadcast(pop);
}

void WarRules::EndFortressBoosts() {
  for (const eTeam side : {eTeam::Red, eTeam::Blue}) {
    gvg::Team& team = war.TeamOf(side);
    if (!team.endedFortressBonus || war.Now() < team.fortressBuffEndTime) continue;
    team.endedFortressBonus = false;  // told once
    send(gvg::ToFrame(out::PushMessage{proto::GvgGeneralMessage::ExpireFortressBoost}),
         [side](const Player& each) { return each.team == side; });
  }
}

void WarRules::End(gvg::eWarEndReason reason, eTeam winner) {
  out::WarEnd end{reason, winner, Scores()};
  for (const auto& player : war.players) {
    if (player)
      end.contributions.push_back(
          {player->team, player->playerNo, player->contributionPoint, player->lastContribution});
  }
  for (const auto& [second, moment] : timelines) end.timelines.push_back({second, moment});
  Broadcast(end);
  onEnd(end);
}

gvg::BattleScores WarRules::Scores() const {
  return {war.TeamOf(eTeam::Red).battleScore, war.TeamOf(eTeam::Blue).battleScore};
}

void WarRules::SyncMaterials() {
  Broadcast(out::SyncMaterial{war.TeamOf(eTeam::Red).holdingMaterials, war.TeamOf(eTeam::Blue).holdingMaterials});
}

}  // namespace world
