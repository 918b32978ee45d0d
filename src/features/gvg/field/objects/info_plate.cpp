#include "features/gvg/field/objects/info_plate.h"

#include "engine/camera/camera.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "ui/followers/trace_3d_object.h"

namespace gvg {

void InfoPlate::ShowIcon(engine::SpritePtr sprite) {
  icon->Object().SetActive(sprite != nullptr);
  icon->SetSprite(std::move(sprite));
}

void InfoPlate::ShowHp(const std::vector<float>& rates, int sum, const engine::Color& color) {
  for (size_t i = 0; i < hpGauges.size(); ++i) {
    hpGauges[i]->Object().Parent()->SetActive(i < rates.size());
    if (i >= rates.size()) continue;
    hpGauges[i]->SetFillAmount(rates[i]);
    hpGauges[i]->SetColor(color);
  }
  const int before = shownHp.value_or(sum);
  shownHp = sum;
  if (sum != before) ShowChange(sum - before);
}

void InfoPlate::ShowChange(int amount) {
  constexpr double kSeconds = 1;
  damageTxt->SetText(engine::Format(amount < 0 ? "{0}" : "+{0}", amount));
  damageTxt->SetColor(engine::ThemeColor(amount < 0 ? "bad" : "good"));
  damageTxt->Object().SetActive(true);
  changeShownUntil = engine::FrameLoop::Current().Time().game + kSeconds;
}

void InfoPlate::Follow(const engine::SceneObject& target, float height, bool isWanted) {
  const auto* const camera = engine::Camera::Main();
  const glm::vec3 offset(0, height, 0);
  const auto isOnScreen = [&] {
    const glm::vec3 shown = camera->WorldToViewport(target.Transform().Position() + offset);
    return shown.z > 0 && shown.x > 0.08f && shown.x < 0.92f && shown.y > 0 && shown.y < 0.84f;
  };
  const bool isShown = isWanted && camera && isOnScreen();
  Object().SetActive(isShown);
  if (engine::FrameLoop::Current().Time().game > changeShownUntil) damageTxt->Object().SetActive(false);
  if (isShown) ui::TransformUtil::UITrace3DObject(Object(), *camera, target, offset);
}

}  // namespace gvg
