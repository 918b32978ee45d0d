// The 3D scene of the lobby, where the characters of a party stand.
//
//   co_await stage->StartSceneAsync();
//   stage->Show(room.members);
//   stage->Say(playerId, "Ready when you are!");

#pragma once

#include "engine/camera/camera.h"
#include "features/common/icons/avatar/menu_character.h"
#include "features/home/field/characters/field_character_info.h"
#include "features/home/field/input/field_touch_area.h"
#include "features/social/lobby/rules/lobby_character.h"
#include "features/social/lobby/rules/lobby_room.h"
#include "ui/images/asset_bundle_image.h"

namespace social {

// The balloon over a member's name that shows what they are doing.
class LobbyFukidashiView : public engine::Component {
 public:
  void Show(const LobbyMember& member);

 private:
  engine::Ref<engine::Text> statusText{this, "statusText"};
  engine::Ref<engine::SceneObject> problem{this, "problem"}, online{this, "online"}, offline{this, "offline"};
  engine::Ref<engine::SceneObject> riskDungeon{this, "riskDungeon"};
  engine::Ref<engine::Text> riskText{this, "riskText"}, ticketText{this, "ticketText"};
  engine::Ref<ui::AssetBundleImage> ticketIcon{this, "ticketIcon"};
};

// The characters and their camera. It is a root object of the scene.
class FieldLobbyStage : public engine::Component {
 public:
  engine::Ref<engine::Camera> mainCamera{this, "mainCamera"};
  // The first place is for the player's own character.
  engine::RefList<engine::SceneObject> places{this, "places", 8};
};

class FieldLobbyScene : public engine::Component {
 public:
  engine::Task<> StartSceneAsync();

  // Updates the characters. Missing members disappear; new ones appear once loaded. Members who return are loaded
  // again, because their equipment may have changed.
  void Show(const std::vector<LobbyMember>& members);
  void Say(uint64_t playerId, const std::string& line);
  rx::Observable<uint64_t> ObserveJoined() const { return joined; }  // emits when a member's character has appeared

 private:
  struct Place {
    LobbyMember member;  // its id is 0 if the place is free
    figures::AvatarCreateData avatar;
    std::unique_ptr<common::MenuCharacterController> character;
    engine::Weak<home::FieldCharacterInfo> plate;
    engine::Weak<LobbyFukidashiView> status;
    rx::SerialDisposable loading;
  };

  void Created() override;
  void Destroyed() override;
  Place* FindPlace(uint64_t playerId) const;  // null if the player has no place
  void ShowMember(const LobbyMember& member);
  static void ShowStatus(const Place& place);
  engine::Task<> Load(Place& place, size_t index);
  // Returns false if the character already has this look.
  engine::Task<bool> Dress(Place& place, size_t index, LobbyCharacter look);

  engine::Ref<home::FieldTouchArea> touchArea{this, "touchArea"};
  engine::Ref<engine::SceneObject> uiRoot{this, "uiRoot"};
  engine::Template<home::FieldPlayerInfoView> playerInfo{this, "playerInfo"};
  engine::Template<LobbyFukidashiView> readyObject{this, "readyObject"};
  engine::Setting<glm::vec2> playerInfoHeightOffset{this, "playerInfoHeightOffset", {0, 0.5f}};
  engine::Setting<uint32_t> stageMapId{this, "stageMapId", 310000003};

  engine::Weak<FieldLobbyStage> stage;
  std::vector<std::unique_ptr<Place>> places;
  rx::Subject<uint64_t> joined;
};

}  // namespace social
