#include "features/home/field/characters/field_player_info_presenter.h"

#include "app/stored_data/player_queries.h"
#include "master/summaries/player_summaries.h"
#include "proto/guild.pb.h"
#include "puser/player.pb.h"

namespace home {

FieldPlayerInfoPresenter::FieldPlayerInfoPresenter(FieldPlayerInfoView& plate) : view(plate) {
  const auto& stored = app::StoredContext::Instance();
  plate.SetGuildName("");
  subscriptions << stored.ObserveStoredData<puser::Player>().Subscribe([this](const auto& player) {
    if (!view) return;
    view->SetPlayerName(player->nickname());
    view->SetPlayerTitle(player->title_id());
  });
  Run(ShowGuild(stored.Get<puser::Player>()->id()));
}

engine::Task<> FieldPlayerInfoPresenter::ShowGuild(uint64_t playerId) {
  const auto summary = co_await master::DatabasePlayerSummary::GetAsync(playerId, /*isForceUpdate=*/true);
  if (!view || summary->guild->guild_id() == 0) co_return;
  view->SetGuildName(summary->guild->name());
  view->SetGuildIcon(assets::GuildSymbolData::FromSummary(*summary->guild));
}

}  // namespace home
