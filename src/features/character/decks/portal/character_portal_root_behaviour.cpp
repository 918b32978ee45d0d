/*
 * Wires the buttons of the portal scene to their destinations when the scene starts. The character
 * and accessory buttons jump to the same detail scene with different arguments, while the content
 * buttons go through ContentTransition with an argument picked by their type. Some content buttons
 * also follow a polled badge state. All of it hangs on subscriptions made once in StartAsync, so
 * nothing here runs again until a click or a new badge state arrives.
 */
#include "features/character/decks/portal/character_portal_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/character/details/character_detail_arg.h"
#include "features/character/details/information/information_dialog.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/unlocks/content_transition.h"
#include "scene/args/character_args.h"

namespace character {
namespace {

using client::ContentType;

// Synthetic and Rune share the blacksmith's parameter type and differ only in the subtitle:
// Synthetic gives UnitSynthetic, Rune gives RuneAttach. Any other type gets null, meaning that no
// argument is passed for it.
scene::SceneArgPtr PortalArgumentFor(ContentType::Enum type) {
  using Menu = scene::BlacksmithSceneParameter::SubTitleType;
  if (type != ContentType::Synthetic && type != ContentType::Rune) return nullptr;
  const auto arg = std::make_shared<scene::BlacksmithSceneParameter>();
  arg->subTitle = type == ContentType::Synthetic ? Menu::UnitSynthetic : Menu::RuneAttach;
  return arg;
}

// Types left out here are never subscribed to the polling, so a new content type with a badge has
// to be added to this list.
bool HasPortalBadge(ContentType::Enum type) {
  return type == ContentType::Class || type == ContentType::Enhancement || type == ContentType::Synthetic;
}

}  // namespace

engine::Task<> CharacterPortalRootBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Field/CorpsManagementShort"),
                                        .type = ContentType::CorpsManagement,
                                        .help = proto::FunctionalTutorialID::CorpsManagement});

  subscriptions << characterListMenuButton->ObserveClick().Subscribe(
      [](auto) { scene::Transition::Jump("character_detail", CharacterDetailArg::ForCharacter()); });
  subscriptions << accessoryListMenuButton->ObserveClick().Subscribe(
      [](auto) { scene::Transition::Jump("character_detail", CharacterDetailArg::ForAccessory()); });
  subscriptions << informationButton->ObserveClick().Subscribe([](auto) { InformationDialog::Open().Forget(); });
  for (const auto& button : contentButtons) {
    // The argument is built at the click, so each jump gets a fresh object.
    subscriptions << button->ObserveClicked().Subscribe(
        [](ContentType::Enum type) { common::ContentTransition::Jump(type, PortalArgumentFor(type)); });
    if (!HasPortalBadge(button->Type())) continue;
    // The handler holds its own copy of the reference and tests it at each state, because a state
    // can arrive after the button has been destroyed.
    subscriptions << common::BadgePolling::Instance().ObserveState(button->Type()).Subscribe([button](int state) {
      if (button) button->SetBadgeQuantity(state);
    });
  }
  // Nothing above is awaited, so the task is already complete when it is returned.
  return engine::Finished();
}

}  // namespace character
