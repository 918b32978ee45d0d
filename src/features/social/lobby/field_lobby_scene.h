// The lobby's stage, on which the members of a party stand.
//
//   co_await stage->StartSceneAsync();
//   stage->Join(playerId);
//   stage->Find(playerId)->SetStatus(LobbyFukidashiView::PlayerStatus::Ready);

#pragma once

#include "engine/camera/camera.h"
#include "features/home/field/characters/field_character_info.h"
#include "features/home/field/input/field_touch_area.h"
#include "figures/composers/character_creator.h"

namespace social {

// Over a member's name: what they are doing.
class LobbyFukidashiView : public engine::Component {
 public:
  enum class PlayerStatus { OutLobby, InLobby, Ready };

  void SetPlayerStatus(PlayerStatus status);
  void SetOnline(bool isOnline) {
    online->SetActive(isOnline);
    offline->SetActive(!isOnline);
  }
  void SetProblem(bool isShown) { problem->SetActive(isShown); }  // the member can't play the stage
  void SetRisk(uint32_t risk, uint32_t battles);                  // and how many battles the member can pay for
  void HideRisk() { riskDungeon->SetActive(false); }

 private:
  engine::Ref<engine::Text> statusText{this, "statusText"};
  engine::Ref<engine::SceneObject> problem{this, "problem"}, online{this, "online"}, offline{this, "offline"};
  engine::Ref<engine::SceneObject> riskDungeon{this, "riskDungeon"};
  engine::Ref<engine::Text> riskText{this, "riskText"}, ticketText{this, "ticketText"};
};

// The 3D part, a root of the scene.
class FieldLobbyStage : public engine::Component {
 public:
  engine::Ref<engine::Camera> mainCamera{this, "mainCamera"};
  // The first is the player's own.
  engine::RefList<engine::SceneObject> places{this, "places", 8};
};

class FieldLobbyScene : public engine::Component {
 public:
  struct Member {
    home::FieldPlayerInfoView& plate;
    LobbyFukidashiView& status;
  };

  engine::Task<> StartSceneAsync();

  // Their character follows when it has loaded. A member who is there already keeps their place, and their character
  // too unless they have changed their clothes.
  void Join(uint64_t playerId);
  void Leave(uint64_t playerId);
  std::optional<Member> Find(uint64_t playerId) const;  // none before the character stands
  rx::Observable<uint64_t> ObserveJoined() const { return joined; }

 private:
  struct Place {
    uint64_t playerId = 0;  // 0: vacant
    std::optional<figures::AvatarCreateData> outfit;
    engine::Weak<engine::SceneObject> model;
    engine::Weak<home::FieldCharacterInfo> plate;
    engine::Weak<LobbyFukidashiView> status;
    rx::SerialDisposable loading;
  };

  void Created() override;
  void Destroyed() override;
  Place* FindPlace(uint64_t playerId) const;
  engine::Task<> Load(Place& place, size_t index);

  engine::Ref<home::FieldTouchArea> touchArea{this, "touchArea"};
  engine::Ref<engine::SceneObject> uiRoot{this, "uiRoot"};
  engine::Template<home::FieldPlayerInfoView> playerInfo{this, "playerInfo"};
  engine::Template<LobbyFukidashiView> readyObject{this, "readyObject"};
  engine::Setting<glm::vec2> playerInfoHeightOffset{this, "playerInfoHeightOffset", {0, 0.5f}};
  engine::Setting<std::string> animation{this, "animation", "Motions/Humanoid/idle"};
  engine::Setting<uint32_t> stageMapId{this, "stageMapId", 310000003};

  engine::Weak<FieldLobbyStage> stage;
  const figures::CharacterCreator creator;
  std::vector<std::unique_ptr<Place>> places;
  rx::Subject<uint64_t> joined;
};

}  // namespace social
