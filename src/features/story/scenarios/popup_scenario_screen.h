// Speech balloons: short lines of one speaker over a screen, without a script.

#pragma once

#include <optional>

#include "features/story/scenarios/adventure_message_display.h"

namespace story {

struct BalloonPreset {
  enum class Horizontal : uint8_t { Left, Right };
  enum class Vertical : uint8_t { Keep, Top, Bottom };

  Horizontal h = Horizontal::Left;
  Vertical v = Vertical::Keep;

  static constexpr BalloonPreset LeftTop() { return {Horizontal::Left, Vertical::Top}; }
  static constexpr BalloonPreset LeftBottom() { return {Horizontal::Left, Vertical::Bottom}; }
  static constexpr BalloonPreset RightTop() { return {Horizontal::Right, Vertical::Top}; }
  static constexpr BalloonPreset RightBottom() { return {Horizontal::Right, Vertical::Bottom}; }
};

// As wide as its parent; the message stands at one side of it.
class GraphicSpeechBalloon : public engine::Component {
 public:
  void SetVertical(BalloonPreset::Vertical place);
  // The wait arrow follows a moment later.
  void UpdateByEvent(const TalkerMessage& talk);
  // The same speaker says something else.
  void UpdateByBody(std::string body);

  engine::Task<> PlaySlideIn();
  engine::Task<> PlaySlideOut();
  // Stops sliding and hides it.
  void ClearAnimations();

 private:
  void Created() override;
  engine::Task<> ShowWaitArrowLater();
  engine::Task<> Slide(float from, float to);
  void SetPresence(float share);

  engine::Ref<AdventureMessageDisplay> message{this, "message"};
  engine::Setting<bool> isOnTheRight{this, "isOnTheRight"};
  engine::Setting<float> waitArrowSeconds{this, "waitArrowSeconds", 0.3f};
  std::optional<TalkerMessage> lastEvent;
  rx::SerialDisposable waitArrowDelay, sliding;
};

class PopupScenarioScreen : public engine::Component {
 public:
  // Fills the balloon of the preset's side; it is not shown yet.
  GraphicSpeechBalloon& Setup(BalloonPreset preset, const TalkerMessage& talk);
  void Clear();

 private:
  engine::Ref<GraphicSpeechBalloon> balloonLeft{this, "balloonLeft"};
  engine::Ref<GraphicSpeechBalloon> balloonRight{this, "balloonRight"};
};

}  // namespace story
