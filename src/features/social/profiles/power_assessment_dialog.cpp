/*
 * Lists how far a player has come in each kind of power assessment. Setup goes through the master
 * rows, joins each one with the step that the server judged for its type, and passes the results
 * to the items as Assessment values. An item draws its step as a number and as marks. In the
 * player's own profile it can also offer a button that jumps to the linked screen.
 */
#include "features/social/profiles/power_assessment_dialog.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "pmaster/achievement.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/player.pb.h"
#include "scene/navigation/scene_helper.h"
#include "ui/dialogs/open_closable.h"
#include "ui/dialogs/show_rows.h"

namespace social {
namespace {

// One line of the list. The row is a plain pointer into the master data, which isn't owned here
// and has to outlive the dialog, because the click handler uses it too.
struct Assessment {
  const pmaster::PowerAssessment* row;
  uint32_t step;
  bool isOwn;
};

// The type is a plain number from the master data. One without a case still gets an icon, the
// star.
const char* GlyphOf(uint32_t type) {
  switch (type) {
    case proto::PowerAssessmentType::Job:
      return "sword";
    case proto::PowerAssessmentType::Anima:
      return "cards";
    case proto::PowerAssessmentType::Achievement:
      return "medal";
    case proto::PowerAssessmentType::Roriz:
      return "home";
    case proto::PowerAssessmentType::Elixir:
      return "flask";
    case proto::PowerAssessmentType::EnhancementBonus:
      return "anvil";
    default:
      return "star";
  }
}

void MoveTo(const std::string& target) {
  // The sound plays only if the jump was accepted.
  if (common::ContentTransition::JumpToLink(target)) audio::SeHelper::Ok();
}

}  // namespace

class PowerAssessmentItem : public engine::Component {
 public:
  void Show(const Assessment& assessment) {
    iconImage->SetSprite(engine::Glyph(GlyphOf(assessment.row->type())));
    powerAssessmentName->SetText(master::MasterUtil::GetText(assessment.row->text_name()));
    powerAssessmentValue->SetText(std::to_string(assessment.step));
    // Step 3 lights marks 0, 1 and 2. Step 0 lights none, and a step above the number of marks
    // lights them all.
    for (size_t i = 0; i < stepMarks.size(); ++i) stepMarks[i]->SetActive(i < assessment.step);
    // The button is hidden in other players' profiles and while the target is locked. During a
    // game it stays visible but can't be pressed.
    moveButton->Object().SetActive(assessment.isOwn && !common::ContentLock::IsLinkLocked(assessment.row->target()));
    moveButton->SetInteractable(!scene::SceneHelper::IsInGame());
    // Captures the row and not the assessment, which lives in a local vector of Setup and is gone
    // by the time of a click.
    subscriptions << moveButton->ObserveClick().Subscribe([row = assessment.row](auto) { MoveTo(row->target()); });
  }

 private:
  engine::Ref<engine::Image> iconImage{this, "iconImage"};
  engine::Ref<engine::Text> powerAssessmentName{this, "powerAssessmentName"};
  engine::Ref<engine::Text> powerAssessmentValue{this, "powerAssessmentValue"};
  engine::RefList<engine::SceneObject> stepMarks{this, "stepMarks", 10};
  engine::Ref<engine::Button> moveButton{this, "moveButton"};
};

class PowerAssessmentDialogView : public ui::InformationDialogView {
 public:
  void Setup(const proto::PlayerDetail& detail) {
    // Ownership is found by comparing ids, so callers needn't say whose profile it is.
    const bool isOwn = detail.player().id() == app::StoredContext::Instance().Get<puser::Player>()->id();
    // Rank 0 means that there is none, and hides the whole rank display.
    rankRoot->SetActive(detail.power_assessment_rank() != 0);
    rank->SetText(std::to_string(detail.power_assessment_rank()));

    std::vector<Assessment> assessments;
    for (const auto* row : master::MasterRepository::Get<pmaster::PowerAssessment>()) {
      const auto& judged = detail.power_assessment_list();
      const auto found = std::ranges::find(judged, row->type(), &proto::PowerAssessment::power_assessment_type);
      // A type that the server didn't judge counts as step 0, so its row still appears.
      assessments.push_back({row, found == judged.end() ? 0 : found->step(), isOwn});
    }
    ui::ShowRows(items, assessments);
  }

 private:
  engine::Ref<engine::SceneObject> rankRoot{this, "rankRoot"};
  engine::Ref<engine::Text> rank{this, "rank"};
  engine::RefList<PowerAssessmentItem> items{this, "items", 8};
};

rx::Disposable PowerAssessmentDialog::Open(const proto::PlayerDetail& detail) {
  // The lambda keeps its own copy of the detail, so it doesn't depend on the caller's message
  // staying alive.
  return ui::OpenClosable<PowerAssessmentDialogView>([detail](auto& view) { view.Setup(detail); });
}

}  // namespace social
