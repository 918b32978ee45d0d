/*
 * Fills a player's icon from one set of data and passes on the taps of a button that a layout may
 * leave out. Without the button, observers get a stream that never emits and EnableButton does
 * nothing.
 */
#include "features/common/icons/players/thumbnail_player_icon_view.h"

#include "assets/resource_context.h"
#include "engine/rx/sources.h"
#include "ui/input_lock/interactable_masks.h"

namespace common {

void ThumbnailPlayerIconView::LoadPlayer(const assets::ThumbnailPlayerData& data, bool isDim) {
  icon->Show(data.assetPath, 0, data.bgColor);
  icon->SetDim(isDim);
  beginnerIcon->SetActive(data.isBeginner);
  const bool showsJob = !data.isThumbnailOnly && data.jobId != 0;
  jobIconRoot->SetActive(showsJob);
  // The sprite and level may still hold an earlier player's values here, but their root is hidden.
  if (!showsJob) return;
  jobIcon->SetSprite(assets::ResourceContext::Instance().JobIcon(data.jobId));
  jobLevel->SetText(std::to_string(data.jobLv));
}

rx::Observable<rx::Unit> ThumbnailPlayerIconView::ObserveOnTapButton() const {
  return button ? button->ObserveClick() : rx::Never<rx::Unit>();
}

void ThumbnailPlayerIconView::EnableButton(bool isEnabled) {
  if (button) ui::SetUsable(*button, isEnabled);
}

}  // namespace common
