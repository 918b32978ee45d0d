#include "features/social/profiles/player_profile_dialog_launcher.h"

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "features/character/decks/dialogs/deck_detail_dialog.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/social/profiles/favorite_equipment_dialog.h"
#include "features/social/profiles/player_achievement_dialog.h"
#include "features/social/profiles/player_profile_dialog_events.h"
#include "features/social/profiles/player_profile_dialog_view.h"
#include "features/social/profiles/power_assessment_dialog.h"
#include "features/social/profiles/profile_edit_dialog.h"
#include "features/social/profiles/rules/profile_equipment.h"
#include "features/social/profiles/social_actions.h"
#include "net/api/player_api.h"
#include "net/api/ranking_api.h"
#include "proto/battle_player.pb.h"
#include "proto/player.pb.h"

namespace social {
namespace {

using Runes = items::EquipmentRuneRepository::Source;
using Mode = PlayerProfileDialogView::Mode;

struct ShownProfile : app::Singleton<ShownProfile> {
  rx::SerialDisposable dialog;
};

bool IsOwn(uint64_t playerId) { return playerId == app::StoredContext::Instance().Get<puser::Player>()->id(); }

character::DeckDetail DeckOf(const proto::PlayerDetail& detail, character::FindEquipment find, Runes runes) {
  character::DeckDetail deck{.deck = std::make_shared<const puser::JobDeck>(detail.current_job_deck()),
                             .find = std::move(find),
                             .jobLevel = detail.current_job().level(),
                             .runes = runes};
  for (const puser::Job& job : detail.jobs()) deck.totalJobLevel += job.level();
  return deck;
}

void Open(std::shared_ptr<proto::PlayerDetail> detail, const character::FindEquipment& find, Mode mode, Runes runes) {
  ShownProfile::Instance().dialog = ui::OpenClosable<PlayerProfileDialogView>([=](PlayerProfileDialogView& view) {
    view.Show(*detail, find, mode);
    if (mode == Mode::OtherPlayer) ConnectSocialActions(view, detail);
    const auto details = std::make_shared<rx::SerialDisposable>();
    view.Subscriptions() << view.ObserveDeckDetailClicked().Subscribe(
        [=](auto) { *details = character::DeckDetailDialog::Open(DeckOf(*detail, find, runes)); });
    view.Subscriptions() << view.ObserveAchievementClicked().Subscribe(
        [=](auto) { *details = PlayerAchievementDialog::Open(*detail); });
    view.Subscriptions() << view.ObservePowerAssessmentClicked().Subscribe(
        [=](auto) { *details = PowerAssessmentDialog::Open(*detail); });
    view.Subscriptions() << view.ObserveProfileEditClicked().Subscribe(
        [=](auto) { *details = PlayerProfileEditDialog::Open(); });
    view.Subscriptions() << view.ObserveGuildClicked().Subscribe([=](auto) {
      PlayerProfileDialogEvents::Instance().guildTransition.OnNext(detail->player().id());
      guild::GuildUtils::JumpGuild(detail->guild_summary().guild_id());
    });
    if (mode == Mode::Player) {
      const auto& stored = app::StoredContext::Instance();
      view.Subscriptions() << stored.ObserveStoredDataDelta().Subscribe([&view, &stored, find](auto) {
        view.SetNames(*stored.Get<puser::Player>());
        view.SetFavorites(*stored.Get<puser::Player>(), find);
      });
      view.Subscriptions() << view.ObserveFavoriteEditClicked().Subscribe(
          [=](auto) { *details = FavoriteEquipmentDialogView::Open(); });
    }
  });
}

void OpenSelf(std::shared_ptr<proto::PlayerDetail> detail) {
  const auto owned = std::make_shared<items::LightweightEquipmentRepository>(app::StoredContext::Instance());
  Open(std::move(detail), [owned](uint64_t id) { return owned->FindOrEmpty(id); }, Mode::Player, Runes::Player);
}

void OpenOthers(std::shared_ptr<proto::PlayerDetail> detail) {
  const auto find = EquipmentOf(*detail);
  Open(std::move(detail), find, Mode::OtherPlayer, Runes::OtherPlayer);
}

}  // namespace

engine::Task<> PlayerProfileDialogLauncher::Launch(uint64_t playerId) {
  const auto reply = co_await net::PlayerApi::PlayerDetailAsync(playerId);
  const auto detail = std::make_shared<proto::PlayerDetail>(*reply);
  if (IsOwn(detail->player().id())) co_return OpenSelf(detail);
  OpenOthers(detail);
}

engine::Task<> PlayerProfileDialogLauncher::LaunchOwn() {
  return Launch(app::StoredContext::Instance().Get<puser::Player>()->id());
}

engine::Task<> PlayerProfileDialogLauncher::LaunchSnapshot(std::shared_ptr<const proto::BattlePlayer> player) {
  const auto reply = co_await net::PlayerApi::PlayerDetailAsync(player->player_summary().player_id());
  const auto detail = std::make_shared<proto::PlayerDetail>(*reply);
  if (IsOwn(detail->player().id())) {
    engine::LogWarning("Can't open snapshot self.");
    co_return OpenSelf(detail);
  }
  ShowAsRecorded(*detail, *player);
  OpenOthers(detail);
}

engine::Task<> PlayerProfileDialogLauncher::LaunchArena(uint32_t rank) {
  const auto reply = co_await net::ArenaApi::GetDummy(rank);
  const auto detail = std::make_shared<proto::PlayerDetail>(*reply);
  // A made-up opponent can't be requested from the server.
  Open(detail, EquipmentOf(*detail), Mode::DummyPlayer, Runes::Empty);
}

}  // namespace social
