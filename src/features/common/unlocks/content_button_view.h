// A button that leads to one content: dimmed while that is locked, with a badge and perhaps a campaign mark. It only
// reports the tap, locked or not; its menu decides what happens.
//
//   { "@type": "ContentButtonView", "contentType": "Shop", "icon": { "glyph": "shop" }, "label": { "term": … } }

#pragma once

#include "engine/scene/component.h"
#include "features/common/unlocks/rules/content_type.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
class Text;
}  // namespace engine
namespace ui {
class BadgeView;
}

namespace common {

class ContentButtonView : public engine::Component {
 public:
  ContentButtonView();
  ~ContentButtonView() override;

  ContentType::Enum Type() const;
  rx::Observable<ContentType::Enum> ObserveClicked() const;

  // Asks ContentLock once; later progress needs SetContentLock.
  bool IsLock();
  void SetContentLock(bool isLocked);
  void SetInteractable(bool value);

  // Shows a badge without a number, but not while the content is locked.
  void SetShowBadge(bool value);
  // Shows a badge: with the number for presents and missions, without it for others; 0 hides it. Ignores the lock.
  void SetBadgeQuantity(int quantity);
  bool IsShowBadge() const;

 protected:
  void Created() override;

 private:
  void UpdateLook();
  void ShowCampaignIcon();

  engine::Setting<std::string> contentType{this, "contentType", "Default"};
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::CanvasGroup> canvasGroup{this, "canvasGroup"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> label{this, "label"};
  engine::Ref<ui::BadgeView> badgeView{this, "badgeView"};
  engine::Ref<engine::SceneObject> lockObject{this, "lockObject"};
  engine::Ref<engine::Image> campaignIcon{this, "campaignIcon", engine::Optional};
  std::optional<bool> isLocked;
  bool wantsBadge = false;
};

// Disables the lobby's button while the player is in no party. It is a component of the same object.
class ContentButtonLobby : public engine::Component {
 protected:
  void Created() override;
};

// Hides the community's button unless the master data switches it on. It is a component of the same object.
class ContentButtonDiscord : public engine::Component {
 protected:
  void Created() override;
};

}  // namespace common
