// The hub, scene "field_normal", which opens after the login. Its background is the player's room.

#pragma once

#include "features/home/hub/arrival/first_display_procedure.h"
#include "scene/navigation/root_behaviour.h"

namespace goals {
class Mission;
}

namespace home {

class FieldChangeMenuView;
class RorizScene;

class FieldRootBehaviour : public scene::RootBehaviour {
 public:
  FieldRootBehaviour();
  ~FieldRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

  RorizScene& Room() const;
  FieldChangeMenuView& ChangeMenu() const;

 private:
  void ConnectHeader(scene::Scene& scene);
  void ShowMenus(scene::Scene& scene);
  void ShowBanners() const;
  void FollowMissions(const proto::FieldTopResponse& top);
  void FollowGuild(const proto::FieldTopResponse& top);
  engine::Task<> ReloadGuildMissions();
  void ShowMissionBadges() const;
  engine::Task<> OpenMissionDialog();
  void ShowServerBadges(const proto::FieldTopResponse& top) const;
  // Takes the arrival by value, since it is used only after several waits.
  engine::Task<> Arrive(scene::Scene& scene, FirstDisplayProcedure::Arrival arrival);

  engine::Ref<RorizScene> rorizScene{this, "rorizScene"};
  engine::Ref<FieldChangeMenuView> changeMenu{this, "changeMenu"};
  // Set in StartAsync and shared with the scene. The menu mode follows the menus, while the view
  // mode, the survey and the flag for the main menu are cleared once used.
  std::shared_ptr<scene::FieldNormalArgs> arg;
  // Null until FollowMissions creates it. The badge methods dereference it unchecked. The mission
  // dialog shares it.
  std::shared_ptr<goals::Mission> missions;
};

}  // namespace home
