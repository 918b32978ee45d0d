#include "features/gvg/field/hud/generic_message.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/loop/frame_loop.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/rect_transform.h"
#include "features/gvg/session/war_sgl.h"

namespace gvg {

void GenericMessage::Initialize() {
  subscriptions << WarSgl::Instance().OnGenericMessage().Subscribe(
      [this](const std::string& message) { SetMessage(message); });
}

void GenericMessage::SetMessage(const std::string& message) {
  constexpr double kSeconds = 3;
  auto& plate = engine::InstantiateChild(*messagePrefab, Object());
  plate.Object().GetInChildren<engine::Text>()->SetText(message);
  items.push_back({plate, engine::FrameLoop::Current().Time().game + kSeconds});
}

void GenericMessage::Update() {
  constexpr float kItemHeight = 60, kSharePerSecond = 8;
  const auto& time = engine::FrameLoop::Current().Time();
  while (!items.empty() && time.game > items.front().shownUntil) {
    items.front().plate->Object().Destroy();
    items.pop_front();
  }
  const float share = std::min(1.f, kSharePerSecond * static_cast<float>(time.delta));
  float target = kItemHeight * static_cast<float>(items.size());
  for (Item& item : items) {
    target -= kItemHeight;
    item.height = glm::mix(item.height, target, share);
    item.plate->Rectangle().SetAnchoredPosition({0, item.height});
  }
}

}  // namespace gvg
