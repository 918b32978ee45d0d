#include "features/gvg/field/objects/info_plate.h"

#include <algorithm>
#include <cmath>

#include "engine/camera/camera.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/format.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"
#include "ui/followers/plate_lifts.h"

namespace gvg {
namespace {

constexpr float kHighest = 0.78f;  // share of the screen's height; the user interface is above

float HighestPlate() { return kHighest * engine::ScreenRect().height; }

// Labels must be lower near the small map at the right. The limit changes gradually as they approach it.
float HighestPlateAt(float x) {
  constexpr glm::vec2 kMap{390, 510};  // the small map's size, with a margin of half a label beside it and one below
  constexpr float kNear = 150;
  const engine::Rect screen = engine::ScreenRect();
  const float share = std::clamp((x + kMap.x + kNear - screen.width) / kNear, 0.f, 1.f);
  return std::lerp(HighestPlate(), std::min(HighestPlate(), screen.height - kMap.y), share);
}

}  // namespace

void InfoPlate::ShowIcon(engine::SpritePtr sprite) {
  icon->Object().SetActive(sprite != nullptr);
  icon->SetSprite(std::move(sprite));
}

void InfoPlate::ShowGuild(const GuildInfo* guild) {
  guildIcon->Object().SetActive(guild != nullptr);
  if (guild) guildIcon->Load(*guild);
}

int InfoPlate::ShowHp(std::span<const LifeStatus> lives, const engine::Color& color) {
  int loss = 0, gain = 0;
  shownHp.resize(hpGauges.size(), -1);
  for (size_t i = 0; i < hpGauges.size(); ++i) {
    const bool isThere = i < lives.size() && !lives[i].IsDisabled();
    hpGauges[i]->Object().Parent()->SetActive(isThere);
    if (!isThere) continue;
    hpGauges[i]->SetFillAmount(lives[i].Rate());
    hpGauges[i]->SetColor(color);
    const int before = std::exchange(shownHp[i], lives[i].current);
    if (before < 0) continue;
    loss = std::min(loss, lives[i].current - before);
    gain = std::max(gain, lives[i].current - before);
  }
  const int change = loss < 0 ? loss : gain;
  if (change != 0) ShowChange(change);
  return change;
}

void InfoPlate::ShowChange(int amount) {
  constexpr double kSeconds = 1;
  damageTxt->SetText(engine::Format(amount < 0 ? "{0}" : "+{0}", amount));
  damageTxt->SetColor(engine::ThemeColor(amount < 0 ? "bad" : "good"));
  damageTxt->Object().SetActive(false);  // or its animation wouldn't play again
  damageTxt->Object().SetActive(true);
  changeShownUntil = engine::FrameLoop::Current().Time().game + kSeconds;
}

void InfoPlate::ShowTime(float share, const engine::Color& color) {
  timeGaugeObj->SetActive(true);
  timeGaugeBar->SetFillAmount(share);
  timeGaugeBar->SetColor(color);
}

void InfoPlate::ShowNote(const std::string& text) {
  noteText->Object().SetActive(!text.empty());
  noteText->SetText(text);
}

void InfoPlate::Follow(const engine::SceneObject& target, float height, bool isWanted) {
  const auto* const camera = engine::Camera::Main();
  const glm::vec3 foot = target.Transform().Position();
  const auto isOnScreen = [&] {
    const glm::vec3 shown = camera->WorldToViewport(foot);
    return shown.z > 0 && shown.x > 0.08f && shown.x < 0.92f && shown.y > 0 && shown.y < kHighest;
  };
  const bool isShown = isWanted && camera && isOnScreen();
  Object().SetActive(isShown);
  if (engine::FrameLoop::Current().Time().game > changeShownUntil) damageTxt->Object().SetActive(false);
  if (!isShown) return;
  const glm::vec3 point = camera->WorldToScreen(foot + glm::vec3(0, height, 0));
  place = {point.x, point.y};
  Object().Transform().SetPosition({place.x, std::min(place.y + lift, HighestPlateAt(place.x)), 0});
}

void InfoPlate::Spread(const std::vector<InfoPlate*>& plates) {
  constexpr glm::vec2 kSize{170, 74};
  constexpr float kUnitsPerSecond = 500;
  std::vector<ui::PlatePlace> places;
  for (const InfoPlate* const plate : plates) places.push_back({plate->place, kSize.x});
  const auto lifts = ui::PlateLifts(places, kSize.y, HighestPlate());
  const float step = kUnitsPerSecond * static_cast<float>(engine::FrameLoop::Current().Time().delta);
  for (size_t i = 0; i < plates.size(); ++i)
    plates[i]->lift = std::clamp(lifts[i], plates[i]->lift - step, plates[i]->lift + step);
}

}  // namespace gvg
