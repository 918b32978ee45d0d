/*
 * Runs the market scene as a view of stored data. StartAsync connects the buttons and then
 * subscribes: ShowState refreshes badges and labels, while ShowHires loads the running hires and
 * fills the places. The index of a place is also the index into hires, which the click handlers
 * use. Hiring and firing do not redraw the places directly; a change of the stored hires does.
 */
#include "features/social/mercenaries/dispatch_corps_root_behaviour.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/social/mercenaries/dispatch_corps_history_dialog.h"
#include "features/social/mercenaries/dispatch_corps_registration_dialog.h"
#include "features/social/mercenaries/dispatch_corps_search_dialog.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "net/api/lobby_api.h"
#include "proto/nocontent.pb.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/follow_others.h"

namespace social {

using app::Term;
using engine::Task;

Task<> DispatchCorpsRootBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = Term("DispatchCorps/DispatchCorps"),
                                        .type = common::ContentType::Detachment,
                                        .help = proto::FunctionalTutorialID::Mercenary});
  scene.Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::Mercenary));

  // The places look empty until ShowHires has loaded something to put in them.
  for (const auto& node : hireNodes) node->SetInexist();
  ConnectButtons();
  const auto& stored = app::StoredContext::Instance();
  // Rewards of a day can be received until it ends.
  subscriptions << common::BadgePolling::Instance()
                       .ObserveEverySecond()
                       .AsUnit()
                       .Merge(stored.ObserveStoredDataDelta().AsUnit())
                       .StartWith({})
                       .Subscribe([this](auto) { ShowState(); });
  // Each change starts a new load. Assigning it to the serial disposable disposes the one before,
  // so an older, slower load does not overwrite newer hires.
  subscriptions << stored.ObserveStoredData<proto::StoredMercenaryHire>().Subscribe(
      [this](const auto&) { showingHires = ShowHires().Owned(); });
  subscriptions << ui::FollowOthers(&ui::UpdateStoredData);  // other players hire the player's deck
  return engine::Finished();
}

void DispatchCorpsRootBehaviour::ConnectButtons() {
  // The search button and the search button of each place all open the same dialog, so their
  // clicks are merged into one stream.
  auto searches = searchButton->ObserveClick();
  for (size_t i = 0; i < hireNodes.size(); ++i) {
    const HireMemberListNode& node = *hireNodes[i];
    searches = searches.Merge(node.ObserveSearchClicked());
    // Captures the index and not the hire, because hires is replaced by every load. An entry that
    // runs out while shown stays in hires, so the later places keep their indexes.
    RunOn(node.ObserveProfileClicked(),
          [this, i] { return PlayerProfileDialogLauncher::LaunchSnapshot(hires.at(i).player.player); });
    RunOn(node.ObserveFireClicked(), [this, i] { return Fire(i); });
  }
  // Each opening gets the same search object, so the loaded decks and the reload lock outlast the
  // dialog.
  subscriptions << searches.Subscribe([this](auto) { DispatchCorpsSearchDialogView::Open(search); });
  subscriptions << registerButton->ObserveClick().Subscribe([](auto) { DispatchCorpsRegistrationDialogView::Open(); });
  subscriptions << historyButton->ObserveClick().Subscribe([](auto) { DispatchCorpsHistoryDialogView::Open(); });
}

void DispatchCorpsRootBehaviour::ShowState() {
  const auto& stored = app::StoredContext::Instance();
  const bool isRegistered = Mercenary::IsRegistered(stored);
  historyBadge->SetActive(Mercenary::CanReceiveReward(stored));
  searchBadge->SetActive(Mercenary::CanHire(stored));
  for (const auto& part : {&registerBadge, &registerLabelObject, &registerBalloon}) (*part)->SetActive(!isRegistered);
  updateLabelObject->SetActive(isRegistered);
}

// The old hires stay in use until the new ones have arrived. With 3 places and 2 hires, places 0
// and 1 are filled and place 2 is emptied; hires beyond the last place are not shown.
Task<> DispatchCorpsRootBehaviour::ShowHires() {
  hires = co_await LoadHires(app::StoredContext::Instance());
  for (size_t i = 0; i < hireNodes.size(); ++i) {
    if (i < hires.size())
      hireNodes[i]->SetExist(hires[i]);
    else
      hireNodes[i]->SetInexist();
  }
}

Task<> DispatchCorpsRootBehaviour::Fire(size_t index) {
  // Reads the id before asking, since hires can be replaced while the question is open and the
  // index could then mean another mercenary.
  const uint64_t id = hires.at(index).id;
  if (co_await ui::Confirm(Term("DispatchCorps/DialogConfirmMemberCancellation"))) co_await net::MercenaryApi::Fire(id);
}

}  // namespace social
