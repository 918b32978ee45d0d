#include "features/gvg/field/hud/ui_manager.h"

#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "features/gvg/field/rules/build_check.h"
#include "features/gvg/field/rules/sector.h"
#include "features/gvg/session/war_sgl.h"
#include "features/social/chat/requests/party_chat.h"

namespace gvg {
namespace {

std::string MaterialTextFormat(int amount) { return amount > 9999 ? "9999+" : std::to_string(amount); }

}  // namespace

void UIManager::Initialize() {
  auto& own = WarSgl::Instance();
  powerBalanceGauge->Initialize(*own.GetWar(), own.GetPlayer()->team);
  countDownTimer->Initialize();
  genericMessage->Initialize();
  miniMapView->Initialize();
  own.chat = social::GvgChat::Subscribe(own.GetWar()->gvgBattleFieldId);
  for (size_t i = 0; i < buildButtons.size(); ++i) {
    subscriptions << buildButtons[i]->ObserveClick().Subscribe(
        [this, type = kConstructions[i]](auto) { OnClickBuildButton(type); });
  }
}

void UIManager::OnClickBuildButton(eMapObjType type) {
  auto& own = WarSgl::Instance();
  if (!own.GetTeam().HasEnoughMaterials(type)) return own.EnqueueMessage(WarSgl::Message::LackMaterial);
  if (type == eMapObjType::Wall && !BuildCheck::FindWallSite(*own.GetWar(), *own.GetPlayer()))
    return own.EnqueueMessage(WarSgl::Message::NoBarrierConstruction);
  builds.OnNext(type);
}

void UIManager::Update() {
  const auto& own = WarSgl::Instance();
  const auto player = own.GetPlayer();
  if (!player) return;
  const War& war = *own.GetWar();
  powerBalanceGauge->ChangeBattleScore(war, player->team);
  ShowTime(war);
  ShowMaterials(war, player->team);
  ShowDash(*player);
  miniMap->SetActive(own.showMapType == eShowMapType::None);
  miniMapGridPosition->SetText(SectorLabel(player->nowPos, player->team));
  newPinMark->SetActive(own.hasNewPins.any());
}

// Before the start this is the war's full length.
void UIManager::ShowTime(const War& war) {
  const int seconds = war.timeStarted ? std::max(0, war.remainSec) : war.gvgTimeLimitSec;
  remainTimer->SetText(engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
}

void UIManager::ShowMaterials(const War& war, eTeam own) {
  const Team& team = war.TeamOf(own);
  for (size_t kind = 0; kind < materials.size(); ++kind)
    materials[kind]->SetText(MaterialTextFormat(team.holdingMaterials.*BuildingMaterial::kKinds[kind]));
  for (size_t i = 0; i < buildButtons.size(); ++i) buildButtons[i]->Show(war, team, kConstructions[i]);
}

// The dash button is translucent while the stick is held.
void UIManager::ShowDash(const Player& player) {
  constexpr float kOff = 0.5f, kPerSecond = 4;
  const float step = kPerSecond * static_cast<float>(engine::FrameLoop::Current().Time().delta);
  const float alpha = dashButtonGroup->Alpha(), target = player.isVirtualStick ? kOff : 1;
  dashButtonGroup->SetAlpha(std::clamp(target, alpha - step, alpha + step));
  dashGlow->SetActive(player.isDash);
  dashGauge->SetFillAmount(player.dashGauge);
  dashGauge->SetColor(engine::ThemeColor(player.isDash ? "warning" : "accent"));
  dashButton->SetInteractable(player.dashGauge > 0);
}

}  // namespace gvg
