#include "features/character/decks/edit/character_deck_root_behaviour.h"

#include "app/stored_data/player_queries.h"
#include "audio/bgm_helper.h"
#include "features/character/decks/edit/main_deck_edit_controller.h"
#include "features/character/decks/edit/main_deck_edit_view.h"
#include "features/character/decks/edit/skin_edit_screen.h"
#include "features/character/decks/edit/sub_deck_edit_screen.h"
#include "features/character/decks/rules/deck_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "ui/messages/general_message.h"

namespace character {
namespace {

void GreetWithFirstFront(const MainDeck& deck) {
  for (const MainDeckLine& line : deck.Lines()) {
    if (line.Front()->HasValue()) return DeckHelper::PlayVoice(line.Front()->Master());
  }
}

}  // namespace

CharacterDeckRootBehaviour::CharacterDeckRootBehaviour() = default;
CharacterDeckRootBehaviour::~CharacterDeckRootBehaviour() = default;

engine::Task<> CharacterDeckRootBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(
      scene, *header, {.type = client::ContentType::Formation, .help = proto::FunctionalTutorialID::DeckEdit});

  const auto& stored = app::StoredContext::Instance();
  context = std::make_unique<DeckEditContext>(stored);
  mainController = std::make_unique<MainDeckEditController>(*mainDeckEditView, *context, [this] { EnterSub(); });
  subscriptions << mainDeckEditView->DeckView().ObserveSkinEdit().Subscribe([this](int line) { EnterSkin(line); });
  subscriptions << context->total.ObservePowerChanged().Pairwise().Subscribe([](const auto& power) {
    ui::GeneralMessage::Instance().ChangeFightingPower(static_cast<int>(power.first), static_cast<int>(power.second));
  });
  EnterMain();

  if (app::IsTutorialDone(*stored.Get<puser::Player>()))
    GreetWithFirstFront(context->decks.CreateMainDeck(context->decks.CurrentDeck()));
  return engine::Finished();
}

// Now rather than at the end of the frame: a reply must not reach a screen whose parts are destroyed.
void CharacterDeckRootBehaviour::Destroyed() {
  skinController.reset();
  subController.reset();
  mainController.reset();
  context.reset();
}

void CharacterDeckRootBehaviour::EnterMain() {
  subController.reset();
  skinController.reset();
  Show(*mainDeckEditView, app::Term("MenuLabelEdit"));
  mainController->Enter();
}

void CharacterDeckRootBehaviour::EnterSub() {
  Show(*subDeckEditView, app::Term("DeckSub"));
  header->BackButton().AddInteruptAction([this] { EnterMain(); });
  subController = std::make_unique<SubDeckEditController>(*subDeckEditView, *context);
}

void CharacterDeckRootBehaviour::EnterSkin(int lineIndex) {
  Show(*skinEditView, app::Term("DeckSkin"));
  header->BackButton().AddInteruptAction([this] { EnterMain(); });
  skinController = std::make_unique<SkinEditController>(*skinEditView, *context, lineIndex);
}

void CharacterDeckRootBehaviour::Show(engine::Component& screen, const std::string& title) {
  header->SetSceneName(title);
  for (engine::SceneObject* object : {&mainDeckEditView->Object(), &subDeckEditView->Object(), &skinEditView->Object()})
    object->SetActive(object == &screen.Object());
}

}  // namespace character
