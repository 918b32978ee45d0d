#include "gallery/gallery.h"
#include "scene/args/character_args.h"
#include "scene/navigation/transition.h"

namespace {

using SmithMenu = scene::BlacksmithSceneParameter::SubTitleType;

void OpenSmithAt(Gallery& gallery, SmithMenu menu, uint64_t baseId = 0, uint64_t runeId = 0) {
  const auto arg = std::make_shared<scene::BlacksmithSceneParameter>();
  arg->subTitle = menu;
  arg->baseEquipmentId = baseId;
  arg->baseRuneId = runeId;
  gallery.Open();
  scene::Transition::Jump("blacksmith", arg);
  gallery.player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "Menu") > 0; });
}

void LookAtSmithResult(Gallery& gallery, const std::string& caption) {
  gallery.Press("decision");
  gallery.player.Touch("positiveButton");
  gallery.player.WaitUntil([&] { return std::ranges::count(journey::VisibleTexts(), caption) > 0; });
  gallery.Look("result");
}

TEST_F(Gallery, SmithRankUp) {
  OpenSmithAt(*this, SmithMenu::RankUp, 521);
  Press("item6001/button");
  Look("materials");
  Press("BatchRankUp");
  Look("batch");
  LookAtSmithResult(*this, "Rank up!");
}

TEST_F(Gallery, SmithEvolution) {
  world.Player().Merge(R"(proto.StoredData {
    equipment { list { key: 519 value { id: 519 equipment_id: 10013 rarity: 6 level: 30 acquired_at: "1" } } }
    equipment_liberation { list { key: 519 value { lr_seq_id2: true } } } })");
  OpenSmithAt(*this, SmithMenu::RankUp);
  Press("evolutionButton");
  Press("equipment519/button");
  Look("stages");
  Press("item6001/button");
  Look("delivery");
}

TEST_F(Gallery, SmithEvolutionResult) {
  world.Player().Merge(R"(proto.StoredData {
    equipment { list { key: 519 value { id: 519 equipment_id: 10013 rarity: 6 level: 30 acquired_at: "1" } } }
    equipment_liberation { list { key: 519 value {
      lr_seq_id1: true lr_seq_id2: true lr_seq_id3: true lr_seq_id4: true lr_seq_id5: true } } } })");
  OpenSmithAt(*this, SmithMenu::RankUp);
  Press("evolutionButton");
  Press("equipment519/button");
  LookAtSmithResult(*this, "Evolved!");
}

TEST_F(Gallery, SmithSynthesis) {
  OpenSmithAt(*this, SmithMenu::UnitSynthetic, 525);
  Press("equipment526/button");
  Look("pair");
  Press("batchButton");
  Press("autoChoiceButton");
  Look("batch");
  Press("filterButton");
  Look("filter");
}

TEST_F(Gallery, SmithSynthesisResult) {
  OpenSmithAt(*this, SmithMenu::UnitSynthetic, 525);
  Press("equipment526/button");
  LookAtSmithResult(*this, "Combined!");
}

TEST_F(Gallery, SmithOptions) {
  OpenSmithAt(*this, SmithMenu::OptionChange, 501);
  Look("base");
  LookAtSmithResult(*this, "New options!");
}

TEST_F(Gallery, SmithWeaponSkills) {
  OpenSmithAt(*this, SmithMenu::SkillLvUp, 501);
  Look("skills");
  Press("rows.0");
  Press("item12001/button");
  Look("try");
  Press("detailButton");
  Look("detail");
  player.Touch("closeButton");
  Press("skillsButton");
  Press("rows.2");
  Press("item12001/button");
  LookAtSmithResult(*this, "Skill raised!");
}

TEST_F(Gallery, SmithRuneAttach) {
  OpenSmithAt(*this, SmithMenu::RuneAttach, 501);
  Press("slots.0/runeIconView/button");
  Look("information");
  player.Touch("closeButton");
  Look("slots");
}

TEST_F(Gallery, SmithRuneRarityUp) {
  OpenSmithAt(*this, SmithMenu::RuneRarityUp, 0, 751);
  Press("bulkButton");
  Look("bulk");
  player.Touch("closeButton");
  Press("runeKind20001/button");
  player.Touch("decisionButton");
  Look("materials");
  LookAtSmithResult(*this, "Refined!");
}

}  // namespace
