#include "features/dungeons/stages/start/dungeon_skip_button_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"

namespace dungeons {

void DungeonSkipButtonView::SetCondition(SkipCheckPtr value) {
  check = std::move(value);
  const bool isShown = check && check->SkipIsEnabled();
  Object().SetActive(isShown);
  watch.Clear();
  if (!isShown) return;
  icon->SetAssetPath(check->SkipItem().Item()->iconAssetPath);
  watch = ObserveStartConditions().Subscribe([this](auto) { Refresh(); });
}

void DungeonSkipButtonView::Refresh() {
  button->SetInteractable(check->CanSkip());
  text->SetText(check->ConditionText());
  text->SetColor(engine::ThemeColor(check->SkipItem().HasQuantity() ? "text" : "bad"));
  hint->SetText(check->IsClear() ? "" : app::Term("Dungeon/SkipAfterClear").ToString());
}

}  // namespace dungeons
