#include "features/gvg/field/hud/build_button.h"

#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "features/gvg/field/rules/build_check.h"
#include "features/gvg/war/rules/war_texts.h"

namespace gvg {

// Missing materials are red, and the picture is dark until the side has enough of all.
void BuildButton::Show(const War& war, const Team& team, eMapObjType type) {
  constexpr float kTooDear = 0.6f;
  ShowPicture(type);
  const auto needed = team.requiredMaterial.find(type);
  const bool canBuild = needed != team.requiredMaterial.end();  // at the citadel's level
  const BuildingMaterial need = canBuild ? needed->second : BuildingMaterial();
  for (size_t kind = 0; kind < costs.size(); ++kind) {
    const int amount = need.*BuildingMaterial::kKinds[kind];
    const bool isEnough = team.holdingMaterials.*BuildingMaterial::kKinds[kind] >= amount;
    costs[kind]->Object().Parent()->SetActive(amount > 0);
    costs[kind]->SetText(std::to_string(amount));
    costs[kind]->SetColor(engine::ThemeColor(isEnough ? "text" : "bad"));
  }
  const int remaining = BuildCheck::Remaining(war, team.guildInfo.team, type);
  const auto limit = war.buildingLimit.find(type);
  remainCount->SetText(limit == war.buildingLimit.end() ? "" : engine::Format("{0}/{1}", remaining, limit->second));
  pictureGroup->SetAlpha(team.HasEnoughMaterials(type) ? 1 : kTooDear);
  button->SetInteractable(canBuild && remaining > 0);
}

void BuildButton::ShowPicture(eMapObjType type) {
  if (std::exchange(shownType, type) == type) return;
  const auto bundle = engine::Format(kBuildingIdFormat, static_cast<int>(type));
  picture->SetAssetPath({bundle, bundle + "020"});
  nameText->SetText(FacilityName(type));
}

}  // namespace gvg
