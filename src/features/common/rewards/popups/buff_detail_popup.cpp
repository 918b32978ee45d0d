#include "features/common/rewards/popups/buff_detail_popup.h"

#include "app/text/localized_format_string.h"

namespace common {

rx::Disposable BuffDetailPopup::Create(engine::RectTransform& target, const std::string& name,
                                       const std::string& description, uint32_t level,
                                       const assets::AssetPath& iconAssetPath) {
  return ui::ShowPopup<BuffDetailPopup>(target, [&](BuffDetailPopup& popup) {
    popup.iconImage->SetAssetPath(iconAssetPath);
    popup.nameText->SetText(name);
    popup.levelText->Object().SetActive(level != 0);
    popup.levelText->SetText(app::Term("Level", level));
    popup.descriptionText->SetRichText(description);
  });
}

}  // namespace common
