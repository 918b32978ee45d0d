/*
 * Runs the title screen. StartAsync makes the repository and the list, builds the tabs and
 * subscribes to the repository's changes. Clicks in rows go through the commands subject to
 * Execute, which follows a link or calls the server; the views then follow the repository's state
 * rather than the command itself. The tabs share one list, and shown tells whose titles it holds.
 */
#include "features/social/titles/player_title_scene_root.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "audio/bgm_helper.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/rewards/dialogs/combat_power_detail_dialog_view.h"
#include "features/common/unlocks/content_transition.h"
#include "features/social/titles/performance_to_gain_player_title.h"
#include "net/api/bonus_api.h"
#include "scene/navigation/scene.h"
#include "ui/tabs/tab_button_view.h"

namespace social {

using app::Term;
using character::ParameterFactory;
using net::CharacterTitleApi;

engine::Task<> PlayerTitleSceneRoot::StartAsync(scene::Scene& scene) {
  // Must be set before SetUpTabs, because selecting a tab leads to ShowTab, which writes the
  // category to it.
  arg = scene.GetOrMakeArg<PlayerTitleArg>();
  scene.SetArg(arg);
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = Term("PlayerTitle/LabelHonorificTitle"),
                                        .type = common::ContentType::CharacterTitle,
                                        .help = proto::FunctionalTutorialID::Title});

  // SetUpTabs reads the repository and ShowTab fills the list, so both must exist before the tabs
  // are set up.
  titles.emplace(app::StoredContext::Instance(), common::BadgePolling::Instance().ObserveEverySecond());
  list.emplace(*scrollView);
  SetUpTabs();
  subscriptions << titles->ObserveActivePlayerTitle().Subscribe([this](const auto* title) { ShowActive(title); });
  subscriptions << titles->ObserveChanged().Subscribe([this](auto) { ShowChanges(); });
  subscriptions << combatPowerDetailButton->ObserveClick().Subscribe([this](auto) { OpenPowerDetails(); });
  RunOn(rx::Observable<PlayerTitleCommand>(commands),
        [this](const PlayerTitleCommand& command) { return Execute(command); });
  return engine::Finished();
}

void PlayerTitleSceneRoot::SetUpTabs() {
  std::vector<ui::TabNodePtr> nodes;
  for (const PlayerTitleCategory& category : titles->GetCategories()) {
    const auto node = std::make_shared<ui::TabButtonGroupNode>(category.definition->name);
    // Filtered and sorted once, here: a title that is got later changes its row but keeps its
    // place.
    tabs.push_back({&category, VisibleTitles(category), node});
    nodes.push_back(node);
  }
  upperTabButtonGroup->Setup(nodes);
  // A second loop, because the callbacks keep references to elements of tabs, which push_back
  // above could still have moved.
  for (Tab& tab : tabs) {
    upperTabButtonGroup->FindView(tab.node)->Object().SetName("Category" +
                                                              std::to_string(tab.category->definition->id));
    subscriptions << tab.node->onSelect.Subscribe([this, &tab](auto) { ShowTab(tab); });
  }

  // With categories 5, 4 and 3, an argument of 4 opens the second tab; 0 matches none of them, so
  // the first opens.
  const auto wanted =
      std::ranges::find(tabs, arg->titleCategory, [](const Tab& tab) { return tab.category->definition->id; });
  if (!tabs.empty()) upperTabButtonGroup->SelectNode(wanted == tabs.end() ? tabs.front().node : wanted->node);
}

void PlayerTitleSceneRoot::ShowTab(Tab& tab) {
  // Saves the position of the tab being left while the list still holds its titles, so a tab left
  // at 300 opens there again. At the first call there is none to save.
  if (shown) shown->position = scrollView->GetContentPosition();
  shown = &tab;
  arg->titleCategory = tab.category->definition->id;
  list->SetList(
      tab.titles,
      [this](PlayerTitleListItem& row, const PlayerTitle* title) {
        row.SetPlayerTitle(*title);
        row.OnCommand([this](const PlayerTitleCommand& command) { commands.OnNext(command); });
      },
      {}, true);
  scrollView->MoveToTargetPosition(tab.position);
}

void PlayerTitleSceneRoot::ShowActive(const PlayerTitleDefinition* title) {
  ownerView->Object().SetActive(title != nullptr);
  noticeOfNoTitle->SetActive(!title);
  if (title) ownerView->SetPlayerTitle(*title);
}

void PlayerTitleSceneRoot::ShowChanges() {
  for (const Tab& tab : tabs)
    tab.node->isShowBadge =
        std::ranges::any_of(tab.titles, [](const PlayerTitle* title) { return title->State().CanGet(); });
  combatPowerDifferenceValueText->SetText(app::ToCommaString(titles->TotalBuff().combatPowerDifference));
}

void PlayerTitleSceneRoot::OpenPowerDetails() const {
  std::map<proto::TargetParam::Enum, double> gains;
  const PlayerTitleBuff buff = titles->TotalBuff();
  // Truncate drops the fraction: 12.7 is passed on as 12.
  for (const auto& entry : buff.details.Values())
    gains[static_cast<proto::TargetParam::Enum>(entry.definition->key)] =
        static_cast<double>(entry.ValueDifference().Truncate());
  ui::OpenClosable<common::CombatPowerDetailDialogView>([gains](auto& view) { view.Setup(gains); }).Forget();
}

engine::Task<> PlayerTitleSceneRoot::Execute(PlayerTitleCommand command) {
  switch (command.kind) {
    case PlayerTitleCommand::GoToRelatedContent:
      common::ContentTransition::JumpToLink(command.title->relatedContent);
      break;
    case PlayerTitleCommand::Get:
      co_await Get(command.title->id);
      break;
    case PlayerTitleCommand::Activate:
      co_await CharacterTitleApi::SetAsync(command.title->id);
      break;
    case PlayerTitleCommand::Deactivate:
      // Id 0 matches no title, so the repository then has no active one.
      co_await CharacterTitleApi::SetAsync(0);
      break;
  }
}

// Gets the title and shows what it added. The first reported difference is kept; if none has
// arrived by the end of the request, no dialog opens.
engine::Task<> PlayerTitleSceneRoot::Get(uint32_t titleId) {
  // Taken before the request, since the new title's bonus would be part of a later value.
  const uint32_t powerBefore = ParameterFactory::CreateByTotal({.useCache = true})->Power();
  std::optional<PlayerTitlePossessionDifference> gain;
  // Listens before the request starts, as the difference can be reported while it runs. The guard
  // is declared after gain, so it is destroyed first and the callback can't write to a dead
  // variable.
  const rx::Guard listening(titles->ObservePossessionDifference().Subscribe([&gain](const auto& difference) {
    if (!gain) gain = difference;
  }));
  co_await CharacterTitleApi::UnlockAsync(titleId);
  if (gain) co_await PerformanceToGainPlayerTitle::Play(*gain, powerBefore, character::TotalFightingPower());
}

}  // namespace social
