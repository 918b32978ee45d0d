#include "features/social/party_menu/recruit/party_recruit_view.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "engine/ui/input_field.h"
#include "engine/ui/theme.h"
#include "master/summaries/player_summaries.h"
#include "realtime/relay/op_code.h"

namespace social {

using app::Term;

void RecruitRowView::Show(const RecruitRow& value) {
  using Action = PartyMemberLabel::Action;
  groupId = value.groupId;
  player->Object().SetActive(value.player != nullptr);
  group->Object().SetActive(!value.player);
  if (value.player) {
    player->SetInteractable(!value.isInParty);
    return player->Set(value.player, value.isInParty    ? Action::Joined
                                     : value.isSelected ? Action::Deselect
                                                        : Action::Select);
  }
  groupName->SetText(value.groupName);
  groupSelect->SetOn(value.isSelected);
  arrow->SetSprite(engine::Glyph(value.isOpen ? "chevron_up" : "chevron_down"));
}

rx::Observable<uint32_t> RecruitRowView::ObserveOpen() const {
  return group->ObserveClick().Select([this](auto) { return groupId; });
}

rx::Observable<uint32_t> RecruitRowView::ObserveSelectGroup() const {
  return groupSelect->ObserveClick().Select([this](auto) { return groupId; });
}

PartyRecruitView::PartyRecruitView() = default;
PartyRecruitView::~PartyRecruitView() = default;

void PartyRecruitView::Created() {
  controller.emplace(*candidates);
  tabs.emplace(*tabGroup);
  tabs->Setup({tabs->CreateTabNode(Mode::Friend, Term("Party/Friend")),
               tabs->CreateTabNode(Mode::Guild, Term("Party/Guild")),
               tabs->CreateTabNode(Mode::Group, Term("Party/Group"))});
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](Mode value) {
    static constexpr const char* kPostTerms[] = {"Party/PostToWorldChat", "Party/PostToGuildChat",
                                                 "Party/PostToGroupChat"};
    mode = value;
    postChatButton->SetText(Term(kPostTerms[static_cast<size_t>(mode)]));
    ShowRows(true);
  });
  subscriptions << inviteSelectedButton->ObserveClick().Subscribe([this](auto) { Invite(); });
  // The relay closes the connection after a post with more line breaks.
  messageBox->AddValidator([](std::string_view text, size_t, char32_t character) {
    return character == U'\n' && std::ranges::count(text, '\n') >= realtime::kMostLineBreaks ? 0 : character;
  });
}

void PartyRecruitView::SetPlayers(Mode of, std::vector<MemberSummary> value) {
  std::erase_if(value, [](const auto& each) { return !each->player; });
  players[static_cast<size_t>(of)] = std::move(value);
  ShowRows();
}

void PartyRecruitView::SetGroups(std::vector<RecruitGroup> value) {
  groups = std::move(value);
  ShowRows();
}

void PartyRecruitView::SetPartyMembers(std::set<uint64_t> playerIds) {
  partyMembers = std::move(playerIds);
  for (auto& chosen : selected) std::erase_if(chosen, [this](uint64_t id) { return partyMembers.contains(id); });
  ShowRows();
}

void PartyRecruitView::OpenGroup(uint32_t groupId, std::vector<MemberSummary> members) {
  const auto group = std::ranges::find(groups, groupId, &RecruitGroup::id);
  if (group == groups.end()) return;
  std::erase_if(members, [](const auto& each) { return !each->player; });
  std::ranges::stable_partition(members, [&](const auto& each) { return each->player->player_id() == group->ownerId; });
  group->members = std::move(members);
  group->isOpen = true;
  ShowRows();
}

void PartyRecruitView::ToggleGroup(uint32_t groupId) {
  const auto group = std::ranges::find(groups, groupId, &RecruitGroup::id);
  if (group == groups.end()) return;
  if (!group->isOpen) return requestedGroups.OnNext(groupId);
  group->isOpen = false;
  ShowRows();
}

void PartyRecruitView::SelectGroup(uint32_t groupId) {
  const auto group = std::ranges::find(groups, groupId, &RecruitGroup::id);
  if (group == groups.end()) return;
  group->isSelected = !group->isSelected;
  ShowRows();
}

rx::Observable<PartyRecruitView::Post> PartyRecruitView::ObservePostChat() const {
  return postChatButton->ObserveClick().Select([this](auto) {
    Post post{.mode = mode, .message = messageBox->String()};
    for (const auto& group : groups) {
      if (group.isSelected) post.groupIds.push_back(group.id);
    }
    return post;
  });
}

void PartyRecruitView::SetPosting(bool value) {
  isPosting = value;
  ShowPostButton();
}

void PartyRecruitView::AllowPosts(bool toGuild, bool toOthers) {
  mayPostToGuild = toGuild;
  mayPostToOthers = toOthers;
  ShowPostButton();
}

const char* PartyRecruitView::ReasonNotToPost() const {
  if (mode == Mode::Guild && !app::IsInGuild(app::StoredContext::Instance())) return "Guild/GuildUnaffiliatedError";
  if (!(mode == Mode::Guild ? mayPostToGuild : mayPostToOthers)) return "Party/OnlyLeaderPosts";
  if (mode == Mode::Group && std::ranges::none_of(groups, &RecruitGroup::isSelected)) return "Party/SelectGroups";
  return nullptr;
}

void PartyRecruitView::ShowPostButton() {
  const char* const reason = ReasonNotToPost();
  postChatButton->SetInteractable(!reason && !isPosting);
  postRule->Object().SetActive(reason);
  if (reason) postRule->SetText(Term(reason));
}

void PartyRecruitView::Select(uint64_t playerId) {
  if (Selected().erase(playerId) == 0) Selected().insert(playerId);
  ShowRows();
}

void PartyRecruitView::Invite() { invitations.OnNext({{Selected().begin(), Selected().end()}, messageBox->String()}); }

void PartyRecruitView::DeselectPlayers() {
  Selected().clear();
  ShowRows();
}

void PartyRecruitView::ShowRows(bool areNew) {
  std::vector<RecruitRow> shown;
  const auto add = [&](const MemberSummary& player) {
    const uint64_t id = player->player->player_id();
    shown.push_back({.player = player, .isSelected = Selected().contains(id), .isInParty = partyMembers.contains(id)});
  };
  if (mode == Mode::Group) {
    for (const RecruitGroup& group : groups) {
      shown.push_back(
          {.isSelected = group.isSelected, .groupName = group.name, .groupId = group.id, .isOpen = group.isOpen});
      if (group.isOpen) std::ranges::for_each(group.members, add);
    }
  } else {
    std::ranges::for_each(players[static_cast<size_t>(mode)], add);
  }
  rows.Clear();
  const auto listen = [this](RecruitRowView& row, const auto&) {
    rows << row.ObserveSelect().Subscribe([this](uint64_t playerId) { Select(playerId); })
         << row.ObserveOpen().Subscribe([this](uint32_t groupId) { ToggleGroup(groupId); })
         << row.ObserveSelectGroup().Subscribe([this](uint32_t groupId) { SelectGroup(groupId); });
  };
  controller->SetList(std::move(shown), &RecruitRowView::Show, listen, areNew);

  ShowPostButton();
  const auto count = static_cast<int>(Selected().size());
  inviteSelectedButton->SetText(Term(count == 0 ? "Party/PleaseSelect" : "Party/InvitePerson", count));
  inviteSelectedButton->SetInteractable(count != 0);
}

}  // namespace social
