#include "features/social/rankings/ranking_root_behaviour.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/social/profiles/player_profile_dialog_events.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "features/social/rankings/requests/load_ranking.h"
#include "master/master_util.h"
#include "pmaster/dungeon.pb.h"
#include "scene/navigation/scene.h"
#include "ui/tabs/tab_button_view.h"

namespace social {

using app::Term;

namespace {

std::string TabIconOf(const pmaster::Ranking& ranking) {
  return ranking.resource_id() == 0 ? "" : engine::Format("UpTabIcon_rank{0:00}", ranking.resource_id() % 1000);
}

}  // namespace

engine::Task<> RankingRootBehaviour::StartAsync(scene::Scene& scene) {
  const auto given = scene.GetOrMakeArg<scene::RankingArgs>();
  visit = std::dynamic_pointer_cast<RankingVisit>(given);
  if (!visit) visit = std::make_shared<RankingVisit>(*given);
  scene.SetArg(visit);

  audio::Sound::Instance().PlayBGM(visit->bgmCueName.empty() ? audio::BgmHelper::kHometownCueName : visit->bgmCueName);
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = Term("Ranking/Ranking"),
                                        .type = common::ContentType::Ranking,
                                        .help = proto::FunctionalTutorialID::Ranking});
  RunOn(rx::Observable<RankingRow>(taps), [this](const RankingRow& row) { return OpenRow(row); });
  subscriptions << retryButton->ObserveClick().Subscribe([this](auto) { loading = Load(shown).Owned(); });
  SetUpCategories();
  if (const uint64_t playerId = std::exchange(visit->openProfile, 0))
    scene.Run(PlayerProfileDialogLauncher::Launch(playerId));
  return engine::Finished();
}

void RankingRootBehaviour::SetUpCategories() {
  categories = RankingCategories(app::StoredContext::Instance().Get<puser::Player>()->job_id());
  if (categories.empty()) throw engine::InvalidOperation("The master data has no rankings.");
  const RankingCategory* first = &categories.front();
  std::vector<ui::TabNodePtr> nodes;
  for (const RankingCategory& category : categories) {
    const auto node = nodes.emplace_back(std::make_shared<ui::TabButtonGroupNode>(category.name));
    subscriptions << node->onSelect.Subscribe([this, &category](auto) {
      const auto last = visit->lastRankings.find(category.id);
      ShowCategory(category, last == visit->lastRankings.end() ? 0 : last->second);
    });
    if (std::ranges::count(category.rankings, visit->rankingId, &Ranking::id) > 0) first = &category;
  }
  leftTabButtonGroup->Setup(nodes);
  for (size_t i = 0; i < nodes.size(); ++i)
    leftTabButtonGroup->FindView(nodes[i])->Object().SetName("Category" + std::to_string(categories[i].id));
  leftTabButtonGroup->SelectNode(static_cast<size_t>(first - categories.data()), false);
  ShowCategory(*first, visit->rankingId);
}

void RankingRootBehaviour::ShowCategory(const RankingCategory& category, uint32_t rankingId) {
  tabSubscriptions.Clear();
  std::vector<ui::TabNodePtr> nodes;
  for (const Ranking* const ranking : category.rankings) {
    const auto node = nodes.emplace_back(std::make_shared<ui::TabButtonGroupNode>(
        master::MasterUtil::GetText(ranking->text_name()), TabIconOf(*ranking)));
    tabSubscriptions << node->onSelect.Subscribe([this, ranking](auto) { ShowRanking(*ranking); });
  }
  upperTabButtonGroup->Setup(nodes);
  for (size_t i = 0; i < nodes.size(); ++i)
    upperTabButtonGroup->FindView(nodes[i])->Object().SetName("Ranking" + std::to_string(category.rankings[i]->id()));
  const auto wanted = std::ranges::find(category.rankings, rankingId, &Ranking::id);
  upperTabButtonGroup->SelectNode(
      wanted == category.rankings.end() ? 0 : static_cast<size_t>(wanted - category.rankings.begin()));
}

void RankingRootBehaviour::ShowRanking(const Ranking& ranking) {
  KeepPosition();
  shown = &ranking;
  visit->rankingId = ranking.id();
  visit->lastRankings[ranking.ranking_category_id()] = ranking.id();
  myRankTitle->SetText(IsGuildRanking(ranking) ? Term("Ranking/MyGuildRanking") : Term("Ranking/MyRank"));
  myValueTitle->SetText(master::MasterUtil::GetText(ranking.text_score_name()));

  const auto known = visit->lists.find(ranking.id());
  if (known != visit->lists.end()) return ShowData(known->second);
  ShowMyRank({});
  loading = Load(&ranking).Owned();
}

engine::Task<> RankingRootBehaviour::Load(const Ranking* ranking) {
  scrollView->Object().SetActive(false);
  retryButton->Object().SetActive(false);
  const rx::Guard offerRetry(rx::Disposable([this, ranking] {
    if (!IsDestroyed() && shown == ranking && !visit->lists.contains(ranking->id()))
      retryButton->Object().SetActive(true);
  }));
  RankingData data = co_await LoadRankingAsync(*ranking);
  ShowData(visit->lists[ranking->id()] = std::move(data));
}

void RankingRootBehaviour::ShowData(const RankingData& data) {
  const auto update = [&data, title = master::MasterUtil::GetText(shown->text_score_name())](engine::SceneObject& cell,
                                                                                             int index) {
    cell.Get<RankingListNodeView>()->Set(data.ranking[static_cast<size_t>(index)], title);
  };
  const auto created = [this](engine::SceneObject& cell, int) {
    auto& row = *cell.Get<RankingListNodeView>();
    row.OnTap([this](const RankingRow& value) { taps.OnNext(value); });
  };
  retryButton->Object().SetActive(false);
  scrollView->Object().SetActive(true);
  scrollView->UseCells<RankingListNodeView>();
  scrollView->ResetList(static_cast<int>(data.ranking.size()), update, created, true);
  scrollView->MoveToTargetPosition(visit->positions[shown->id()]);
  ShowMyRank(data.myRank);
}

void RankingRootBehaviour::ShowMyRank(const RankData& mine) {
  myRankText->SetText(mine.rank == 0 ? "-" : app::ToCommaString(mine.rank) + Term("Ranking/Place").ToString());
  myValueText->SetText(app::ToCommaString(mine.score));
  myEquipment->SetEquipment(mine.equipmentId);
  noGuildNote->SetActive(IsGuildRanking(*shown) && !app::IsInGuild(app::StoredContext::Instance()));
}

void RankingRootBehaviour::KeepPosition() {
  if (shown && scrollView->Object().IsActive()) visit->positions[shown->id()] = scrollView->GetContentPosition();
}

engine::Task<> RankingRootBehaviour::OpenRow(RankingRow row) {
  KeepPosition();
  if (row.guild) {
    guild::GuildUtils::JumpGuild(row.guild->guild_id());
    co_return;
  }
  const uint64_t playerId = row.player->player->player_id();
  profileLeft = PlayerProfileDialogEvents::Instance().ObserveLeft(playerId).Subscribe(
      [visit = visit, playerId](auto) { visit->openProfile = playerId; });
  co_await PlayerProfileDialogLauncher::Launch(playerId);
}

}  // namespace social
