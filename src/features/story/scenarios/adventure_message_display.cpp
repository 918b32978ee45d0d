#include "features/story/scenarios/adventure_message_display.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace story {
namespace {

class TextReveal : public engine::MeshEffect {
 public:
  void SetGlyphCount(size_t value) {
    if (std::exchange(glyphCount, value) != value) SetVerticesDirty();
  }
  void ModifyMesh(engine::UiMesh& mesh) override {
    if (glyphCount < mesh.size() / engine::kGlyphVertices) mesh.resize(glyphCount * engine::kGlyphVertices);
  }

 private:
  size_t glyphCount = SIZE_MAX;
};

}  // namespace

AdventureMessageDisplay::AdventureMessageDisplay() = default;
AdventureMessageDisplay::~AdventureMessageDisplay() = default;

void AdventureMessageDisplay::Show(const TalkerMessage& message) {
  if (picture) {
    picture->SetTexture(message.graphic);
    picture->Object().SetActive(message.graphic != nullptr);
  }
  namePlate->SetActive(!message.name.empty());
  talkerName->SetText(message.name);
  body->SetText(message.body);
  ShowWaitArrow(false);
  Complete();
}

void AdventureMessageDisplay::SetLengthOfView(size_t length) {
  body->Object().GetOrAdd<TextReveal>().SetGlyphCount(length);
}

void AdventureMessageDisplay::Complete() { SetLengthOfView(SIZE_MAX); }

void AdventureMessageDisplay::ShowWaitArrow(bool isShown) { waitArrow->SetActive(isShown); }

void AdventureMessageDisplay::PutPictureOnTheRight() {
  if (picture) picture->Object().MoveToFront();
}

}  // namespace story
