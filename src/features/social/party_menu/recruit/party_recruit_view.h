// The page for inviting players: friends, guild members and members of chat groups.

#pragma once

#include <array>
#include <set>

#include "features/social/party_menu/members/party_member_label.h"
#include "features/social/party_menu/members/party_switch.h"
#include "ui/controls/text_button.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace engine {
class InputField;
}

namespace social {

struct RecruitGroup {
  uint32_t id = 0;
  uint64_t ownerId = 0;  // the owner is listed first
  std::string name;
  bool isOpen = false;
  bool isSelected = false;                  // the recruitment is posted to this group
  std::vector<MemberSummary> members = {};  // loaded while the group is open
};

// A row with a player, or with a group that can show its members below.
struct RecruitRow {
  MemberSummary player = {};
  bool isSelected = false, isInParty = false;
  std::string groupName = {};
  uint32_t groupId = 0;
  bool isOpen = false;
};

class RecruitRowView : public engine::Component {
 public:
  void Show(const RecruitRow& value);
  rx::Observable<uint64_t> ObserveSelect() const { return player->ObserveAction(); }
  rx::Observable<uint32_t> ObserveOpen() const;
  rx::Observable<uint32_t> ObserveSelectGroup() const;

 private:
  engine::Ref<PartyMemberLabel> player{this, "player"};
  engine::Ref<engine::Button> group{this, "group"};
  engine::Ref<PartySwitch> groupSelect{this, "groupSelect"};
  engine::Ref<engine::Image> arrow{this, "arrow"};
  engine::Ref<engine::Text> groupName{this, "groupName"};
  uint32_t groupId = 0;
};

class PartyRecruitView : public engine::Component {
 public:
  enum class Mode { Friend, Guild, Group };
  struct Invitation {
    std::vector<uint64_t> playerIds;
    std::string message;  // the message may be blank
  };
  struct Post {
    Mode mode = Mode::Friend;
    std::vector<uint32_t> groupIds;
    std::string message;  // the message may be blank
  };

  PartyRecruitView();
  ~PartyRecruitView() override;

  void SetFriends(std::vector<MemberSummary> players) { SetPlayers(Mode::Friend, std::move(players)); }
  void SetGuildMembers(std::vector<MemberSummary> players) { SetPlayers(Mode::Guild, std::move(players)); }
  void SetGroups(std::vector<RecruitGroup> value);
  void SetPartyMembers(std::set<uint64_t> playerIds);  // they can't be selected
  void OpenGroup(uint32_t groupId, std::vector<MemberSummary> members);

  void SetActiveCondition(bool isActive) { conditionalFrame->SetActive(isActive); }
  void SetActiveAutoMatching(bool isActive) { matchingBlocker->SetActive(isActive); }
  void UpdatePrivileges(bool isLeader) { participationCondition->SetInteractable(isLeader); }

  rx::Observable<rx::Unit> ObserveParticipationCondition() const { return participationCondition->ObserveClick(); }
  rx::Observable<Post> ObservePostChat() const;
  void SetPosting(bool value);  // disables the button after a post
  // Sets whether the readers of the player's posts could join the party.
  void AllowPosts(bool toGuild, bool toOthers);
  rx::Observable<Invitation> ObserveInvitePlayers() const { return invitations; }
  void DeselectPlayers();
  rx::Observable<uint32_t> ObserveRequestedGroupMembers() const { return requestedGroups; }

 private:
  void Created() override;
  void SetPlayers(Mode of, std::vector<MemberSummary> value);
  std::set<uint64_t>& Selected() { return selected[static_cast<size_t>(mode)]; }
  void Select(uint64_t playerId);
  void ToggleGroup(uint32_t groupId);
  void SelectGroup(uint32_t groupId);
  const char* ReasonNotToPost() const;  // a term; null if the player may post
  void ShowPostButton();
  void Invite();
  void ShowRows(bool areNew = false);  // `areNew` scrolls to the top

  engine::Ref<ui::TabButtonGroup> tabGroup{this, "tabGroup"};
  engine::Ref<ui::VerticalScrollView> candidates{this, "candidates"};
  engine::Ref<engine::InputField> messageBox{this, "messageBox"};
  engine::Ref<ui::TextButton> inviteSelectedButton{this, "inviteSelectedButton"};
  engine::Ref<ui::TextButton> postChatButton{this, "postChatButton"};
  engine::Ref<engine::Text> postRule{this, "postRule"};
  engine::Ref<engine::Button> participationCondition{this, "participationCondition"};
  engine::Ref<engine::SceneObject> conditionalFrame{this, "conditionalFrame"}, matchingBlocker{this, "matchingBlocker"};

  Mode mode = Mode::Friend;
  bool isPosting = false, mayPostToGuild = true, mayPostToOthers = true;
  std::array<std::vector<MemberSummary>, 2> players;  // friends, then guild members
  std::vector<RecruitGroup> groups;
  std::set<uint64_t> partyMembers;
  std::array<std::set<uint64_t>, 3> selected;  // selected players by mode; a player in two groups counts once
  std::optional<ui::GeneralTabGroup<Mode>> tabs;
  std::optional<ui::ScrollListController<RecruitRowView, RecruitRow>> controller;
  rx::Subject<Invitation> invitations;
  rx::Subject<uint32_t> requestedGroups;
  rx::CompositeDisposable rows;
};

}  // namespace social
