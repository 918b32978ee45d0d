/*
 * Fills the form for the first job and the name, keeps the look of its button in step with the
 * typed text, and asks for a last yes. Created wires the name field, while Setup brings in the
 * jobs and passes the first one to Select. Select stores a pointer to the job's row, so Setup must
 * run before Job() is read.
 */
#include "features/character/growth/creation/character_create_view.h"

#include "assets/resource_context.h"
#include "engine/log.h"
#include "engine/ui/theme.h"
#include "features/character/growth/rules/nickname.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "pmaster/job.pb.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"

namespace character {

void JobSelectionIconView::Show(const pmaster::Job& job) {
  icon->SetSprite(assets::ResourceContext::Instance().JobIconL(job.id()));
  jobName->SetText(master::MasterUtil::GetText(job.text_name()));
}

// The yes lies in the presence of a result: Created sends one on the positive click, and an answer
// without one reads as false. The job is taken by reference, so its row must live until the dialog
// is filled.
engine::Task<bool> CharacterCreateConfirmationDialogView::Ask(const pmaster::Job& job, std::string nickname) {
  using View = CharacterCreateConfirmationDialogView;
  ui::ConfirmDialog<View>::Builder builder(ui::ResidentView<View>(), [&job, nickname](View& view) {
    view.icon->SetSprite(assets::ResourceContext::Instance().JobIconL(job.id()));
    view.jobName->SetText(master::MasterUtil::GetText(job.text_name()));
    view.playerName->SetText(nickname);
  });
  const auto answer = co_await ui::AnswerOf(builder.SetSpawner(ui::NoObjectPooling).BuildOnWindow());
  co_return answer.has_value();
}

void CharacterCreateConfirmationDialogView::Created() {
  subscriptions << ObservePositiveClicked().Subscribe([this](auto) { SendResult(); });
}

void CharacterCreateView::Created() {
  inputField->SetSubmitButton(*createButton);
  subscriptions << inputField->ObserveText().Subscribe([this](const std::string& nickname) {
    promptMessage->SetActive(nickname.empty());
    active->SetActive(HasNicknameLength(nickname));
    inactive->SetActive(!HasNicknameLength(nickname));
    // An empty name gets the prompt and keeps the rule muted; any other name that fails the length
    // check turns it to "bad".
    const bool isTooLong = !nickname.empty() && !HasNicknameLength(nickname);
    nameRule->SetColor(engine::ThemeColor(isTooLong ? "bad" : "muted"));
  });
}

void CharacterCreateView::Setup() {
  const auto jobs = master::JobMaster::All();
  // Too few jobs are logged but not fatal: with 2 jobs for 3 icons, the loop fills two and leaves
  // the third untouched.
  if (jobs.size() < jobIcons.size())
    engine::LogError(engine::Format("Invalid job count {0}/{1}.", jobs.size(), jobIcons.size()));
  for (size_t i = 0; i < std::min(jobs.size(), jobIcons.size()); ++i) {
    // The click handler keeps this pointer and not the local list, so the row itself has to
    // outlive the view.
    const pmaster::Job* const offered = jobs[i];
    jobIcons[i]->Show(*offered);
    subscriptions << jobIcons[i]->ObserveClicked().Subscribe([this, i, offered](auto) { Select(i, *offered); });
    if (i == 0) Select(i, *offered);
  }
}

void CharacterCreateView::Select(size_t index, const pmaster::Job& selected) {
  job = &selected;
  // Goes through all icons, so that the frame of the previous choice is switched off too.
  for (size_t i = 0; i < jobIcons.size(); ++i) jobIcons[i]->SetSelected(i == index);
  jobDescriptionText->SetText(master::MasterUtil::GetText(selected.text_description()));
}

rx::Observable<rx::Unit> CharacterCreateView::ObserveCreateClicked() const {
  // The two looks set in Created do not gate the click stream, so the name is checked at the
  // moment of the click.
  return createButton->ObserveClick().Where([this](auto) { return HasNicknameLength(Nickname()); });
}

}  // namespace character
