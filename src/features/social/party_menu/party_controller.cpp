#include "features/social/party_menu/party_controller.h"

#include "app/context/dungeon_context.h"
#include "app/text/localized_format_string.h"
#include "audio/voice_helper.h"
#include "engine/rx/time.h"
#include "features/social/party/connecting.h"
#include "features/social/party/end_matching.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party_menu/management/party_management.h"
#include "features/social/party_menu/management/party_management_mode_view.h"
#include "features/social/party_menu/matching/party_auto_matching.h"
#include "features/social/party_menu/party_menu_selector.h"
#include "features/social/party_menu/recruit/party_recruit.h"
#include "features/social/party_menu/search/party_search.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"

namespace social {

using app::Term;
using engine::Task;
using LumoParty::RoomVisibility;
using party::PartyInstance;

namespace {

template <class TView>
auto BuilderOf(ui::DialogSetup<TView> setup) {
  typename ui::ClosableDialog<TView>::Builder builder(ui::ResidentView<TView>(), std::move(setup));
  builder.SetSpawner(ui::NoObjectPooling);
  return builder;
}

// Keeps the presenter until the result is disposed with the dialog.
rx::Disposable Keep(std::shared_ptr<void> presenter) {
  return rx::Disposable([presenter = std::move(presenter)]() mutable { presenter.reset(); });
}

// The presenters of the pages.
struct Management {
  Management(PartyInstance& party, PartyManagementModeView& view, bool isAutoMatchingOnly,
             std::function<rx::Disposable()> search)
      : watch(party) {
    subscriptions << watch.room.maxPlayers.Subscribe([&view, isAutoMatchingOnly](int32_t maxPlayers) {
      view.SetActiveAutoMatching(isAutoMatchingOnly || maxPlayers == party::RoomProperty::MaxPlayer4);
    });
    subscriptions << rx::Interval(1).AsUnit().StartWith({}).Subscribe(
        [&](auto) { view.SetMatchingSince(watch.party.Matching().GetOldestStartAt()); });
    if (!isAutoMatchingOnly) {
      management.emplace(watch, view.Management(), std::move(search));
      recruit.emplace(watch, view.Recruit());
      subscriptions << view.ObserveModeChanged().Subscribe([this](ManagementMode mode) {
        if (mode == ManagementMode::Recruit) recruit->Load();
      });
    }
    autoMatching.emplace(watch, view.AutoMatching());
    view.Setup(isAutoMatchingOnly);
  }

  PartyWatch watch;
  std::optional<PartyManagement> management;
  std::optional<PartyRecruit> recruit;
  std::optional<PartyAutoMatching> autoMatching;
  rx::CompositeDisposable subscriptions;
};

}  // namespace

PartyController::~PartyController() {
  subscriptions.Dispose();
  Hold(nullptr);
}

void PartyController::Open() {
  connecting = Connect([this] { OpenMenu(); }).Owned();
}

void PartyController::OpenSearch(uint32_t stageId, bool isGuildMemberOnly) {
  connecting = Connect([this, stageId, isGuildMemberOnly] { OpenSearchDialog(stageId, isGuildMemberOnly); }).Owned();
}

Task<> PartyController::Connect(std::function<void()> open) {
  if (!party) {
    party = &party::GrpcManager::Instance().Party();
    const auto& events = party->EventListener();
    subscriptions << events.ObserveDisconnectedAsUnit()
                         .Merge(events.ObserveLeftRoomAny())
                         .Merge(events.ObserveAutoMatchingSucceeded().AsUnit())
                         .Subscribe([this](auto) { CloseDialog(); });
  }
  if (party->IsOffline()) co_return co_await ui::Inform(Term("Party/Unavailable"));
  if (!co_await party->ConnectUntilSuccess()) co_return;
  // A matched room without a battle is still valid: its players are on their way to the lobby.
  if (party->IsInRoom() && party->CurrentRoom()->Property().State() == party::RoomProperty::StateBattle)
    co_await party->RepairAsync();
  // If the player has left a room, the connection was closed, too.
  if (!party->IsConnectedAndReady() && !co_await party->ConnectUntilSuccess()) co_return;
  open();
}

void PartyController::OpenMenu() {
  if (party->IsInRoom()) return OpenManagement(false);
  party->Matching().IsExists() ? OpenManagement(true) : OpenMenuSelector();
}

void PartyController::OpenMenuSelector() {
  Hold(BuilderOf<PartyMenuSelector>([this](PartyMenuSelector& view) {
         view.Subscriptions() << view.ObserveSearch().Subscribe([this](auto) {
           OpenSearchDialog(app::DungeonContext::Instance().TryGetStageIdForSearchParty().value_or(0), false);
         });
         view.Subscriptions() << view.ObserveCreate().Subscribe(
             [this, &view](auto visibility) { Run(CreateParty(visibility, view.MaxPlayers())); });
       }).BuildOnWindow());
}

void PartyController::OpenSearchDialog(uint32_t stageId, bool isGuildMemberOnly) {
  CloseDialog();
  Hold(ShowSearch(stageId, isGuildMemberOnly));
}

std::shared_ptr<ui::BaseDialog> PartyController::ShowSearch(uint32_t stageId, bool isGuildMemberOnly) {
  return BuilderOf<PartySearchView>([=, this](PartySearchView& view) {
           view.Subscriptions() << view.ObserveCreate().Subscribe([this](auto) {
             Run(CreateParty(RoomVisibility::Public, party::RoomProperty::MaxPlayer4));
           }) << party->EventListener().ObserveJoinRoom().Subscribe([this](const auto& event) {
             if (!event.isRejoin) CloseDialog();
           });
           return Keep(std::make_shared<PartySearch>(*party, view, stageId, isGuildMemberOnly));
         })
      .BuildOnWindow();
}

void PartyController::OpenManagement(bool isAutoMatchingOnly) {
  const auto search = [this] { return ui::Owned(ShowSearch(party->CurrentRoom()->Property().StageId(), false)); };
  const auto goesToLobby = std::make_shared<bool>();
  Hold(BuilderOf<PartyManagementModeView>([=, this](PartyManagementModeView& view) {
         return Keep(std::make_shared<Management>(*party, view, isAutoMatchingOnly, search));
       })
           .SetButtonAction([goesToLobby](bool isLobby) { *goesToLobby = isLobby; })
           .SetShowedAction([isAutoMatchingOnly] {
             if (!isAutoMatchingOnly) audio::VoiceHelper::Play("V900_0006");
           })
           .SetClosedAction([goesToLobby] {
             if (*goesToLobby) scene::Transition::Jump("field_lobby");
           })
           .BuildOnWindow());
}

Task<> PartyController::CreateParty(RoomVisibility::Enum visibility, int32_t maxPlayers) {
  if (!co_await party::EndMatching()) co_return;
  if (party->IsInRoom()) co_return co_await ui::Inform(Term("Party/NotCreateAlreadyParty"));
  const bool isCreated =
      co_await Connecting(party->CreateRoomAsync({}, party::RoomProperty::With(visibility, maxPlayers)));
  CloseDialog();
  if (!isCreated) co_return co_await ui::Inform(Term("Party/CreateFailed"));
  OpenManagement(false);
}

void PartyController::Hold(std::shared_ptr<ui::BaseDialog> next) {
  if (const auto last = std::exchange(dialog, std::move(next))) last->Dispose();
}

void PartyController::CloseDialog() {
  if (const auto last = std::exchange(dialog, nullptr); last && !last->IsDisposed()) last->Close();
}

}  // namespace social
