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
#include "scene/args/battle_args.h"
#include "scene/back_key_event.h"
#include "ui/alerts/alert_dialog.h"

namespace battle {
namespace {

using engine::MadeAs;
using engine::Optional;

constexpr double kTapThrottle = 0.2;
constexpr double kRepeatBattleWait = 1;
// The part of the picture that is shown. It places the winners on the left, below the banner.
constexpr engine::Rect kCaptureCrop{0.32f, 0.17f, 0.68f, 0.68f};

using PageRefs = std::deque<engine::Ref<BattleResultPage>>;

template <class Page>
void DeclarePage(PageRefs& pages, engine::FieldOwner* view, const char* part) {
  pages.emplace_back(view, part, Optional, MadeAs<Page>());
}

struct PageRow {
  BattleResultPages id;
  const char* part;
  void (*declare)(PageRefs& pages, engine::FieldOwner* view,
                  const char* part) = nullptr;  // null: the page is a member of the view
};
using PageId = BattleResultPages;
constexpr PageRow kPages[] = {
    {PageId::CommonPage, "commonPage", &DeclarePage<CommonPage>},
    {PageId::ExperiencePage, "experiencePage", &DeclarePage<ExperiencePage>},
    {PageId::RewardsPage, "rewardsPage", &DeclarePage<RewardsPage>},
    {PageId::ClearTime, "clearTimePage", &DeclarePage<ClearTimePage>},
    {PageId::DamageRankPage, "damageRankPage", &DeclarePage<DamageRankPage>},
    {PageId::PartyMembersPage, "partyMembersPage", &DeclarePage<PartyMembersPage>},
    {PageId::ReliefPointPage, "reliefPointPage", &DeclarePage<ReliefPointPage>},
    {PageId::RankPage, "rankPage", &DeclarePage<RankPage>},
    {PageId::RankRewardPage, "rankRewardPage", &DeclarePage<RankRewardPage>},
    {PageId::ArenaResultPage, "arenaResultPage", &DeclarePage<ArenaResultPage>},
    {PageId::JobLvUpPage, "jobLvUpPage"},
    {PageId::RankUpPage, "rankUpPage"},
    {PageId::TowerButtonsPage, "towerButtonsPage"},
    {PageId::ContributionRankPage, "contributionRankPage", &DeclarePage<ContributionRankPage>},
    {PageId::MonsterKillPointsPage, "monsterKillPointsPage", &DeclarePage<MonsterKillPointsPage>},
    {PageId::RiskPage, "riskPage", &DeclarePage<RiskPage>},
    {PageId::TimeAttackClearTimePage, "timeAttackClearTimePage", &DeclarePage<TimeAttackClearTimePage>},
    {PageId::TimeAttackBestTimePage, "timeAttackBestTimePage", &DeclarePage<TimeAttackBestTimePage>},
    {PageId::TimeAttackBestTimeRewardsPage, "timeAttackBestTimeRewardsPage", &DeclarePage<RewardsPage>},
    {PageId::RankEventPage, "rankEventPage", &DeclarePage<RankEventPage>}};

std::optional<double> AutoProceedSeconds(const scene::BattleResultArgs& args, const BattleResultSequence& sequence) {
  if (args.isRepeatBattle) return kRepeatBattleWait;
  if (!args.isAutoResult || !sequence.isSkippable) return std::nullopt;
  return master::MasterUtil::GetConstantValue<float>("battle_result_return_second", 3);
}

// The router ignores requests while it is busy, for example with the entry into a battle.
bool CanLeave() { return app::SharedInteractableMask::Instance().Mask() < app::InteractableMask::Transition; }

// Returns true only once. The abyss screen saves `false` before the first battle.
bool TakeFirstAbyssAlert(const BattleResultModel& model) {
  constexpr auto kKey = app::SaveDataKey::DungeonIsClearedFirstAbyss;
  auto& save = app::SaveData::Instance();
  if (model.battleType != proto::ContentsType::Abyss || save.GetData(kKey, true)) return false;
  save.SetData(kKey, true);
  return true;
}

}  // namespace

BattleResultView::BattleResultView() {
  for (const auto& [id, part, declare] : kPages) {
    if (declare) declare(otherPages, this, part);
  }
}
BattleResultView::~BattleResultView() = default;

engine::Layout BattleResultView::LayoutFor(const std::vector<BattleResultPages>& pages) {
  engine::Layout layout;
  for (const auto& [id, part, declare] : kPages) {
    if (declare && std::ranges::find(pages, id) == pages.end()) layout = layout.With(part, engine::Layout(nullptr));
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
  subscriptions << scene::BackKeyEvent::PushEventListenerOnBackKeyClicked([this] {
    if (CanLeave()) closed.OnNext({});
  });
  backKeyRequests = scene::BackKeyEvent::Count();
  subscriptions << tapNextButton->ObserveClick().Throttle(kTapThrottle).Subscribe([this](auto) { doProceed = true; });
  Run(RunPages(sequence.pages, TakeFirstAbyssAlert(*model)));
}

void BattleResultView::EndEntry() { towerButtonsPage->EndEntry(); }

engine::Task<> BattleResultView::RunPages(std::vector<BattleResultPages> sequence, bool showsFirstAbyssAlert) {
  for (const auto id : sequence)
    co_await RequestPage(engine::Part<BattleResultPage>(*this, std::ranges::find(kPages, id, &PageRow::id)->part));
  if (showsFirstAbyssAlert) co_await ui::Inform(app::Term("Dungeon/AlertClearedFirstAbyss"), app::Term("OK"));
  co_await engine::Until(CanLeave);
  closed.OnNext({});
}

engine::Task<> BattleResultView::RequestPage(BattleResultPage& page) {
  PageFlow flow{.shouldShow = false};
  engine::RunContained([&] { flow = page.Setup(*model); });  // a page that throws is logged and skipped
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
  double begin = now();
  doProceed = false;
  ShowTapToProceed(offersTap);
  co_await engine::Until([&] {
    // The automatic wait starts again while the player has a profile or a reward open. Dialogs that were open before,
    // such as the settings of a repeat run, don't count.
    backKeyRequests = std::min(backKeyRequests, scene::BackKeyEvent::Count());
    if (scene::BackKeyEvent::Count() > backKeyRequests) begin = now();
    return doProceed || (autoProceedSeconds && now() - begin >= *autoProceedSeconds);
  });
  ShowTapToProceed(false);
}

void BattleResultView::ShowTapToProceed(bool isShown) {
  tapNextButton->Object().SetActive(isShown);
  tapNextLabel->SetActive(isShown);
}

// The pages on the right, which replace each other. The banner and the times on the left stay visible.
std::vector<BattleResultPage*> BattleResultView::Panels() const {
  return rightGroupCanvas->Object().GetAllInChildren<BattleResultPage>();
}

}  // namespace battle
