#include "features/goals/events/portal/event_portal_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "features/common/header/header_menu_presenter.h"
#include "pmaster/event.pb.h"
#include "scene/action_logs/action_log.h"
#include "scene/args/economy_args.h"
#include "scene/navigation/transition.h"

namespace goals {

using app::AppDateTime;
using app::Term;
using common::ContentType;

// ---- an entry of the list

void EventPortalEventListNodeView::UpdateEventState(const EventPortalPage& page, engine::DateTime now) {
  const EventState state = page.StateAt(now);
  const bool isBefore = state == EventState::PreEvent;
  rootEventState->SetActive(state != EventState::InProgress);
  textEventState->SetText(Term(isBefore ? "Event/EventStateScheduled" : "Event/EventStateFinished"));
  const uint32_t picture = isBefore ? page.group->notice_banner_resource_id() : page.group->banner_resource_id();
  if (std::exchange(shownPicture, picture) != picture) nodeImage->SetAssetPath(std::to_string(picture));
}

// ---- the screen

EventPortalRootBehaviour::EventPortalRootBehaviour() = default;
EventPortalRootBehaviour::~EventPortalRootBehaviour() = default;

engine::Task<> EventPortalRootBehaviour::StartAsync(scene::Scene& scene) {
  arg = scene.GetOrMakeArg<scene::EventPortalArgs>();
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = Term("Event/EventPortal"), .type = ContentType::EventPortal});

  pages = FindEventPortalPages(AppDateTime::Now());
  rootEmpty->SetActive(pages.empty());
  rootMain->SetActive(!pages.empty());
  if (!pages.empty()) ShowList();

  subscriptions << buttonJumpEventReward->ObserveClick().Subscribe([](auto) {
    scene::ActionLog::Send(scene::ActionLog::CreateSceneJump(ContentType::EventPortal, ContentType::Event, 0));
    scene::Transition::Jump("event");
  });
  return engine::Finished();
}

void EventPortalRootBehaviour::ShowList() {
  nodes.emplace(*leftList);
  std::vector<const EventPortalPage*> entries;
  for (const auto& page : pages) entries.push_back(&page);
  nodes->SetList(
      std::move(entries),
      [this](auto& node, const EventPortalPage* page) {
        node.UpdateEventState(*page, AppDateTime::Now());
        node.SetSelect(page->group->id() == arg->selectEventGroupId);
      },
      [this](auto& node, const EventPortalPage*) {
        taps << node.ObserveTapButton().Subscribe([this, &node](auto) {
          if (const auto* const pair = nodes->GetPair(node)) Select(pair->model->group->id());
        });
      });
  leftList->MoveToTargetPosition(arg->listPosition);
  Select(arg->selectEventGroupId);

  subscriptions << rx::Interval(1).Subscribe([this](auto) {
    for (const auto& [node, page] : nodes->GetPairs()) {
      if (node) node->UpdateEventState(*page, AppDateTime::Now());
    }
  });
}

void EventPortalRootBehaviour::Select(uint32_t groupId) {
  const auto found = std::ranges::find(pages, groupId, [](const auto& page) { return page.group->id(); });
  const EventPortalPage& page = found == pages.end() ? pages.front() : *found;
  arg->selectEventGroupId = page.group->id();
  pageView->Setup(page);
  for (const auto& [node, shown] : nodes->GetPairs()) {
    if (node) node->SetSelect(shown == &page);
  }
}

void EventPortalRootBehaviour::Destroyed() {
  if (nodes) arg->listPosition = leftList->GetContentPosition();
}

}  // namespace goals
