#include "features/social/chat/groups/chat_group_invite_dialog.h"

#include "app/text/localized_format_string.h"
#include "ui/messages/general_message.h"

namespace social {
namespace {

using app::Term;
using engine::Task;

std::string EmptyText(GroupChannelInviteCategory category) {
  switch (category) {
    case GroupChannelInviteCategory::Friend:
      return Term("Chat/LabelEmptyFriend");
    case GroupChannelInviteCategory::Guild:
      return Term("Chat/LabelEmptyGuild");
    case GroupChannelInviteCategory::Group:
      return Term("Chat/LabelEmptyGroup");
  }
  return {};
}

}  // namespace

void GroupInviteListNode::Show(const InviteCandidate& candidate, bool isSelected) {
  const bool isGroup = candidate.IsHeader();
  groupContainer->SetActive(isGroup);
  profile->Object().SetActive(!isGroup);
  selectedMark->SetActive(isSelected);
  ownerLoad = rx::Disposable();
  if (!isGroup) return profile->SetPlayerSummaryData(candidate.summary);
  groupNameText->SetText(candidate.group->name());
  openSign->SetActive(candidate.isOpen);
  closedSign->SetActive(!candidate.isOpen);
  noMembers->SetActive(candidate.isOpen && !candidate.hasMembers);
  ownerLoad = ShowOwner(candidate.group->uid()).Owned();
}

Task<> GroupInviteListNode::ShowOwner(uint64_t playerId) {
  const auto summary = co_await master::DatabasePlayerSummary::GetAsync(playerId);
  if (summary->player) ownerThumbnail->LoadPlayer(assets::ThumbnailPlayerData::From(*summary->player));
}

void ChatGroupInviteDialog::Created() {
  InformationDialogView::Created();
  list.emplace(*scrollView);
  RunOn(rx::Observable<InviteCandidate>(selects),
        [this](const InviteCandidate& candidate) { return Select(candidate); });
  RunOn(rx::Observable<InviteCandidate>(opens), [this](const InviteCandidate& group) { return Open(group); });
  RunOn(inviteButton->ObserveClick(), [this] { return Invite(); });
}

void ChatGroupInviteDialog::Setup(const zuzoderaz::ChatGroup& group) {
  using enum GroupChannelInviteCategory;
  invitation.emplace(group);
  tabs.emplace(*inviteTabs);
  tabs->Setup({tabs->CreateTabNode(Friend, Term("Chat/Friends"), "UpTabIcon_Friend"),
               tabs->CreateTabNode(Guild, Term("Chat/Guild"), "UpTabIcon_Guild"),
               tabs->CreateTabNode(Group, Term("Chat/Group"), "UpTabIcon_Group")});
  subscriptions << tabs->ObserveTabChanged().Subscribe(
      [this](GroupChannelInviteCategory category) { loading = Load(category).Owned(); });
}

Task<> ChatGroupInviteDialog::Load(GroupChannelInviteCategory category) {
  co_await invitation->OpenAsync(category);
  ShowCandidates();
  const bool isEmpty = invitation->Candidates().empty();
  emptyText->Object().SetActive(isEmpty);
  if (isEmpty) emptyText->SetText(EmptyText(category));
}

void ChatGroupInviteDialog::ShowCandidates() {
  ofRows.Clear();
  const auto tellOf = [this](GroupInviteListNode& row, rx::Subject<InviteCandidate>& subject) {
    return [this, &row, &subject](auto) {
      if (const auto* const pair = list->GetPair(row)) subject.OnNext(InviteCandidate(pair->model));
    };
  };
  list->SetList(
      invitation->Candidates(),
      [this](GroupInviteListNode& row, const InviteCandidate& candidate) {
        row.Show(candidate, invitation->IsSelected(candidate));
      },
      [this, tellOf](GroupInviteListNode& row, const InviteCandidate&) {
        ofRows << row.ObserveSelect().Subscribe(tellOf(row, selects))
               << row.ObserveOpen().Subscribe(tellOf(row, opens));
      });
  SetInviteButton();
}

void ChatGroupInviteDialog::SetInviteButton() {
  const size_t count = invitation->FindInvitePlayerIds().size();
  inviteButton->SetInteractable(count > 0);
  inviteButton->SetText(Term("Chat/{0}PeopleInvited", count));
}

Task<> ChatGroupInviteDialog::Select(InviteCandidate candidate) {
  if (candidate.IsHeader())
    co_await invitation->ToggleMembersAsync(candidate.GroupId());
  else
    invitation->Select(candidate, !invitation->IsSelected(candidate));
  ShowCandidates();
}

Task<> ChatGroupInviteDialog::Open(InviteCandidate group) {
  co_await invitation->ToggleGroupAsync(group.GroupId());
  ShowCandidates();
}

Task<> ChatGroupInviteDialog::Invite() {
  const size_t count = invitation->FindInvitePlayerIds().size();
  co_await invitation->InviteAsync();
  ui::GeneralMessage::Instance().PostFront(Term("Chat/Invited", count, invitation->Target().name()));
  SendResult();
}

rx::Disposable OpenChatGroupInvitation(const zuzoderaz::ChatGroup& group) {
  return ui::OpenClosable<ChatGroupInviteDialog>([group](ChatGroupInviteDialog& view) { view.Setup(group); });
}

}  // namespace social
