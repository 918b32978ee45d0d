// The scene "character_deck": the main deck, the sub deck and one line's skins, one screen at a time.

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}  // namespace common

namespace character {

struct DeckEditContext;
class MainDeckEditController;
class MainDeckEditView;
class SkinEditController;
class SkinEditView;
class SubDeckEditController;
class SubDeckEditView;

class CharacterDeckRootBehaviour : public scene::RootBehaviour {
 public:
  CharacterDeckRootBehaviour();
  ~CharacterDeckRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void Destroyed() override;
  void EnterMain();
  void EnterSub();
  void EnterSkin(int lineIndex);
  void Show(engine::Component& screen, const std::string& title);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<MainDeckEditView> mainDeckEditView{this, "mainDeckEditView"};
  engine::Ref<SubDeckEditView> subDeckEditView{this, "subDeckEditView"};
  engine::Ref<SkinEditView> skinEditView{this, "skinEditView"};

  std::unique_ptr<DeckEditContext> context;
  std::unique_ptr<MainDeckEditController> mainController;
  std::unique_ptr<SubDeckEditController> subController;
  std::unique_ptr<SkinEditController> skinController;
};

}  // namespace character
