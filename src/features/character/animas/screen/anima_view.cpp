#include "features/character/animas/screen/anima_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"

namespace character {

using app::Term;

void AnimaLevelStatusView::Show(const AnimaLevelTable& levels, uint32_t putTokens) {
  const AnimaLevelDefinition& level = levels.GetLevel(putTokens);
  const auto* const next = levels.FindNextLevel(level);
  const uint32_t put = next ? putTokens - level.totalRequiredToken : level.requiredTokenQuantity;
  const uint32_t required = next ? next->requiredTokenQuantity : level.requiredTokenQuantity;
  levelText->SetText(next ? Term("Anima/LevelOf", level.index, levels.GetMaxLevel().index) : Term("Anima/LevelMax"));
  tokenText->SetText(Term("Anima/TokensOf", put, required));
  meter->SetValue(next ? AnimaProgress{put, required}.ToFloat() : 1);
  buffView->SetSnapshot(levels.Buff(level));
}

void MonsterView::SetAnima(const Anima& anima) {
  image->SetAssetPath(anima.Picture());
  rarityView->SetRarity(anima.Rarity());
  nameText->SetText(anima.Name());
}

void MonsterView::SetGrayscale(bool isGray) {
  isGray ? grayscaleBehaviour->ChangeGrayScale() : grayscaleBehaviour->ChangeDefault();
}

void AnimaView::Created() {
  subscriptions << buttonToPut->ObserveClick().Subscribe([this](auto) { act(Action::Put); })
                << buttonToGo->ObserveClick().Subscribe([this](auto) { act(Action::Go); });
}

void AnimaView::SetAnima(const Anima& anima, std::function<void(Action)> onAction) {
  act = std::move(onAction);
  monsterView->SetAnima(anima);
  monsterView->SetGrayscale(anima.PutTokenQuantity() == 0);
  levelStatusView->Show(anima.Levels(), anima.PutTokenQuantity());
  tokenName->SetText(anima.Token().name);
  heldTokenQuantity->SetText(Term("Anima/Held", anima.OwnedTokenQuantity()));
  buttonToPut->SetInteractable(anima.CanPut());
  buttonToGo->Object().SetActive(anima.RelatedStage() != nullptr);
}

}  // namespace character
