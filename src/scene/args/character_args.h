#pragma once

#include "client/navigation.pb.h"
#include "proto/enum_system.pb.h"
#include "scene/navigation/transition.h"

namespace scene {

// For "blacksmith" and "character_awakening".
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

// For "anima". The screen updates it, so that returning restores the selection.
struct AnimaArgs : SceneArg {
  uint32_t selectLeftTabId = 0;  // a category; 0 for all
  size_t selectUpperTabIndex = 0;
};

// For "character_job".
struct CharacterJobArgs : SceneArg {
  enum class GuideMode { None, SkillAcquisition, SkillLevelUp };
  GuideMode guide = GuideMode::None;
  bool isTutorial = false;
};

// For "character_portal".
struct CharacterPortalArg : SceneArg {
  // The tutorial whose button is pointed at.
  proto::FunctionalTutorialID::Enum functionalTutorialId = proto::FunctionalTutorialID::Init;
};

// For "character_top".
struct CharacterTopParameter : SceneArg {
  bool openCommand = false;
};

}  // namespace scene
