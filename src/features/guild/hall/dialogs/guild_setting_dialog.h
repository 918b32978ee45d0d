// The guild's settings. The leader and the deputies can change them, and every member can leave the guild here.

#pragma once

#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "ui/dialogs/closable_dialog.h"

namespace engine {
class CanvasGroup;
class InputField;
class Toggle;
}  // namespace engine
namespace ui {
class DropdownView;
}

namespace guild {

// The reason why the dialog has closed.
enum class GuildSettingResult { Closed, ChangesSymbol, LeftGuild };

class GuildSettingDialogView : public ui::ClosableDialogView<GuildSettingResult> {
 public:
  // Requires that the guild is loaded (app::GuildContext).
  static engine::Task<GuildSettingResult> Ask();

  GuildSettingDialogView();
  ~GuildSettingDialogView() override;

 private:
  void Created() override;
  void UpdateDialog();
  // Applies the player's changes to the guild's present settings, as another leader may have changed others.
  net::GuildApi::Setting ChosenSetting(net::GuildApi::Setting latest) const;

  engine::Task<> Exit(GuildSettingResult reason);
  engine::Task<> Save();
  engine::Task<bool> SaveIntroduction();  // false if it was refused
  engine::Task<> ResignAsSubMaster();
  engine::Task<> Dissolve();
  engine::Task<> Leave();
  engine::Task<> ReloadAfter(std::string refusal);

  net::GuildApi::Setting shown;   // before the player's changes
  std::string savedIntroduction;  // in the form that the text field shows
  engine::Ref<engine::CanvasGroup> settings{this, "settings"};
  engine::Ref<engine::SceneObject> readOnlyNote{this, "readOnlyNote"};
  engine::Ref<engine::Toggle> joinTypeFree{this, "joinTypeFree"};
  engine::Ref<engine::Toggle> postRecommend{this, "postRecommend"};
  engine::Ref<engine::Toggle> permissionEveryone{this, "permissionEveryone"};
  engine::Ref<engine::Toggle> resetPermissionEveryone{this, "resetPermissionEveryone"};
  engine::Ref<ui::DropdownView> dropdownPlayStyle{this, "dropdownPlayStyle"};
  engine::Ref<ui::DropdownView> dropdownRecruitmentTarget{this, "dropdownRecruitmentTarget"};
  engine::Ref<engine::InputField> introductionText{this, "introductionText"};
  engine::Ref<engine::Button> buttonUpdateIntroductionText{this, "buttonUpdateIntroductionText"};
  engine::Ref<engine::Button> buttonChangeSymbol{this, "buttonChangeSymbol"};
  engine::Ref<engine::Button> buttonEditName{this, "buttonEditName"};
  engine::Ref<engine::Button> buttonMessage{this, "buttonMessage"};
  engine::Ref<engine::Button> buttonDissolution{this, "buttonDissolution"};
  engine::Ref<engine::Button> buttonSubMasterResignation{this, "buttonSubMasterResignation"};
  engine::Ref<engine::Button> buttonLeave{this, "buttonLeave"};
  engine::Ref<engine::Button> buttonOk{this, "buttonOk"};
};

// Formats a duration in its largest unit, such as "3 hours".
std::string GetIntervalText(uint64_t seconds);
const char* DissolutionRefusalTerm(net::ApiErrorCode::Code code);
const char* LeaveRefusalTerm(net::ApiErrorCode::Code code);

}  // namespace guild
