// Lets a character in a room say one of its lines when it is tapped, with a speech bubble.

#pragma once

#include "engine/ui/text.h"
#include "features/home/housing/room/room_marker.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace pmaster {
class RorizVisitorVoice;
}  // namespace pmaster

namespace home {

class RorizCharacterFukidashiView : public RoomMarker {
 public:
  void SetText(std::string text) { textVoice->SetText(std::move(text)); }
  ui::TweenInvokerForWindow& Animation() const { return *invoker; }

 private:
  engine::Ref<engine::Text> textVoice{this, "textVoice"};
  engine::Ref<ui::TweenInvokerForWindow> invoker{this, "invoker", engine::InChildren};
};

// A component of the character's model, next to its FieldCharacter.
class RorizCharacterVoice : public engine::Component {
 public:
  struct BaseData {
    engine::Weak<const RorizCharacterFukidashiView> bubble;
    engine::Weak<engine::SceneObject> parentFukidashi;
  };

  // Does nothing if the character has no lines.
  static void AnswerTaps(engine::SceneObject& model, uint32_t equipmentId, const BaseData& base);

 private:
  struct Line {
    std::string cue;  // the voice file; may be empty
    uint32_t textId;  // 0 if there is no bubble
  };

  static std::vector<Line> LinesOf(const pmaster::RorizVisitorVoice& voice);
  engine::Task<> Say(Line line);
  engine::Weak<RorizCharacterFukidashiView> CreateBubble(uint32_t textId) const;

  BaseData base;
  rx::SerialDisposable speaking;  // the current line; the next tap cancels it
};

}  // namespace home
