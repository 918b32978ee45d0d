/*
 * Shows a 3D model inside the interface by joining a rig, a presenter and a render texture. Rig
 * creates the first two on demand; LoadAvatar hands the data to the presenter, whose finished
 * models come back through a subscription that may reset the pose and then emits imageEvent.
 * Pointer events turn the container or move the camera, and LateUpdate keeps the texture at the
 * image's size. The rig is held weakly, so code that uses it checks for it first.
 */
#include "features/common/icons/avatar/avatar_view.h"

#include "engine/loop/frame_loop.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "features/common/icons/avatar/avatar_texture_presenter.h"

namespace common {

AvatarView::AvatarView() = default;
AvatarView::~AvatarView() = default;

// The rig is made on first use. It belongs to the scene, so a view that outlives its scene gets another.
AvatarTextureMaker& AvatarView::Rig() {
  if (rig) return *rig;
  rig = AvatarTextureMaker::Spawn();
  // Taken before any drag, so that ResetPosition can undo the turning.
  startAngles = rig->AvatarContainer().Transform().LocalAngles();
  AvatarTexturePresenter::LoadAnimator loadAnimator;
  // With a loader set, the presenter no longer assigns the field animator, so the observer has to
  // animate the model. An empty loader leaves that to the presenter.
  if (observeLoadAnimator) loadAnimator = [this](engine::SceneObject& model) { loadAnimatorEvent.OnNext(&model); };
  presenter = std::make_unique<AvatarTexturePresenter>(rig->AvatarContainer(), std::move(loadAnimator));
  subscriptions << presenter->ObserveLoadedAvatar().Subscribe([this](auto) {
    // Resetting before the event lets an observer choose another framing without losing it.
    if (clearOnLoad) ResetPosition();
    imageEvent.OnNext({});
  });
  ResetPosition();
  return *rig;
}

void AvatarView::LoadAvatar(const figures::CreateCharacterData& data) {
  // Destroyed has already run by then, so nothing would remove a rig made now.
  if (IsDestroyed()) return;
  Rig();
  hasAvatar = true;
  presenter->Load(data);
}

void AvatarView::ClearAvatar() {
  hasAvatar = false;
  if (presenter) presenter->Clear();
  ResetPosition();
}

void AvatarView::ResetPosition() {
  if (!rig) return;
  currentShot = defaultShot;
  rig->ChangeShot(currentShot);
  rig->AvatarContainer().Transform().SetLocalAngles(startAngles);
}

void AvatarView::RenderTextureMirroring(engine::RawImage& image) {
  mirrors.push_back(image);
  image.SetTexture(avatarRawImage->Texture());
}

void AvatarView::OnPointerDown(engine::PointerEvent&) {
  constexpr double kDoubleTapSeconds = 0.25;
  const double now = engine::FrameLoop::Current().Time().unscaled;
  const bool isQuick = now - lastPress <= kDoubleTapSeconds;
  // Presses at 0, 0.2 and 0.4 s give one double tap, at 0.2: the third is quick too but follows a
  // quick one. The first press ever is never quick, as lastPress starts at minus infinity.
  const bool isDoubleTap = isQuick && !wasLastPressQuick;
  lastPress = now;
  wasLastPressQuick = isQuick;
  // The press times are stored before this exit, so they count even without a rig. A view framed
  // at the waist doesn't switch.
  if (!isDoubleTap || !rig || defaultShot.Get() == Shot::Waist) return;
  currentShot = currentShot == Shot::Full ? Shot::Bust : Shot::Full;
  rig->MoveTo(currentShot);
}

void AvatarView::OnDrag(engine::PointerEvent& event) {
  if (!rig) return;
  engine::Transform& container = rig->AvatarContainer().Transform();
  container.SetLocalAngles(container.LocalAngles() - glm::vec3(0, event.delta.x, 0));
}

// Renders only while the view is active, and never without a texture: the camera would draw on the screen.
void AvatarView::LateUpdate() {
  if (!rig) return;
  engine::Camera& camera = rig->AvatarCamera();
  FitTexture(camera);
  camera.Object().SetActive(camera.target != nullptr);
}

void AvatarView::FitTexture(engine::Camera& camera) {
  const glm::ivec2 size = avatarRawImage->Rectangle().Size();
  // Before the layout has given the image a size, the camera keeps the texture it has, or none.
  if (size.x <= 0 || size.y <= 0) return;
  if (camera.target && camera.target->width == size.x && camera.target->height == size.y) return;
  camera.target = std::make_shared<engine::RenderTexture>("avatar", size.x, size.y);
  avatarRawImage->SetTexture(camera.target);
  avatarRawImage->SetColor(engine::kWhite);
  for (const auto& mirror : mirrors) {
    // Mirrors are held weakly, and those already destroyed are skipped.
    if (mirror) mirror->SetTexture(camera.target);
  }
}

void AvatarView::Disabled() {
  // LateUpdate switches the camera on again.
  if (rig) rig->AvatarCamera().Object().SetActive(false);
}

void AvatarView::Destroyed() {
  if (rig) rig->Object().Destroy();
}

}  // namespace common
