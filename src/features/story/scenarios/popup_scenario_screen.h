// Speech balloons for single lines over a screen, without a scenario script.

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

// A balloon as wide as its parent, with the message at the left or right.
class GraphicSpeechBalloon : public engine::Component {
 public:
  void SetVertical(BalloonPreset::Vertical place);
  // Shows the talk; the wait arrow appears a moment later.
  void UpdateByEvent(const TalkerMessage& talk);
  // Replaces the text; the speaker stays.
  void UpdateByBody(std::string body);

  engine::Task<> PlaySlideIn();
  engine::Task<> PlaySlideOut();
  // Stops the slide animation and hides the balloon.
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
  // Fills the balloon at the preset's side without showing it.
  GraphicSpeechBalloon& Setup(BalloonPreset preset, const TalkerMessage& talk);
  void Clear();

 private:
  engine::Ref<GraphicSpeechBalloon> balloonLeft{this, "balloonLeft"};
  engine::Ref<GraphicSpeechBalloon> balloonRight{this, "balloonRight"};
};

}  // namespace story
