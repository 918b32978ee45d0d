#include "features/character/details/full_view_equipment_dialog.h"

#include "audio/voice_helper.h"
#include "engine/ui/text.h"
#include "features/common/icons/avatar/avatar_view.h"
#include "features/common/icons/equipment_icon_data.h"
#include "figures/composers/create_character_data.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "ui/dialogs/open_closable.h"
#include "ui/images/asset_bundle_image.h"

namespace character {

class FullViewEquipmentDialogView : public ui::InformationDialogView {
 public:
  void Show(const pmaster::Equipment& shown, bool isThreeDOnly) {
    constexpr uint32_t kIntroduction = 1;
    equipment = &shown;
    nameText->SetText(master::GetName(shown));
    voiceButton->Object().SetActive(!isThreeDOnly && audio::VoiceHelper::IsVoice(shown.member_id()));
    ShowIllustration(!isThreeDOnly);
    if (isThreeDOnly) return twoDButton->Object().SetActive(false);

    characterImage->SetAssetPath(
        common::EquipmentIconDataFactory::CreateIconAssetPath(shown, common::EquipmentIconSize::LL));
    subscriptions << twoDButton->ObserveClick().Subscribe([this](auto) { ShowIllustration(true); });
    subscriptions << threeDButton->ObserveClick().Subscribe([this](auto) { ShowIllustration(false); });
    subscriptions << voiceButton->ObserveClick().Subscribe([this](auto) {
      audio::VoiceHelper::PlayCharacter(*equipment, audio::VoiceCategory::CharacterDetail, kIntroduction);
    });
  }

 private:
  // Only fronts and rears have a 3D model.
  bool HasModel() const {
    return equipment->equipment_category() == proto::EquipmentGroupCategory::Weapon ||
           equipment->equipment_category() == proto::EquipmentGroupCategory::Armor;
  }

  // Shows the illustration or the 3D model, and the button that switches to the other.
  void ShowIllustration(bool isShown) {
    characterImage->Object().SetActive(isShown);
    threeDButton->Object().SetActive(isShown && HasModel());
    avatarView->Object().SetActive(!isShown);
    twoDButton->Object().SetActive(!isShown);
    if (!isShown && !avatarView->HasAvatar())
      avatarView->LoadAvatar(figures::CreateCharacterData::ForEquipment(*equipment));
  }

  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<ui::AssetBundleImage> characterImage{this, "characterImage"};
  engine::Ref<common::AvatarView> avatarView{this, "avatarView"};
  engine::Ref<engine::Button> twoDButton{this, "twoDButton"}, threeDButton{this, "threeDButton"};
  engine::Ref<engine::Button> voiceButton{this, "voiceButton"};
  const pmaster::Equipment* equipment = nullptr;
};

namespace {

rx::Disposable OpenFullView(const pmaster::Equipment& equipment, bool isThreeDOnly, std::function<void()> closeAction) {
  using View = FullViewEquipmentDialogView;
  const auto show = [&equipment, isThreeDOnly](View& view) { view.Show(equipment, isThreeDOnly); };
  return ui::Owned(ui::ClosableDialog<View>::Builder(ui::ResidentView<View>(), show)
                       .SetSpawner(ui::NoObjectPooling)
                       .SetClosedAction(std::move(closeAction))
                       .BuildOnWindow());
}

}  // namespace

rx::Disposable FullViewEquipmentDialog::Create(const items::EquipmentPtr& equipment,
                                               std::function<void()> closeAction) {
  return OpenFullView(equipment->Master(), /*isThreeDOnly=*/false, std::move(closeAction));
}

rx::Disposable FullViewEquipmentDialog::CreateThreeDCharacter(const items::EquipmentPtr& equipment,
                                                              std::function<void()> closeAction) {
  return OpenFullView(equipment->Master(), /*isThreeDOnly=*/true, std::move(closeAction));
}

}  // namespace character
