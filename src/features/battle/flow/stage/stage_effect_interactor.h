// Effects of a skill outside its character: flashes of the screen, points on the stage, and hiding other characters
// during a cut-in.

#pragma once

#include <span>
#include <vector>

#include "figures/actions/command_provider.h"

namespace battle {

class BattleFieldData;

class IScreenFlashPresenter {
 public:
  virtual ~IScreenFlashPresenter() = default;

  virtual void FlashEnable(const engine::Color& color, figures::FadeMode fadeMode) = 0;
  virtual void FlashDisable() = 0;
};

class IStageLocator {
 public:
  virtual ~IStageLocator() = default;

  virtual glm::vec3 GetStageLocation(figures::StageLocationType type, bool isGround) const = 0;
  virtual float GetGroundHeight() const = 0;
};

// Hides and shows models (ModelHideType::SkillCutin). The character supplier implements it.
class ICutinModels {
 public:
  virtual ~ICutinModels() = default;

  virtual void HideForCutin(int16_t deckId) = 0;
  virtual void ShowAllAfterCutin() = 0;
};

class StageEffectInteractor {
 public:
  StageEffectInteractor(BattleFieldData& field, ICutinModels& models, IScreenFlashPresenter& screenFlash,
                        const IStageLocator& stageLocator)
      : field(field), models(models), screenFlash(screenFlash), stageLocator(stageLocator) {}

  void ScreenFlashEnable(const engine::Color& color, figures::FadeMode mode) { screenFlash.FlashEnable(color, mode); }
  void ScreenFlashDisable() { screenFlash.FlashDisable(); }
  glm::vec3 GetStageLocation(figures::StageLocationType type, bool isGround) const {
    return stageLocator.GetStageLocation(type, isGround);
  }
  float GetGroundHeight() const { return stageLocator.GetGroundHeight(); }

  // `targetIds` are the targets of the source's skill. Hidden decks can't start effects.
  void HideCharacters(int16_t sourceId, const std::vector<int16_t>& targetIds, const figures::HideCharacterFlags& flags,
                      std::span<engine::VfxInstance* const> excludes);
  void UnhideCharacters();

 private:
  std::vector<int16_t> MembersOf(int teamNumber) const;

  BattleFieldData& field;
  ICutinModels& models;
  IScreenFlashPresenter& screenFlash;
  const IStageLocator& stageLocator;
};

}  // namespace battle
