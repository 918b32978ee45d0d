// Connects an open chat window with its logic.

#pragma once

#include "features/social/chat/requests/chat_use_case.h"
#include "features/social/chat/window/chat_presenter.h"
#include "features/social/party_menu/party_controller.h"

namespace social {

class ChatView;

class ChatController : public engine::TaskOwner {
 public:
  explicit ChatController(ChatView& view);
  ~ChatController() { subscriptions.Dispose(); }

  void ChangeChatCategory(ChatCategory category) { presenter.Setup(category); }
  // Emits when the connection was lost.
  rx::Observable<rx::Unit> ObserveClose() const;

 private:
  engine::Task<> Start();
  void FollowView();
  void OnChannelSelect(ChatCategory category);
  void OnPull(PullToRefresh::Pull pull);

  ChatView& view;
  ChatPresenter presenter;
  ChatUseCase useCase;
  PullToRefresh pullToRefresh;
  PartyController partyMenu;
  rx::SerialDisposable dialog;  // the dialog for channels or settings
};

}  // namespace social
