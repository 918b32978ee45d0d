#include "features/home/hub/arrival/offer_wall_procedure.h"

#include "pmaster/advertising.pb.h"
#include "scene/action_logs/action_log.h"
#include "scene/links/transition_util.h"
#include "ui/dialogs/until_closed.h"
#include "ui/images/asset_bundle_image.h"
#include "ui/resident_view.h"

namespace home {
namespace {

void LogWall(const pmaster::OfferWall& wall, bool isClick) {
  scene::ActionLog::Send(scene::ActionLog::CreateOfferWall(wall.resource_id(), wall.priority(), isClick));
}

engine::Task<OfferWallDialogEvent> ShowWall(const pmaster::OfferWall& wall) {
  using View = OfferWallDialogView;
  LogWall(wall, /*isClick=*/false);
  const auto setup = [&wall](View& view) { view.Setup(wall.resource_id()); };
  return ui::AnswerOf(ui::ClosableDialog<View>::Builder(ui::ResidentView<View>(), setup).BuildOnWindow());
}

}  // namespace

OfferWallDialogView::OfferWallDialogView() = default;
OfferWallDialogView::~OfferWallDialogView() = default;

void OfferWallDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  subscriptions << detailButton->ObserveClick().Subscribe([this](auto) { SendResult({.clickedDetailButton = true}); });
  subscriptions << hideTodayButton->ObserveClick().Subscribe([this](auto) { SendResult({.hideToday = true}); });
}

void OfferWallDialogView::Setup(uint32_t resourceId) {
  image->SetAssetPath(resourceId == 0 ? assets::AssetPath() : assets::AssetPath(std::to_string(resourceId)));
}

engine::Task<bool> OfferWallProcedure::Run(OfferWallModel model) {
  const pmaster::OfferWall* clicked = nullptr;
  for (const auto* const wall : model.OfferWallList()) {
    const OfferWallDialogEvent answer = co_await ShowWall(*wall);
    model.RecordDisplay(*wall, answer.hideToday);
    if (!answer.clickedDetailButton) continue;
    clicked = wall;
    break;
  }
  model.Save();
  if (!clicked) co_return false;

  LogWall(*clicked, /*isClick=*/true);
  co_return scene::TransitionUtil::JumpFromLinkFormat(clicked->target_scene_name(), /*isSound=*/false);
}

}  // namespace home
