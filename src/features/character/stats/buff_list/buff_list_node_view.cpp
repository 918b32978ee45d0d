/*
 * Fills a row from a buff and keeps its remaining time current with a repeating timer.
 */
#include "features/character/stats/buff_list/buff_list_node_view.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "engine/rx/time.h"
#include "features/common/rewards/popups/buff_detail_popup.h"
#include "ui/values/load_picture.h"

namespace character {

void BuffListNodeView::Created() {
  constexpr double kRefreshSeconds = 0.5;
  subscriptions << rx::Interval(kRefreshSeconds).Subscribe([this](auto) { UpdateBuffTime(); });
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    // The subscriptions start before Setup has supplied a buff, so a click can arrive with nothing
    // to show.
    if (!buff) return;
    audio::SeHelper::SubMenuOpen();
    common::BuffDetailPopup::Create(icon->Rectangle(), buff->name, buff->description, buff->level, buff->iconAssetPath)
        .Forget();
  });
}

void BuffListNodeView::Setup(const Buff& shown) {
  buff = shown;
  // Assigning to the serial disposable disposes of the load for the buff shown before.
  iconLoad = ui::LoadPicture(*icon, shown.iconAssetPath);
  buffName->SetText(shown.name);
  buffLv->Object().SetActive(shown.level != 0);
  buffLv->SetText(app::Term("Level", shown.level));
  // Shows the time at once instead of waiting up to half a second for the next tick.
  UpdateBuffTime();
}

void BuffListNodeView::UpdateBuffTime() {
  if (buff) buffTime->SetText(BuffTimeText(*buff, app::AppDateTime::Now()));
}

}  // namespace character
