#include "features/social/party_menu/lobby_dungeon_selector_view.h"

#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "features/common/unlocks/lock_view.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "features/dungeons/stages/rules/dungeon_content.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace social {

using app::Term;
using audio::SeHelper;
using dungeons::DungeonArea;
using dungeons::StagePtr;
using story::StoryListRow;

namespace {

// Some contents have no screen, and therefore no lock.
bool IsOpen(const pmaster::Contents& contents) {
  if (!dungeons::FindDungeonType(dungeons::TypeOf(contents))) return true;
  return dungeons::DungeonContent(contents).Lock()->AreConditionsMet();
}

bool IsOpen(const DungeonArea& area) { return area.Lock()->IsUnlocked() && area.Timer().IsInTime(); }

}  // namespace

rx::Disposable LobbyDungeonSelectorView::Open(DungeonSelectMode mode, std::function<void(uint32_t stageId)> pick) {
  return ui::OpenChoice<LobbyDungeonSelectorView>([mode](auto& view) { view.SetUp(mode); }, std::move(pick));
}

void LobbyDungeonSelectorView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); })
                << selectButton->ObserveClick().Subscribe([this](auto) { Decide(); })
                << storyView->ObserveTapped().Subscribe([this](const story::StoryStageData* tapped) {
                     if (!tapped->IsChallenge())
                       return common::ShowLockCondition(tapped->dungeonStage->Name(), tapped->GetConditionText());
                     storyView->SetStoryStageData(tapped);
                     PickStage(tapped->dungeonStage);
                   });
}

void LobbyDungeonSelectorView::SetUp(DungeonSelectMode value) {
  mode = value;
  story = story::DungeonStoryFinder::Find();
  allContents = PartyContents::All();
  engine::LayoutNow(Object());  // the lists need their size to scroll
  ShowContents();
  ShowAreas();
  PickStage(nullptr);
}

// ---- the contents

void LobbyDungeonSelectorView::ShowContents() {
  std::vector<StoryListRow> rows;
  const auto addWithoutStage = [&](const char* term, const char* glyph) {
    rows.push_back({.title = Term(term), .glyph = glyph, .isChallenge = true, .isSelected = isAnyStage, .tap = [this] {
                      PickAnyStage();
                    }});
  };
  if (mode == DungeonSelectMode::Search) addWithoutStage("Party/NoSpecific", "globe");
  if (mode == DungeonSelectMode::Search || mode == DungeonSelectMode::Lobby4) {
    rows.push_back({.title = story->dungeonContent->Name(),
                    .glyph = isStoryOpen ? "chevron_up" : "chevron_down",
                    .isChallenge = true,
                    .tap = [this] { ToggleStory(); }});
    for (size_t index = 0; isStoryOpen && index < story->chapters.size(); ++index) {
      if (story->chapters[index].stageCount > 0) rows.push_back(ChapterRow(index));
    }
  }
  for (const auto* each : allContents) {
    if (PartyContents::IsListedIn(mode, *each)) rows.push_back(ContentsRow(*each));
  }
  if (mode == DungeonSelectMode::Lobby4 || mode == DungeonSelectMode::Lobby8) addWithoutStage("Party/NoStage", "close");
  contentsView->ShowRows(std::move(rows));
}

StoryListRow LobbyDungeonSelectorView::ChapterRow(size_t index) {
  const auto& row = story->chapters[index];
  return {.title = Term("StoryMode/Heading", Term("StoryMode/Chapter", row.index), row.name),
          .glyph = "map",
          .isChallenge = row.isChallenge,
          .isClear = row.IsClear(),
          .isSelected = chapter == index,
          .isIndented = true,
          .tap = [this, index] { PickChapter(index); }};
}

StoryListRow LobbyDungeonSelectorView::ContentsRow(const pmaster::Contents& row) {
  return {.title = master::Name(row),
          .glyph = "gate",
          .isChallenge = IsOpen(row),
          .isSelected = contents == &row,
          .tap = [this, &row] { PickContents(row); }};
}

void LobbyDungeonSelectorView::PickAnyStage() {
  SeHelper::Select();
  isAnyStage = true;
  chapter.reset();
  contents = nullptr;
  ShowContents();
  ShowAreas();
  PickStage(nullptr);
}

void LobbyDungeonSelectorView::ToggleStory() {
  isStoryOpen ? SeHelper::SubMenuClose() : SeHelper::SubMenuOpen();
  isStoryOpen = !isStoryOpen;
  ShowContents();
}

