// A live 3D avatar inside a screen or dialog. Dragging turns it; a double tap switches between full body and bust.
//
//   avatar->LoadAvatar(figures::CreateCharacterData::ForPlayer(stored));

#pragma once

#include <limits>
#include <optional>

#include "engine/rx/subject.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/widget.h"
#include "features/common/icons/avatar/avatar_texture_maker.h"

namespace engine {
class RawImage;
}
namespace figures {
struct CreateCharacterData;
}

namespace common {

class AvatarTexturePresenter;

class AvatarView : public engine::Widget, public engine::PointerDownHandler, public engine::DragHandler {
 public:
  AvatarView();
  ~AvatarView() override;

  void LoadAvatar(const figures::CreateCharacterData& data);
  void ClearAvatar();
  bool HasAvatar() const { return hasAvatar; }
  void ResetPosition();  // the default framing, and not turned

  rx::Observable<rx::Unit> ObserveImage() const { return imageEvent; }  // each avatar, once it is shown
  // Emits each new model for the screen to animate, if the layout sets `observeLoadAnimator`.
  rx::Observable<engine::SceneObject*> ObserveAnimator() const { return loadAnimatorEvent; }
  // Shows the avatar's picture in that image, too.
  void RenderTextureMirroring(engine::RawImage& image);
  AvatarTextureMaker& Rig();

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;

 private:
  void LateUpdate() override;
  void Disabled() override;
  void Destroyed() override;
  void FitTexture(engine::Camera& camera);

  engine::Ref<engine::RawImage> avatarRawImage{this, "avatarRawImage"};
  engine::Setting<Shot> defaultShot{this, "defaultShot", Shot::Full};
  engine::Setting<bool> observeLoadAnimator{this, "observeLoadAnimator"};
  engine::Setting<bool> clearOnLoad{this, "clearOnLoad", true};  // calls ResetPosition for each new avatar

  engine::Weak<AvatarTextureMaker> rig;
  std::unique_ptr<AvatarTexturePresenter> presenter;
  std::vector<engine::Weak<engine::RawImage>> mirrors;
  glm::vec3 startAngles{0};
  Shot currentShot = Shot::Full;
  bool hasAvatar = false;
  double lastPress = -std::numeric_limits<double>::infinity();
  bool wasLastPressQuick = false;
  rx::Subject<rx::Unit> imageEvent;
  rx::Subject<engine::SceneObject*> loadAnimatorEvent;
};

}  // namespace common
