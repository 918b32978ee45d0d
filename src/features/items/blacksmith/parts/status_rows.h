// Values before and after an operation, for previews and results.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/items/blacksmith/rules/status_changes.h"
#include "ui/lists/recycle_prefab.h"

namespace items {

struct StatusRow {
  enum class Trend { Default, Plus, Minus };

  static StatusRow Of(std::string name, int64_t before, int64_t after);
  static StatusRow Of(const StatusChange& change);
  static StatusRow ValueOf(const StatusChange& change);  // only what it is now

  std::string name;
  std::string before = "-", after = "-";  // without `after` the row shows one value
  Trend trend = Trend::Default;
  character::Parameter kind = character::Parameter::None;  // for its icon
};
using StatusRows = std::vector<StatusRow>;

StatusRow LevelCapRow(const puser::Equipment& before, const puser::Equipment& after);

class BlacksmithResultStatus : public engine::Component {
 public:
  void Show(const StatusRow& row);

 private:
  engine::Ref<engine::Image> statusIcon{this, "statusIcon"};
  engine::Ref<engine::Text> statusName{this, "statusName"};
  engine::Ref<engine::Text> statusBefore{this, "statusBefore"}, statusAfter{this, "statusAfter"};
  engine::Ref<engine::SceneObject> change{this, "change"};
};

// Hidden while it has no rows.
class BlacksmithResultStatusGroup : public engine::Component {
 public:
  void Show(const StatusRows& values);

 private:
  engine::Nested<ui::RecyclePrefab<BlacksmithResultStatus>> rows{this, "rows"};
};

}  // namespace items
