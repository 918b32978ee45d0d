#include "features/gvg/field/hud/ui_manager.h"

#include "app/text/localized_format_string.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "features/gvg/field/client_const.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/war/rules/war_texts.h"

namespace gvg {
namespace {

using app::Term;

std::string MaterialTextFormat(int amount) { return amount > 9999 ? "9999+" : std::to_string(amount); }

std::string MaterialName(size_t kind) {
  const std::string names[] = {Term("Gvg/GvGItemNameWood"), Term("Gvg/GvGItemNameStone"), Term("Gvg/GvGItemNameIron"),
                               Term("Gvg/GvGItemNameA"),    Term("Gvg/GvGItemNameB"),     Term("Gvg/GvGItemNameC")};
  return names[kind];
}

}  // namespace

// Materials that the side lacks are red.
void BuildButton::Show(const War& war, const Team& team, eMapObjType type) {
  const int remaining = BuildCheck::Remaining(war, team.guildInfo.team, type);
  const BuildingMaterial& need = team.requiredMaterial.at(type);
  std::string needs;
  for (size_t kind = 0; kind < BuildingMaterial::kKinds.size(); ++kind) {
    const int amount = need.*BuildingMaterial::kKinds[kind];
    if (amount == 0) continue;
    const bool isEnough = team.holdingMaterials.*BuildingMaterial::kKinds[kind] >= amount;
    needs += engine::Format(isEnough ? "{0}{1} {2}" : "{0}<color=#ff6a6a>{1} {2}</color>", needs.empty() ? "" : "\n",
                            amount, MaterialName(kind));
  }
  nameText->SetText(FacilityName(type));
  remainCount->SetText(std::to_string(remaining));
  cost->SetText(needs);
  button->SetInteractable(remaining > 0);
}

void UIManager::Initialize() {
  subscriptions << WarSgl::Instance().OnGenericMessage().Subscribe([this](const std::string& text) {
    constexpr double kSeconds = 3;
    genericMessage->SetText(text);
    messageShownUntil = engine::FrameLoop::Current().Time().game + kSeconds;
  });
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
  genericMessage->Object().SetActive(engine::FrameLoop::Current().Time().game < messageShownUntil);
  const auto& own = WarSgl::Instance();
  const auto player = own.GetPlayer();
  if (!player) return;
  ShowTime(*own.GetWar());
  ShowSides(*own.GetWar(), player->team);
  dashGauge->SetFillAmount(player->dashGauge);
  dashGauge->SetColor(engine::ThemeColor(player->isDash ? "warning" : "accent"));
  dashButton->SetInteractable(player->dashGauge > 0);
  newPinMark->SetActive(own.hasNewPins.any());
}

// Before the start the model counts the waiting time too.
void UIManager::ShowTime(const War& war) {
  const bool isWaiting = war.state == eWarState::WaitingForStart;
  const int seconds = std::max(0, isWaiting ? war.remainSec - war.gvgTimeLimitSec : war.remainSec);
  countDownLabelText->Object().SetActive(isWaiting);
  remainTimer->SetText(engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
}

void UIManager::ShowSides(const War& war, eTeam own) {
  const Team &team = war.TeamOf(own), &other = war.TeamOf(Opponent(own));
  playerScore->SetText(engine::Format("{0:#,0}", team.battleScore));
  playerScore->SetColor(HpColor(own));
  opponentScore->SetText(engine::Format("{0:#,0}", other.battleScore));
  opponentScore->SetColor(HpColor(Opponent(own)));
  for (size_t kind = 0; kind < materials.size(); ++kind)
    materials[kind]->SetText(MaterialTextFormat(team.holdingMaterials.*BuildingMaterial::kKinds[kind]));
  for (size_t i = 0; i < buildButtons.size(); ++i) buildButtons[i]->Show(war, team, kConstructions[i]);
}

}  // namespace gvg
