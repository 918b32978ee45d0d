#include "features/character/details/information/information_dialog.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "audio/se_helper.h"
#include "features/character/details/information/information_panels.h"
#include "features/character/details/rules/player_progress.h"
#include "features/character/jobs/rules/job_skill_repository.h"
#include "features/character/stats/combat_power_value_view.h"
#include "features/character/stats/parameter_list_view.h"
#include "features/character/stats/rules/observable_parameter.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/unlocks/content_transition.h"
#include "master/master_util.h"
#include "net/api/guild_api.h"
#include "net/api/ranking_api.h"
#include "net/cache_latest_api_result.h"
#include "pmaster/job.pb.h"
#include "proto/arena.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/guild.pb.h"
#include "ui/controls/progress_view.h"
#include "ui/dialogs/open_closable.h"

namespace character {

// The dialog's result is the content that the player wants to open.
class InformationDialogView : public ui::ClosableDialogView<std::optional<common::ContentType::Enum>> {
 public:
  void Connect(const app::StoredContext& stored) {
    total = std::make_unique<ObservableParameter>(stored);
    subscriptions << total->ObservePowerChanged().Subscribe([this](uint32_t power) { powerView->SetValue(power); });
    subscriptions << total->ObserveParameterChanged().Subscribe(
        [this](const ParameterSet& values) { parameterListView->SetParameters(DisplayParameter::Basics(), values); });
    subscriptions << stored.ObserveStoredDataDelta().StartWith(nullptr).Subscribe([this, &stored](const auto&) {
      ShowJob(PlayerJob::CurrentJob(), stored);
      ShowCollections(stored);
      ShowGuild(stored);
      arenaRankView->SetArena(stored);
    });
    Run(LoadArenaPlaceAsync());
    subscriptions
        << common::BadgePolling::Instance().ObserveState(common::ContentType::Achievement).Subscribe([this](int state) {
             achievementBadge->SetActive(state != 0);
           });
    ConnectButtons();
  }

 private:
  void ShowJob(const PlayerJob& job, const app::StoredContext& stored) {
    const auto levels = job.JobLvGroup();
    const auto row = std::ranges::find(levels, job.Level(), &pmaster::JobLvGroup::lv);
    jobNameText->SetText(job.Name());
    levelText->SetText(app::Term("Level", job.Level()));
    experienceSlider->SetValue(static_cast<float>(job.CurrentLevelExpRate()));
    basePowerText->SetText(app::ToCommaString(row == levels.end() ? 0 : (*row)->base_power()));
    jobListView->SetJobs(PlayerJob::GetAllJobs());
    skillView->SetProgress(PlayerProgress::SkillBoard(JobSkillRepository(stored).Find(job.JobId())));
  }

  void ShowCollections(const app::StoredContext& stored) {
    const uint32_t rank = std::max(1u, stored.Get<puser::Player>()->achievement_rank());
    achievementRankIcon->SetSprite(assets::ResourceContext::Instance().AchievementRankIcon(rank));
    achievementRankText->SetText(std::to_string(rank));
    elixirView->SetProgress(PlayerProgress::Elixirs(stored));
    animaView->SetProgress(PlayerProgress::Animas(stored));
    titleView->SetProgress(PlayerProgress::Titles(stored));
  }

  void ShowGuild(const app::StoredContext& stored) {
    const bool wasJoined = std::exchange(isJoined, app::IsInGuild(stored));
    guildView->SetState(IsGuildOpened(stored), isJoined);
    if (isJoined != wasJoined) guildRequests = isJoined ? LoadGuildAsync().Owned() : rx::Disposable();
  }

  engine::Task<> LoadGuildAsync() {
    const auto detail = co_await net::GuildApi::DetailAsync();
    if (IsDestroyed()) co_return;
    guildView->SetGuildDetail(*detail);
    const auto rankingId = master::MasterUtil::GetConstantValue<uint32_t>("guild_top_ranking_master_id");
    const auto ranking = co_await net::RankingApi::ListAsync(rankingId, /*limit=*/1, /*page=*/1);
    if (!IsDestroyed()) guildView->SetRanking(ranking->player_rank());
  }

  engine::Task<> LoadArenaPlaceAsync() {
    arenaRankView->SetRanking(0);
    const auto seasons = net::CacheLatestApiResult<proto::ArenaSeasonResponse>::Instance().Value();
    if (!seasons || seasons->current_season().id() == 0) co_return;
    const auto ranking = co_await net::ArenaApi::GetRanking(net::ArenaRankingType::All, /*limit=*/1, /*page=*/1,
                                                            seasons->current_season().id());
    arenaRankView->SetRanking(ranking->ranking());
  }

  void ConnectButtons() {
    using common::ContentType;
    const std::pair<const engine::Ref<engine::Button>&, ContentType::Enum> ways[] = {
        {jobButton, ContentType::Class},
        {skillButton, ContentType::Class},
        {guildButton, ContentType::Guild},
        {achievementButton, ContentType::Achievement},
        {elixirButton, ContentType::TechnicalTraining},
        {arenaButton, ContentType::Arena},
        {animaButton, ContentType::Anima},
        {titleButton, ContentType::CharacterTitle}};
    for (const auto& [button, content] : ways)
      subscriptions << button->ObserveClick().Subscribe([this, content](auto) { SendResult(content); });
    subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  }

  engine::Ref<engine::Text> jobNameText{this, "jobNameText"}, levelText{this, "levelText"};
  engine::Ref<engine::Slider> experienceSlider{this, "experienceSlider"};
  engine::Ref<CombatPowerValueView> powerView{this, "powerView"};
  engine::Ref<engine::Text> basePowerText{this, "basePowerText"}, achievementRankText{this, "achievementRankText"};
  engine::Ref<engine::Image> achievementRankIcon{this, "achievementRankIcon"};
  engine::Ref<engine::SceneObject> achievementBadge{this, "achievementBadge"};
  engine::Ref<ParameterListView> parameterListView{this, "parameterListView"};
  engine::Ref<JobListView> jobListView{this, "jobListView"};
  engine::Ref<GuildView> guildView{this, "guildView"};
  engine::Ref<ArenaRankView> arenaRankView{this, "arenaRankView"};
  engine::Ref<ui::ProgressView> skillView{this, "skillView"}, elixirView{this, "elixirView"};
  engine::Ref<ui::ProgressView> animaView{this, "animaView"}, titleView{this, "titleView"};
  engine::Ref<engine::Button> jobButton{this, "jobButton"}, skillButton{this, "skillButton"};
  engine::Ref<engine::Button> guildButton{this, "guildButton"}, achievementButton{this, "achievementButton"};
  engine::Ref<engine::Button> arenaButton{this, "arenaButton"}, elixirButton{this, "elixirButton"};
  engine::Ref<engine::Button> animaButton{this, "animaButton"}, titleButton{this, "titleButton"};

  std::unique_ptr<ObservableParameter> total;
  bool isJoined = false;
  rx::SerialDisposable guildRequests;
};

rx::Disposable InformationDialog::Open() {
  const auto jump = [](common::ContentType::Enum content) {
    // The next scene removes the dialog without its closing sound.
    if (common::ContentTransition::Jump(content)) audio::SeHelper::SubMenuClose();
  };
  return ui::OpenChoice<InformationDialogView>([](auto& view) { view.Connect(app::StoredContext::Instance()); }, jump);
}

}  // namespace character
