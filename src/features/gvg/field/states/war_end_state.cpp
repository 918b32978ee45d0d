#include "features/gvg/field/states/war_end_state.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "audio/sound.h"
#include "engine/rx/time.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/session/war_sgl.h"

namespace gvg {
namespace {

constexpr int kFortressSe = 10476, kSurrenderSe = 10490, kTimeUpSe = 10491;
constexpr int kBrokenFortressEffect = 4, kSurrenderEffect = 9;

std::optional<Pos> FindFortress(const War& war, eTeam team) {
  for (const auto& [_, facility] : war.facilities) {
    if (facility->mapObjType == eMapObjType::Fortress && facility->occupiedTeam == team)
      return GetPosFromCellId(facility->cellId);
  }
  return std::nullopt;
}

// The position of the side's master, or of the own player if the master has left.
Pos FindMaster(const War& war, eTeam team) {
  const auto master = std::ranges::find_if(
      war.players, [team](const auto& player) { return player && player->team == team && player->isMaster; });
  return master == war.players.end() ? WarSgl::Instance().GetPlayer()->nowPos : (*master)->nowPos;
}

}  // namespace

void WarEndState::OnStateEnter() {
  constexpr double kSecondsToResult = 4;
  userInput->SetTapLock(true);
  map->HideMap();
  stage->Fog().SetActive(false);
  ShowDecision(*WarSgl::Instance().resultInfo);
  disposable << rx::Timer(kSecondsToResult).Subscribe([this](auto) {
    uiManager->Object().SetActive(false);
    screen->ShowResult(*WarSgl::Instance().resultInfo);
  });
}

// The effect starts once the camera has arrived.
void WarEndState::ShowPlace(Pos place, int effect) {
  const glm::vec3 point = MapUtil::PosToVector3(place);
  stage->ShowPlace(point);
  disposable << rx::Timer(WarStage::kShowSeconds).Subscribe([this, point, effect](auto) {
    stage->Objects().Effects().PlayEffect(kGvGEffect01Id, effect, point);
  });
}

void WarEndState::ShowDecision(const WarResult& result) {
  auto& sound = audio::Sound::Instance();
  const War& war = *WarSgl::Instance().GetWar();
  const eTeam loser = result.winner == eTeam::Red ? eTeam::Blue : eTeam::Red;
  switch (result.reason) {
    case eWarEndReason::BreakFortress:
      if (const auto fortress = FindFortress(war, loser)) ShowPlace(*fortress, kBrokenFortressEffect);
      sound.PlaySE(kFortressSe);
      return;
    case eWarEndReason::Surrender:
      ShowPlace(FindMaster(war, loser), kSurrenderEffect);
      sound.PlaySE(kSurrenderSe);
      return;
    case eWarEndReason::TimeUp:
    case eWarEndReason::TimeUpDefault:
      uiManager->ShowTimeUp();
      sound.PlaySE(kTimeUpSe);
      return;
    case eWarEndReason::None:
      return;
  }
}

}  // namespace gvg
