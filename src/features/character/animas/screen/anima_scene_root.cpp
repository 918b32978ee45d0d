#include "features/character/animas/screen/anima_scene_root.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/character/animas/screen/animas_level_up_dialog.h"
#include "features/character/animas/screen/transition_target_select_dialog.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/rewards/item_get.h"
#include "features/common/unlocks/content_transition.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "net/api/job_api.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/nocontent.pb.h"
#include "scene/links/content_scene_transition.h"
#include "scene/tutorials/tutorial_context.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/shown_view.h"
#include "ui/tabs/tab_button_view.h"

namespace character {

using app::Term;
using engine::Task;

AnimaSceneRoot::AnimaSceneRoot() : stages(app::StoredContext::Instance()) {}

Task<> AnimaSceneRoot::StartAsync(scene::Scene& scene) {
  args = scene.GetOrMakeArg<scene::AnimaArgs>();
  scene.SetArg(args);
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(
      scene, *header,
      {.title = Term("Anima/Anima"), .type = common::ContentType::Anima, .help = proto::FunctionalTutorialID::Anima});
  for (const AnimaCategory& category : categories) {
    if (category.IsOpened())
      tabs.push_back({&category, std::make_shared<ui::TabButtonGroupNode>(category.name), category.HasBadge()});
  }
  SortCategoryTabs();
  const scene::AnimaArgs restored = *args;
  const auto last = std::ranges::find(tabs, restored.selectLeftTabId, [](const auto& tab) { return tab.category->id; });
  if (last != tabs.end()) {
    SelectCategory(*last->category);
    SelectArea(std::min(restored.selectUpperTabIndex, currentCategory->areas.size() - 1));
  } else if (!tabs.empty()) {
    SelectCategory(*tabs.front().category);
    const auto badged = std::ranges::find_if(currentCategory->areas, &AnimaArea::HasBadge);
    if (badged != currentCategory->areas.end())
      SelectArea(static_cast<size_t>(badged - currentCategory->areas.begin()));
  } else {
    Refresh();
  }

  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().Subscribe(
      [this](const auto&) { Refresh(); });
  subscriptions << buttonToPutAll->ObserveClick().Subscribe(
      [this](auto) { requests.OnNext([this] { return PutAll(); }); });
  subscriptions << rewardsView->ObserveReceiveReward().Subscribe(
      [this](const auto* step) { requests.OnNext([this, step] { return ReceiveReward(step); }); });
  RunOn(rx::Observable<Action>(requests), [](const Action& action) { return action(); });
  scene.Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::Anima));
  return engine::Finished();
}

// ---- tabs

void AnimaSceneRoot::SortCategoryTabs() {
  std::ranges::stable_sort(
      tabs, {}, [this](const CategoryTab& tab) { return std::pair(!tab.hasBadge, tab.category - categories.data()); });
  std::vector<ui::TabNodePtr> nodes;
  categorySelections.Clear();
  for (const CategoryTab& tab : tabs) {
    nodes.push_back(tab.node);
    categorySelections << tab.node->onSelect.Subscribe([this, tab](auto) { SelectCategory(*tab.category); });
  }
  categoryTabs->Setup(nodes);
  for (const CategoryTab& tab : tabs) {
    categoryTabs->FindView(tab.node)->Object().SetName("Category" + std::to_string(tab.category->id));
    if (tab.category == currentCategory) categoryTabs->SelectNode(tab.node, false);
  }
}

// Shows its first area.
void AnimaSceneRoot::SelectCategory(const AnimaCategory& category) {
  currentCategory = &category;
  args->selectLeftTabId = category.id;
  const auto tab = std::ranges::find(tabs, &category, &CategoryTab::category);
  categoryTabs->SelectNode(tab->node, false);

  areaNodes.clear();
  areaSelections.Clear();
  for (const AnimaArea& area : category.areas) {
    const auto node = areaNodes.emplace_back(
        std::make_shared<ui::TabButtonGroupNode>(Term("Anima/AreaTabLabelPlaceholder", area.name)));
    areaSelections << node->onSelect.Subscribe([this, index = areaNodes.size() - 1](auto) { SelectArea(index); });
  }
  upperTabButtonGroup->Setup(areaNodes);
  for (size_t i = 0; i < areaNodes.size(); ++i)
    upperTabButtonGroup->FindView(areaNodes[i])->Object().SetName("Area" + std::to_string(category.areas[i].id));
  SelectArea(0);
}

void AnimaSceneRoot::SelectArea(size_t index) {
  args->selectUpperTabIndex = index;
  currentArea = &currentCategory->areas[index];
  upperTabButtonGroup->SelectNode(areaNodes[index], false);
  animaNodeScrollView->MoveToTargetPosition({});
  Refresh();
}

// ---- showing

void AnimaSceneRoot::Refresh() {
  RefreshTabs();
  ShowAnimas();
  buttonToPutAll->SetInteractable(currentArea && currentArea->CanPut());
  rewardsView->Object().SetActive(currentArea != nullptr);
  if (currentArea) rewardsView->SetArea(*currentArea);
}

