/*
 * Fills the dungeon top with the player's contents and switches between the section buttons and a
 * list of cards. StartAsync finds the contents once, binds each button and, outside a tutorial,
 * may reopen the list that the player came from. A click on a section goes through SelectSection,
 * which stops at a lock, reports an empty section, opens the list or enters the single content.
 * Other scenes are opened through Jump, which first notes in the shared back argument what to
 * return to.
 */
#include "features/dungeons/menu/top/dungeon_top_root_behaviour.h"

#include "app/stored_data/player_queries.h"
#include "audio/sound.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/dungeons/menu/top/dungeon_view.h"
#include "features/dungeons/stages/detail/show_cells.h"
#include "features/dungeons/stages/rules/badges/dungeon_badge.h"
#include "features/dungeons/stages/rules/dungeon_area.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "scene/links/transition_link_parser.h"
#include "scene/navigation/scene.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/sounds/in_build_music.h"

namespace dungeons {

using client::ContentType;

engine::Task<> DungeonTopRootBehaviour::StartAsync(scene::Scene& scene) {
  constexpr int kWelcomeVoice = 5812;
  ui::Play(ui::InBuildBgm::Dungeon);
  common::HeaderMenuPresenter::Connect(scene, *header, {.type = ContentType::Quest});
  // The scene's argument and this field are one object, so what Jump writes into it later is also
  // what the scene holds.
  backArg = scene.GetOrMakeArg<scene::DungeonTopHistoryBackArg>();
  scene.SetArg(backArg);
  // Must come before the buttons are bound, since BindSection takes the marks and the picture from
  // these contents.
  contents = DungeonTopFinder::Find();

  BindSection(*dailyButton, ContentType::DailyQuest);
  BindSection(*extraButton, ContentType::ExtrasQuest);
  BindSection(*loopButton, ContentType::LoopQuest);
  BindSection(*requestButton, ContentType::RequestsQuest);
  BindSection(*arenaButton, ContentType::Arena);
  BindOtherButtons();
  ShowSectionSelection();
  // During a tutorial the sections stay in view; viewContentId is used only once the player clicks
  // a section.
  if (!backArg->isTutorial) ReopenList();
  audio::Sound::Instance().InBuildVoicePlayer().Play(kWelcomeVoice);
  co_return;
}

void DungeonTopRootBehaviour::BindSection(DungeonSectionButton& button, DungeonSection section) {
  button.Show(SectionMarks::Of(section, contents));
  const auto listed = FilterBySection(contents, section);
  // The first listed content lends its picture to the section. With nothing listed, the button
  // keeps the picture that it has.
  if (!listed.empty()) button.ShowPicture(listed.front()->AssetPath());
  // The section is captured by value because the click comes long after this call has returned.
  subscriptions << button.ObserveClick().Subscribe([this, section](auto) { SelectSection(section); });
}

// The buttons beside the sections open their scenes without asking a lock.
void DungeonTopRootBehaviour::BindOtherButtons() {
  const auto& stored = app::StoredContext::Instance();
  storyButton->Show(
      {.hasBadge = DungeonStoryBadge::IsShowBadge(), .isInEvent = DungeonEventRepository::IsInEventStory()});
  // Without a story in its period there is no row to read, and the picture is left as it is.
  if (const auto row = master::ContentsMaster::FindInPeriodByType(proto::ContentsType::Story))
    storyButton->ShowPicture(PicturePath(row->resource_id()));
  comebackButton->Show(SectionMarks::Of(ContentType::Comeback, contents));
  comebackButton->Object().SetActive(app::IsComebackPlayer(stored));
  guildButton->Object().SetActive(app::IsInGuild(stored));

  // These buttons pass 0 because they lead to no content of the lists, so on the way back there is
  // none for ReopenList to look for.
  subscriptions << storyButton->ObserveClick().Subscribe([this](auto) { Jump("dungeon_story", 0); });
  subscriptions << comebackButton->ObserveClick().Subscribe([this](auto) { Jump("dungeon_comeback", 0); });
  subscriptions << guildButton->ObserveClick().Subscribe([this](auto) { Jump(scene::GuildSceneName(), 0); });
}

// Opens the section that a link names, or the one that the player returns to.
void DungeonTopRootBehaviour::ReopenList() {
  const auto shown = std::ranges::find(contents, backArg->viewContentId, &DungeonContent::Id);
  // An id that is no longer among the contents, or a section without a list, leaves the section
  // buttons as StartAsync has just shown them.
  if (shown == contents.end() || !IsMultipleSection((*shown)->Section())) return;
  const auto section = (*shown)->Section();
  // A link can name a section that the player hasn't opened yet. That is only logged, and the
  // sections stay in view.
  if (common::ContentLock::IsLock(section))
    return engine::LogWarning(engine::Format("Selected section is locked. section:{0}.", int(section)));
  ShowContentSelection(section, backArg->viewContentId);
}

void DungeonTopRootBehaviour::SelectSection(DungeonSection section) {
  // The lock is asked first, so a locked section tells the player about its lock and not that it
  // is empty.
  if (common::ContentTransition::TellIfLocked(section)) return;
  const auto listed = FilterBySection(contents, section);
  if (listed.empty()) {
    ui::OpenOk(app::Term("Dungeon/SectionEmpty"));
  } else if (IsMultipleSection(section)) {
    // Only a tutorial scrolls to its content. An ordinary click passes 0, so that no card is
    // looked for and the list stays where it is.
    ShowContentSelection(section, backArg->isTutorial ? backArg->viewContentId : 0);
  } else {
    // This section has no cards, so no lock is shown on which the player could tap. A lock whose
    // conditions are met is therefore opened on the way in.
    auto& lock = *listed.front()->Lock();
    if (!lock.IsUnlocked() && lock.CheckUnlockable()) lock.Unlock();
    SelectContent(*listed.front());
  }
}

void DungeonTopRootBehaviour::ShowSectionSelection() {
  header->SetSceneName(app::Term("Dungeon/Dungeon"));
  sectionView->SetActive(true);
  scrollView->Object().SetActive(false);
}

void DungeonTopRootBehaviour::ShowContentSelection(DungeonSection section, uint32_t shownContentId) {
  header->SetSceneName(section == ContentType::DailyQuest ? app::Term("Dungeon/LabelDailyQuest")
                                                          : app::Term("Dungeon/LabelExtraQuest"));
  // Makes the back button lead from the list to the sections.
  header->BackButton().AddInteruptAction([this] { ShowSectionSelection(); });
  sectionView->SetActive(false);
  scrollView->Object().SetActive(true);

  const auto listed = FilterBySection(contents, section);
  ShowCells<DungeonView>(*scrollView, listed, [this](DungeonView& card, const ContentPtr& content) {
    card.Show(content, backArg->isTutorial && content->Id() == backArg->viewContentId,
              [this](const ContentPtr& selected) { SelectContent(*selected); });
  });
  // The index is counted in the filtered list, because the cells were made from it: the third
  // listed content gives 2, wherever it stands in contents.
  const auto shown = std::ranges::find(listed, shownContentId, &DungeonContent::Id);
  if (shown != listed.end()) scrollView->MoveToTargetIndex(static_cast<int>(shown - listed.begin()));
}

void DungeonTopRootBehaviour::SelectContent(const DungeonContent& content) {
  // The arena's scene gets no parameter, while the others are told which content to open.
  if (content.Type() == DungeonType::Arena) return Jump(content.SceneName(), content.Id());
  Jump(content.SceneName(), content.Id(), std::make_shared<scene::DungeonSceneParameter>(content.Id()));
}

void DungeonTopRootBehaviour::Jump(const std::string& sceneName, uint32_t contentId, scene::SceneArgPtr arg) {
  // Both fields are written before the jump, because ReopenList reads them on return. With
  // isTutorial cleared, the list can reopen at this content and no card is marked as a target
  // again.
  backArg->viewContentId = contentId;
  backArg->isTutorial = false;
  scene::Transition::Jump(sceneName, std::move(arg));
}

}  // namespace dungeons
