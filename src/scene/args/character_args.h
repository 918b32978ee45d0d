#pragma once

#include "client/navigation.pb.h"
#include "proto/enum_system.pb.h"
#include "scene/navigation/transition.h"

namespace scene {

// "blacksmith" and "character_awakening"
struct BlacksmithSceneParameter : SceneArg {
  enum class SubTitleType {
    None,
    LevelUp,
    RankUp,
    Enhancement,
    LimitBreak,
    Rune,
    LREvolution,
    OptionChange,
    SkillLvUp,
    SkinEnhancement,
    UnitSynthetic,
    EquipmentSynthetic,
    RuneAttach,
    RuneRarityUp,
    UpgradeAwakening,
    BatchRankUp,
    BatchLevelUp,
    BatchSynthetic,
    Inheritance,
  };

  uint64_t baseEquipmentId = 0;
  uint64_t baseRuneId = 0;
  SubTitleType subTitle = SubTitleType::None;
};

// "anima". The screen keeps it current, for the way back.
struct AnimaArgs : SceneArg {
  uint32_t selectLeftTabId = 0;  // a category; 0 for any
  size_t selectUpperTabIndex = 0;
};

// "character_job"
struct CharacterJobArgs : SceneArg {
  enum class GuideMode { None, SkillAcquisition, SkillLevelUp };
  GuideMode guide = GuideMode::None;
  bool isTutorial = false;
};

// "character_portal"
struct CharacterPortalArg : SceneArg {
  proto::FunctionalTutorialID::Enum functionalTutorialId = proto::FunctionalTutorialID::Init;  // whose button is shown
};

// "character_top"
struct CharacterTopParameter : SceneArg {
  bool openCommand = false;
};

}  // namespace scene
