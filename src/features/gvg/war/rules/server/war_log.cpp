/*
 * Builds log texts from a war, a battle report or two fog maps without changing them. WarLog joins
 * a header with one section for each kind of content, and each section is a function that takes
 * the war and returns complete lines. Only player slots may be null; the other entries are
 * dereferenced unchecked.
 */
#include "features/gvg/war/rules/server/war_log.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/gvg/war/rules/protocol/server_frames.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {
namespace {

using engine::EnumName;
using engine::Format;

std::string MaterialsLog(const War& war) {
  std::string log = "Materials\n";
  for (const eTeam team : {eTeam::Red, eTeam::Blue}) {
    // TeamOf throws KeyNotFound for a side that isn't set, so both sides must exist before a war
    // can be logged.
    const auto& held = war.TeamOf(team).holdingMaterials;
    log += Format("[{0}] 木 : {1} / 石 : {2} / 鉄 : {3} / A : {4} / B : {5} / C : {6}\n", EnumName(team), held.lumber,
                  held.stone, held.iron, held.materialA, held.materialB, held.materialC);
  }
  return log;
}

std::string PlayersLog(const War& war) {
  const auto count = [&](eTeam team) {
    return std::ranges::count_if(war.players, [=](const auto& player) { return player && player->team == team; });
  };
  // "All" is the number of slots, free ones included, while the other two count players. Ten slots
  // with three red and two blue players give 10, 3 and 2.
  auto log = Format("Players - All : {0} / Red : {1} / Blue : {2}\n", war.players.size(), count(eTeam::Red),
                    count(eTeam::Blue));
  for (const auto& player : war.players) {
    if (!player) continue;
    log += Format("No.{0} / {1} / {2} / NowPos {3} / Hp:Mp {4}:{5} / Battle:[{6}]\n", player->playerNo,
                  EnumName(player->state), EnumName(player->team), player->nowPos, player->Hp(), player->Mp(),
                  player->battleId);
  }
  return log;
}

std::string FacilitiesLog(const War& war) {
  auto log = Format("Facilities - {0}\n", war.facilities.size());
  // The map iterates by ascending id, so the lines of two logs can be compared.
  for (const auto& [id, facility] : war.facilities) {
    log += Format(" - {0} ({1})  cellId={2} / team={3} / Hp={4}/{5}\n", id, EnumName(facility->mapObjType),
                  facility->cellId, EnumName(facility->occupiedTeam), facility->hp, facility->maxHp);
  }
  return log;
}

std::string BeastsLog(const War& war) {
  auto log = Format("Beasts - {0}\n", war.beasts.size());
  for (const auto& [id, beast] : war.beasts) {
    log += Format(" - {0} ({1})  cellId={2} / Hp={3}\n", id, EnumName(beast->type), beast->cellId, beast->hp);
  }
  return log;
}

std::string BattlesLog(const War& war) {
  auto log = Format("Battles - {0}\n", war.battles.size());
  for (const auto& [id, battle] : war.battles) {
    log += Format(" - [{0}] Pos={1} InPlayer:{2} / type={3}\n", id, battle->battleFieldPos, battle->inPlayers.size(),
                  EnumName(battle->battleType));
    // The players of a battle are indented below it, and a battle without players has just its own
    // line.
    for (const auto& player : battle->inPlayers)
      log += Format("  - [{0}] {1}\n", player->playerNo, EnumName(player->team));
  }
  return log;
}

// Draws one character per cell: a dot for values below 1, otherwise `seen`. The span needs a value
// for each of the kCellCount cells.
std::string FogRows(std::span<const int> fog, char seen) {
  std::string rows;
  for (int cell = 0; cell < kCellCount; ++cell) {
    rows += engine::At(fog, cell) < 1 ? '.' : seen;
    // The last column ends the row. In a field 300 cells wide, cell 299 is followed by a line
    // break and cell 300 begins the second row.
    if (cell % kFieldSize == kFieldSize - 1) rows += '\n';
  }
  return rows;
}

}  // namespace

std::string WarLog(const War& war) {
  auto log = Format("Frame : {0}\nState : {1}\n", war.frame, EnumName(war.state));
  // The sections share one signature, which lets them stand in one list; a new section needs only
  // an entry here. The list's order is the order in the log.
  for (const auto section : {MaterialsLog, PlayersLog, FacilitiesLog, BeastsLog, BattlesLog}) {
    log += "-------------------------------------\n" + section(war);
  }
  return log;
}

std::string BattleLog(const BattleInfoRecord& report) {
  auto log =
      Format("battleId={0}\nfacilityHp={1}\nwinner={2}\n", report.battleId, report.facilityHp, EnumName(report.winner));
  for (const auto& player : report.players) {
    log += Format("PlayerNo={0}, StanP={1}", player.playerNo, player.stunPenalty);
    // The lives follow on the player's line without a separator, as in "PlayerNo=3,
    // StanP=0[0]HP=100, MP=50[1]HP=80, MP=20". The number in brackets is the index in the list.
    for (size_t i = 0; i < player.lives.size(); ++i)
      log += Format("[{0}]HP={1}, MP={2}", i, player.lives[i].hp, player.lives[i].mp);
    log += '\n';
  }
  return log;
}

// Each side has its own sign for visible cells, so the two maps can be told apart even without
// their titles.
std::string PrintFogMap(std::span<const int> red, std::span<const int> blue) {
  return "\n[Red]\n" + FogRows(red, '#') + "\n[Blue]\n" + FogRows(blue, '@');
}

}  // namespace gvg
