// Attaches runes to a piece and takes them out again, one by one or all at once.

#pragma once

#include "features/items/runes/attach/rune_attach_view.h"
#include "features/items/runes/rules/rune_actions.h"
#include "net/api/equipment_api.h"

namespace items {

class RuneAttachPresenter : public SingleBasePresenter {
 public:
  RuneAttachPresenter(BlacksmithRootBehaviour& root, BlacksmithRuneAttachView& view);

 private:
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  void OpenInformation(const StackedRune& stack);
  void Act(RuneAction action, const StackedRune& stack);
  engine::Task<> Mount(RunePtr rune);
  engine::Task<> Extract(RunePtr rune);
  engine::Task<> ExtractAll();
  engine::Task<> Send(std::function<net::Call<proto::Nocontent>()> request);  // then shows how the power changed

  BlacksmithRuneAttachView& view;
};

}  // namespace items
