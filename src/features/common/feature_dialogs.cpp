/*
 * Builds the one shared set of dialog hooks on first use.
 */
#include "features/common/feature_dialogs.h"

namespace common {

FeatureDialogs& FeatureDialogs::Current() {
  static FeatureDialogs dialogs;
  return dialogs;
}

}  // namespace common
