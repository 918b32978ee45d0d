#include "features/story/chapters/screen/round_button_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"

namespace story {

void RoundButtonView::Show(const StoryStart& start, bool isCleared) {
  using app::Term;
  // In the order of the enumerators.
  const std::pair<const char*, app::LocalizedFormatString> faces[] = {{"sword", Term("StoryMode/Fight")},
                                                                      {"book", Term("StoryMode/Read")},
                                                                      {"party", Term("Dungeon/GoToLobby")},
                                                                      {"refresh", Term("StoryMode/StartRepeat")}};
  const app::LocalizedFormatString obstacles[] = {
      {}, Term("StoryMode/Locked"), Term("Dungeon/LabelPartyNow"), Term("Dungeon/LabelAutoMatching")};

  const auto& [glyph, text] = faces[static_cast<size_t>(start.label)];
  icon->SetSprite(engine::Glyph(glyph));
  label->SetText(text);
  const bool isUsable = start.obstacle == StoryStart::Obstacle::None;
  startButton->SetInteractable(isUsable);
  newMark->SetActive(isUsable && !isCleared);
  inactiveInfoText->Object().SetActive(!isUsable);
  inactiveInfoText->SetText(obstacles[static_cast<size_t>(start.obstacle)]);
  intrudeButton->Object().SetActive(start.offersIntrusion);
}

}  // namespace story
