// An anima as a card: how far it has come, what it grants, and what the player can do with it.

#pragma once

#include <functional>

#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/character/animas/rules/anima.h"
#include "features/character/stats/efficiency_views.h"
#include "features/common/icons/rarity_mark_view.h"
#include "ui/effects/material_effects.h"
#include "ui/images/asset_bundle_image.h"

namespace character {

class AnimaLevelStatusView : public engine::Component {
 public:
  void Show(const AnimaLevelTable& levels, uint32_t putTokens);

 private:
  engine::Ref<engine::Text> levelText{this, "levelText"}, tokenText{this, "tokenText"};
  engine::Ref<engine::Slider> meter{this, "meter"};
  engine::Ref<BattleEfficiencyModificationSnapshotView> buffView{this, "buffView"};
};

class MonsterView : public engine::Component {
 public:
  void SetAnima(const Anima& anima);
  void SetGrayscale(bool isGray);

 private:
  engine::Ref<ui::AssetBundleImage> image{this, "image"};
  engine::Ref<ui::GraphicGrayScale> grayscaleBehaviour{this, "grayscaleBehaviour", engine::SameAs{"image"}};
  engine::Ref<common::RarityMarkViewLight> rarityView{this, "rarityView"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
};

class AnimaView : public engine::Component {
 public:
  enum class Action { Put, Go };
  void SetAnima(const Anima& anima, std::function<void(Action)> onAction);

 private:
  void Created() override;

  engine::Ref<MonsterView> monsterView{this, "monsterView"};
  engine::Ref<AnimaLevelStatusView> levelStatusView{this, "levelStatusView"};
  engine::Ref<engine::Text> tokenName{this, "tokenName"}, heldTokenQuantity{this, "heldTokenQuantity"};
  engine::Ref<engine::Button> buttonToPut{this, "buttonToPut"}, buttonToGo{this, "buttonToGo"};
  std::function<void(Action)> act;
};

}  // namespace character