void LobbyDungeonSelectorView::PickChapter(size_t index) {
  const auto& picked = story->chapters[index];
  if (!picked.isChallenge) return common::ShowLockCondition(picked.name, picked.GetConditionText());
  SeHelper::Select();
  isAnyStage = false;
  chapter = index;
  contents = nullptr;
  ShowContents();
  ShowAreas();
  PickStage(nullptr);
}

void LobbyDungeonSelectorView::PickContents(const pmaster::Contents& picked) {
  if (!IsOpen(picked))
    return common::ShowLockCondition(master::Name(picked), dungeons::DungeonContent(picked).Lock()->GetConditionText());
  SeHelper::Select();
  isAnyStage = false;
  chapter.reset();
  contents = &picked;
  if (!areas.contains(picked.id())) areas[picked.id()] = PartyContents::AreasOf(picked);
  ShowContents();
  ShowAreas();
  PickStage(nullptr);
}

// ---- their stages

void LobbyDungeonSelectorView::ShowAreas() {
  emptyTexts->SetActive(!chapter && !contents);
  storyView->Object().SetActive(chapter.has_value());
  dungeonView->Object().SetActive(contents != nullptr);
  if (chapter) {
    engine::LayoutNow(Object());
    storyView->SetStoryStageData(nullptr);
    storyView->ResetList(story, *chapter, true);
  }
  if (!contents) return;
  std::vector<StoryListRow> rows;
  for (const auto& area : areas.at(contents->id())) {
    rows.push_back(AreaRow(*area));
    if (!openAreas.contains(area->Id())) continue;
    for (const auto& each : area->Stages()) rows.push_back(StageRow(each));
  }
  engine::LayoutNow(Object());
  dungeonView->ShowRows(std::move(rows));
}

StoryListRow LobbyDungeonSelectorView::AreaRow(const DungeonArea& area) {
  return {.title = area.Name(),
          .glyph = openAreas.contains(area.Id()) ? "chevron_up" : "chevron_down",
          .isChallenge = IsOpen(area),
          .isSelected = stage && area.FindStage(stage->Id()),
          .tap = [this, &area] { ToggleArea(area); },
          .timer = area.Lock()->IsUnlocked() ? area.Timer() : dungeons::DungeonTimer()};
}

StoryListRow LobbyDungeonSelectorView::StageRow(const StagePtr& row) {
  return {.title = row->ViewName(),
          .glyph = "sword",
          .isChallenge = row->Lock()->IsUnlocked(),
          .isSelected = row == stage,
          .isIndented = true,
          .tap = [this, row] {
            row->Lock()->IsUnlocked() ? PickStage(row)
                                      : common::ShowLockCondition(row->ViewName(), row->Lock()->GetConditionText());
          }};
}

void LobbyDungeonSelectorView::ToggleArea(const DungeonArea& area) {
  if (!IsOpen(area)) return common::ShowLockCondition(area.Name(), area.Lock()->GetConditionText());
  if (openAreas.erase(area.Id()) > 0) {
    SeHelper::SubMenuClose();
  } else {
    SeHelper::SubMenuOpen();
    openAreas.insert(area.Id());
  }
  ShowAreas();
}

void LobbyDungeonSelectorView::PickStage(const StagePtr& picked) {
  stage = picked;
  selectButton->SetInteractable(stage || isAnyStage);
  detailPanel->SetActive(stage != nullptr);
  if (!stage) return;
  SeHelper::Select();
  if (contents) ShowAreas();  // updates the selection marks
  dungeonName->SetText(common::DungeonNameRepository::Get(stage->Id()).longName);
  detail->SetDungeonStage(stage);
}

void LobbyDungeonSelectorView::Decide() {
  using Check = dungeons::DungeonBattleStartCheck;
  if (mode != DungeonSelectMode::Search && stage && stage->BattleStartCheck()) {
    const auto ignore =
        mode == DungeonSelectMode::AutoMatching ? Check::Ignore::AutoMatchingFailure : Check::Ignore::Nothing;
    if (stage->BattleStartCheck()->StartCheck(ignore) != Check::Result::Success) {
      ui::OpenOk(Term("Party/NoChallengeRights", stage->BattleStartCheck()->ConditionText(ignore)));
      return;
    }
  }
  SendResult(stage ? stage->Id() : 0);
}

}  // namespace social