void AnimaSceneRoot::RefreshTabs() {
  bool hasLostBadge = false;
  for (CategoryTab& tab : tabs) {
    const AnimaCategory& category = *tab.category;
    const bool hadBadge = std::exchange(tab.hasBadge, category.HasBadge());
    hasLostBadge |= hadBadge && !tab.hasBadge;
    tab.node->isShowBadge = tab.hasBadge;
    tab.node->tabName = category.HasRewards()
                            ? Term("Anima/CategoryProgress", category.name, category.Progress().ToPercentageString())
                            : category.name;
  }
  for (size_t i = 0; i < areaNodes.size(); ++i) areaNodes[i]->isShowBadge = currentCategory->areas[i].HasBadge();
  if (hasLostBadge) SortCategoryTabs();
}

void AnimaSceneRoot::ShowAnimas() {
  Animas shown;
  if (currentArea) {
    for (const Anima& anima : currentArea->animas)
      if (anima.IsOpened()) shown.push_back(&anima);
  }
  const auto position = animaNodeScrollView->GetContentPosition();
  const auto fill = [this, shown](engine::SceneObject& cell, int index) {
    const Anima& anima = *shown[static_cast<size_t>(index)];
    cell.Get<AnimaView>()->SetAnima(anima, [this, &anima](AnimaView::Action action) { Handle(anima, action); });
  };
  animaNodeScrollView->UseCells<AnimaView>();
  animaNodeScrollView->ResetList(static_cast<int>(shown.size()), fill, {}, true);
  animaNodeScrollView->MoveToTargetPosition(position);
}

// ---- what the player does

void AnimaSceneRoot::Handle(const Anima& anima, AnimaView::Action action) {
  if (action == AnimaView::Action::Put) return requests.OnNext([this, &anima] { return PutOne(&anima); });
  const auto goTo = [this](uint32_t stageId) { requests.OnNext([this, stageId] { return GoTo(stageId); }); };
  if (anima.TriggerQuestStage())
    targetDialog = TransitionTargetSelectDialogView::Open(anima, goTo);
  else
    goTo(anima.RelatedStage()->id());
}

Task<> AnimaSceneRoot::PutOne(const Anima* anima) {
  const uint32_t used = co_await Put({anima});
  co_await ui::Inform(Term("Anima/RegistrationCompleted", anima->Token().name, used));
}

Task<> AnimaSceneRoot::PutAll() {
  Animas targets;
  for (const Anima& anima : currentArea->animas) {
    if (anima.OwnedTokenQuantity() != 0) targets.push_back(&anima);
  }
  const uint32_t used = co_await Put(std::move(targets));
  co_await ui::Inform(Term("Anima/MassRegistrationCompleted", used));
}

Task<uint32_t> AnimaSceneRoot::Put(Animas targets) {
  std::vector<uint32_t> ids;
  std::vector<AnimaTokenPuttingEvent> events;
  for (const Anima* anima : targets) {
    ids.push_back(anima->Id());
    events.push_back({anima, anima->PutTokenQuantity(), 0});
  }
  const uint32_t powerBefore = TotalFightingPower();
  co_await net::AnimaApi::Put(ids);
  if (IsDestroyed()) throw engine::Cancelled();

  uint32_t used = 0;
  for (AnimaTokenPuttingEvent& event : events) {
    event.current = event.anima->PutTokenQuantity();
    used += event.current - event.previous;
  }
  std::erase_if(events, [](const AnimaTokenPuttingEvent& event) {
    const AnimaLevelTable& levels = event.anima->Levels();
    return levels.GetLevel(event.previous).index == levels.GetLevel(event.current).index;
  });
  if (events.empty()) co_return used;
  const ui::ShownView<AnimasLevelUpDialog> dialog(scene::Window::Instance().GetChild(scene::Window::Hierarchy::Dialog));
  co_await dialog->Play(std::move(events), {powerBefore, TotalFightingPower()});
  co_return used;
}

Task<> AnimaSceneRoot::ReceiveReward(const AnimaAreaRewardStep* step) {
  const AnimaArea& area = *currentArea;
  co_await net::AnimaApi::ReceiveAreaReward(area.id, step->key);
  const auto reward = std::ranges::find(area.rewards, step, &AnimaAreaReward::step)->definition;
  co_await common::ItemGet::Open(common::ToBonuses({reward}), {.rewardDeliveryType = reward.DeliveryType()});
}

Task<> AnimaSceneRoot::GoTo(uint32_t stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  const auto content = master::FindContents(*stage);
  const auto type = schema::Known<proto::ContentsType::Enum>(content->type());
  const auto* const progress = stages.Find(stageId);
  const bool isReached = progress && progress->State().Achieved();
  if (type != proto::ContentsType::GuildDungeon && !isReached)
    co_return co_await ui::Inform(Term("Anima/ErrorMessage_NotAchievedStage"));
  std::string problem;
  try {
    co_await scene::ContentSceneTransition::Jump(*stage);
  } catch (const scene::GuildMissingError&) {
    problem = Term("Anima/ErrorMessage_NotJoinedGuild");
  } catch (const engine::ArgumentError&) {
    problem = Term("NeedsNewerVersion");
  }
  if (!problem.empty()) co_await ui::Inform(problem);
}

}  // namespace character
