// Settings for the bulk download at the start: how it asks the player and shows its progress. During a store's review
// it starts without a question.

#pragma once

#include "engine/log.h"

namespace assets {

struct DownloadSetting {
  bool isConfirmStartDownload = true;
  bool useLoadingIndicatorForMovie = true;

  static const DownloadSetting& Instance() { return isReview ? reviewSetting : defaultSetting; }
  static void Review(bool enabled) {
    if (enabled == isReview) return;
    isReview = enabled;
    engine::LogInfo(enabled ? "Change download setting: review" : "Change download setting: default");
  }

 private:
  static const DownloadSetting defaultSetting, reviewSetting;
  static inline bool isReview = false;
};

inline constexpr DownloadSetting DownloadSetting::defaultSetting{};
inline constexpr DownloadSetting DownloadSetting::reviewSetting{false, false};

}  // namespace assets
