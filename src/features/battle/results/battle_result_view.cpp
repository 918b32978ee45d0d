#include "features/battle/results/battle_result_view.h"

#include "app/save_data/save_data.h"
#include "engine/graphics/render_texture.h"
#include "engine/loop/callback_list.h"
#include "engine/rx/time.h"
#include "engine/scene/build.h"
#include "engine/task/waits.h"
#include "features/battle/results/pages/arena_pages.h"
#include "features/battle/results/pages/common_page.h"
#include "features/battle/results/pages/experience_pages.h"
#include "features/battle/results/pages/party_members_page.h"
#include "features/battle/results/pages/point_pages.h"
#include "features/battle/results/pages/ranking_pages.h"
#include "features/battle/results/pages/reward_pages.h"
#include "features/battle/results/pages/time_pages.h"
#include "features/battle/results/pages/tower_buttons_page.h"
#include "master/master_util.h"
#include "scene/args/battle_result_args.h"
#include "scene/back_key/back_key_event.h"
#include "ui/alerts/alert_dialog.h"

namespace battle {
namespace {

using engine::MadeAs;
using engine::Optional;

constexpr double kTapThrottle = 0.2;
constexpr double kRepeatBattleWait = 1;
// Moves the winners from the middle of the picture to the left, under the banner.
constexpr engine::Rect kCaptureCrop{0.32f, 0.17f, 0.68f, 0.68f};

// The parts, by BattleResultPages.
constexpr const char* kPages[] = {"commonPage",
                                  "experiencePage",
                                  "rewardsPage",
                                  "clearTimePage",
                                  "damageRankPage",
                                  "partyMembersPage",
                                  "reliefPointPage",
                                  "rankPage",
                                  "rankRewardPage",
                                  "arenaResultPage",
                                  "jobLvUpPage",
                                  "rankUpPage",
                                  "towerButtonsPage",
                                  "contributionRankPage",
                                  "monsterKillPointsPage",
                                  "riskPage",
                                  "timeAttackClearTimePage",
                                  "timeAttackBestTimePage",
                                  "timeAttackBestTimeRewardsPage",
                                  "rankEventPage"};

std::optional<double> AutoProceedSeconds(const scene::BattleResultArgs& args, const BattleResultSequence& sequence) {
  if (args.isRepeatBattle) return kRepeatBattleWait;
  if (!args.isAutoResult || !sequence.isSkippable) return std::nullopt;
  return master::MasterUtil::GetConstantValue<float>("battle_result_return_second", 3);
}

// Once. The abyss screen stores false before the first battle.
bool TakeFirstAbyssAlert(const BattleResultModel& model) {
  constexpr auto kKey = app::SaveDataKey::DungeonIsClearedFirstAbyss;
  auto& save = app::SaveData::Instance();
  if (model.battleType != proto::ContentsType::Abyss || save.GetData(kKey, true)) return false;
  save.SetData(kKey, true);
  return true;
}

}  // namespace

BattleResultView::BattleResultView()
    : battleCapture(this, "battleCapture"),
      skipResultButton(this, "skipResultButton"),
      tapNextButton(this, "tapNextButton"),
      tapNextLabel(this, "tapNextLabel"),
      rightGroupCanvas(this, "rightGroupCanvas"),
      commonPage(this, "commonPage", Optional, MadeAs<CommonPage>()),
      experiencePage(this, "experiencePage", Optional, MadeAs<ExperiencePage>()),
      rewardsPage(this, "rewardsPage", Optional, MadeAs<RewardsPage>()),
      clearTimePage(this, "clearTimePage", Optional, MadeAs<ClearTimePage>()),
      damageRankPage(this, "damageRankPage", Optional, MadeAs<DamageRankPage>()),
      partyMembersPage(this, "partyMembersPage", Optional, MadeAs<PartyMembersPage>()),
      reliefPointPage(this, "reliefPointPage", Optional, MadeAs<ReliefPointPage>()),
      rankPage(this, "rankPage", Optional, MadeAs<RankPage>()),
      rankRewardPage(this, "rankRewardPage", Optional, MadeAs<RankRewardPage>()),
      arenaResultPage(this, "arenaResultPage", Optional, MadeAs<ArenaResultPage>()),
      jobLvUpPage(this, "jobLvUpPage", MadeAs<JobLvUpPage>()),
      rankUpPage(this, "rankUpPage", MadeAs<RankUpPage>()),
      towerButtonsPage(this, "towerButtonsPage"),
      contributionRankPage(this, "contributionRankPage", Optional, MadeAs<ContributionRankPage>()),
      monsterKillPointsPage(this, "monsterKillPointsPage", Optional, MadeAs<MonsterKillPointsPage>()),
      riskPage(this, "riskPage", Optional, MadeAs<RiskPage>()),
      timeAttackClearTimePage(this, "timeAttackClearTimePage", Optional, MadeAs<TimeAttackClearTimePage>()),
      timeAttackBestTimePage(this, "timeAttackBestTimePage", Optional, MadeAs<TimeAttackBestTimePage>()),
      timeAttackBestTimeRewardsPage(this, "timeAttackBestTimeRewardsPage", Optional, MadeAs<RewardsPage>()),
      rankEventPage(this, "rankEventPage", Optional, MadeAs<RankEventPage>()) {}
BattleResultView::~BattleResultView() = default;

engine::Layout BattleResultView::LayoutFor(const std::vector<BattleResultPages>& pages) {
  using enum BattleResultPages;
  engine::Layout layout;
  for (size_t i = 0; i < std::size(kPages); ++i) {
    const auto page = static_cast<BattleResultPages>(i);
    const bool isAlwaysThere = page == JobLvUpPage || page == RankUpPage || page == TowerButtonsPage;
    if (!isAlwaysThere && std::ranges::find(pages, page) == pages.end())
      layout = layout.With(kPages[i], engine::Layout(nullptr));
  }
  return layout;
}

void BattleResultView::Setup(const scene::BattleResultArgs& args, BattleResultModel result,
                             const BattleResultSequence& sequence) {
  model = std::move(result);
  autoProceedSeconds = AutoProceedSeconds(args, sequence);
  battleCapture->SetTexture(args.battleCapture);
  battleCapture->SetUVRect(kCaptureCrop);
  battleCapture->Object().SetActive(args.battleCapture != nullptr);
  skipResultButton->Object().SetActive(sequence.isSkippable);

  const auto close = [this](auto...) { closed.OnNext({}); };
  subscriptions << skipResultButton->ObserveClick().Subscribe(close);
  subscriptions << towerButtonsPage->ObserveLeave().Subscribe(close);
  subscriptions << scene::BackKeyEvent::PushEventListenerOnBackKeyClicked(close);
  subscriptions << tapNextButton->ObserveClick().Throttle(kTapThrottle).Subscribe([this](auto) { doProceed = true; });
  Run(RunPages(sequence.pages, TakeFirstAbyssAlert(*model)));
}

void BattleResultView::EndEntry() { towerButtonsPage->EndEntry(); }

engine::Task<> BattleResultView::RunPages(std::vector<BattleResultPages> sequence, bool showsFirstAbyssAlert) {
  for (const auto id : sequence)
    co_await RequestPage(engine::Part<BattleResultPage>(*this, kPages[static_cast<size_t>(id)]));
  if (showsFirstAbyssAlert) co_await ui::Inform(app::Term("Dungeon/AlertClearedFirstAbyss"), app::Term("OK"));
  // The router ignores a request while it is busy.
  co_await engine::Until(
      [] { return app::SharedInteractableMask::Instance().Mask() < app::InteractableMask::Transition; });
  closed.OnNext({});
}

engine::Task<> BattleResultView::RequestPage(BattleResultPage& page) {
  PageFlow flow{.shouldShow = false};
  engine::RunContained([&] { flow = page.Setup(*model); });  // a page that fails is logged and passed over
  if (!flow.shouldShow) co_return;

  for (auto* const panel : Panels()) {
    if (flow.isPopup) panel->Clear();
    if (flow.shouldClear) panel->Hide();
  }
  jobLvUpPage->Hide();
  rankUpPage->Hide();
  rightGroupCanvas->SetInteractable(!flow.isPopup);
  rightGroupCanvas->SetBlocksRaycasts(!flow.isPopup);
  co_await page.Show();
  if (flow.shouldWait) co_await Hold(flow.shouldProceed);
}

engine::Task<> BattleResultView::Hold(bool offersTap) {
  const auto now = [] { return engine::FrameLoop::Current().Time().game; };
  const double begin = now();
  doProceed = false;
  ShowTapToProceed(offersTap);
  co_await engine::Until([&] { return doProceed || (autoProceedSeconds && now() - begin >= *autoProceedSeconds); });
  ShowTapToProceed(false);
}

void BattleResultView::ShowTapToProceed(bool isShown) {
  tapNextButton->Object().SetActive(isShown);
  tapNextLabel->SetActive(isShown);
}

// The pages on the right, which replace each other. The banner and the times on the left stay.
std::vector<BattleResultPage*> BattleResultView::Panels() const {
  return rightGroupCanvas->Object().GetAllInChildren<BattleResultPage>();
}

}  // namespace battle
