#include "features/items/blacksmith/rules/sub_menus.h"

namespace items {

BlacksmithSceneType GetSceneType(SubTitleType menu) {
  for (const auto family : {BlacksmithSceneType::Synthetic, BlacksmithSceneType::Rune}) {
    if (std::ranges::count(GetNodeList(family), menu, &BlacksmithTab::titleType) > 0) return family;
  }
  return BlacksmithSceneType::Blacksmith;
}

std::span<const BlacksmithTab> GetNodeList(BlacksmithSceneType family) {
  using app::Term;
  using enum SubTitleType;
  using Content = client::ContentType;
  using Help = proto::FunctionalTutorialID;
  using Video = proto::AdvertisingType;
  static const BlacksmithTab blacksmith[] = {
      {LevelUp, Term("Blacksmith/SubLvup"), Content::LevelUp, Help::BlacksmithLevelup},
      {Enhancement, Term("Blacksmith/SubEnhanced"), Content::Proficiency, Help::BlacksmithEnhancement},
      {RankUp, Term("Blacksmith/SubRankup"), Content::RankUp, Help::BlacksmithRankUp},
      {BatchRankUp, Term("Blacksmith/BatchSubRankUp"), Content::RankUp, Help::Init},
      {SkillLvUp, Term("Blacksmith/SubSkillLvup"), Content::RankUp, Help::BlacksmithSkillLevelUp},
      {LimitBreak, Term("Blacksmith/SubLimitExceeded"), Content::LimitExceeded, Help::BlacksmithLimitBreak},
      {OptionChange, Term("Blacksmith/SubOptionChange"), Content::ChangeLatentAbility, Help::BlacksmithOptionChange,
       Video::OptionSkill},
  };
  static const BlacksmithTab synthetic[] = {
      {UnitSynthetic, Term("Blacksmith/SolicitLabel"), Content::Synthetic, Help::BlacksmithSynthetic},
      {EquipmentSynthetic, Term("Blacksmith/SynthesisLabel"), Content::Synthetic, Help::BlacksmithSynthetic,
       Video::EquipmentEvolutionSynthesis},
  };
  static const BlacksmithTab rune[] = {
      {RuneAttach, Term("Blacksmith/SubRune"), Content::Rune, Help::Rune},
      {RuneRarityUp, Term("Blacksmith/SubRuneRarityUp"), Content::Rune, Help::Rune},
  };
  if (family == BlacksmithSceneType::Synthetic) return synthetic;
  if (family == BlacksmithSceneType::Rune) return rune;
  return blacksmith;
}

BlacksmithTutorial TutorialOfScene(std::string_view sceneName) {
  if (sceneName == "tutorial_blacksmith_level_up") return BlacksmithTutorial::LevelUp;
  if (sceneName == "tutorial_blacksmith_enhance") return BlacksmithTutorial::Enhance;
  return BlacksmithTutorial::None;
}

}  // namespace items
