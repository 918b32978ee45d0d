// The icon of one reward, with its quantity and marks. It is 128 units square unless a layout says otherwise.
//
//   icon->SetBonus(bonus);
//   icon->OpenDetailsOnTap();

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/widget.h"
#include "features/common/rewards/rules/bonus.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace common {

class IconPicture;
class RaceMarkView;
class RarityMarkViewLight;
class ScaledFace;

// The view that a tap on an icon opens.
enum class BonusDetails {
  Popup,            // a box lists its contents instead
  PlainPopup,       // the same popup for boxes, too; for icons inside a box's list of contents
  EquipmentDialog,  // equipment at its maximum growth; anything else as Popup
};

class BonusIconView : public engine::Widget {
 public:
  BonusIconView();
  ~BonusIconView() override;

  void SetBonus(const Bonus& value);
  const std::optional<Bonus>& GetBonus() const { return bonus; }

  // May be called again for a recycled icon.
  void OpenDetailsOnTap(BonusDetails details = BonusDetails::Popup);
  void CloseDetails();
  rx::Observable<rx::Unit> OnTap() const;

  void ShowQuantity(bool isShown);  // holds for later bonuses too
  void ShowCount(bool isShown);     // until the next bonus
  void ShowName(bool isShown);      // under the icon; hidden at first
  void Active(bool isActive);
  void SetIconActive(bool isActive);
  void SetButtonInteractable(bool isInteractable);
  void SetTextCountColor(const engine::Color& color);

 private:
  bool HasCount(const Bonus& shown) const;
  void ShowCountOf(const Bonus& shown);
  void ShowMarks(const Bonus& shown);
  void ShowGrowth(const Bonus& shown);

  engine::Ref<engine::SceneObject> iconObj{this, "iconObj"};
  engine::Ref<ScaledFace> face{this, "face"};
  engine::Ref<IconPicture> picture{this, "picture"};
  engine::Ref<RarityMarkViewLight> rarityView{this, "rarityView", engine::Optional};
  engine::Ref<RaceMarkView> raceMarkView{this, "raceMarkView", engine::Optional};
  engine::Ref<engine::Image> jobIconImage{this, "jobIconImage", engine::Optional};
  engine::Ref<engine::SceneObject> protectionIcon{this, "protectionIcon", engine::Optional};
  engine::Ref<engine::SceneObject> skinIcon{this, "skinIcon", engine::Optional};
  engine::Ref<engine::SceneObject> labelObject{this, "labelObject"};
  engine::Ref<engine::Text> textLabel{this, "textLabel"};
  engine::Ref<engine::Text> textCount{this, "textCount"};
  engine::Ref<engine::Text> textLevel{this, "textLevel", engine::Optional};
  engine::Ref<engine::Text> textEnhancement{this, "textEnhancement", engine::Optional};
  engine::Ref<engine::Text> textRewardName{this, "textRewardName"};
  engine::Ref<engine::Button> detailButton{this, "detailButton"};
  engine::Setting<bool> isShortDispCount{this, "isShortDispCount"};  // "12K" instead of "12,500"
  engine::Setting<bool> isLoginReward{this, "isLoginReward"};  // short counts, and none for equipment with a level

  std::optional<Bonus> bonus;
  bool isShowQuantity = true;
};

}  // namespace common
