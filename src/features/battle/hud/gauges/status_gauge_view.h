// The HP gauge. The front gauge jumps to a new value and the back gauge follows, so a hit leaves a trail. A boss's
// gauge is split into stacked bars, each with its own colour.

#pragma once

#include "features/battle/hud/hud_widget.h"

namespace battle {

class StatusGaugeView : public HudWidget {
 public:
  // Of a value in bars. A whole number is a full bar, not the next one empty.
  static int CalcSplitIndex(float value);
  static float CalcSplitRatio(float value);

  void SetupSplitGauge(int split);  // kept between 1 and the number of bar colours
  void SetRatio(float ratio, bool isImmediate);
  float GetRatio() const { return totalGaugeRatio; }
  float GetBackGaugeAnimationTime() const { return backGaugeAnimationTime; }

 private:
  void Update() override;
  void Show(float backValue);

  engine::Ref<engine::Image> nextGaugeImage{this, "nextGaugeImage"};
  engine::Ref<engine::Image> backGauge{this, "backGauge", engine::Optional};
  engine::Ref<engine::Image> gauge{this, "gauge"};
  engine::RefList<engine::Image> splitIcons{this, "splitIcons", 0};
  engine::Setting<std::vector<engine::Color>> splitGauges{this, "splitGauges"};  // the lowest bar first
  engine::Setting<float> backGaugeAnimationTime{this, "backGaugeAnimationTime", 0.5f};

  float totalGaugeRatio = 1;
  int splitCount = 1;
  float fromValue = 1, toValue = 1, shownValue = 1;  // of the back gauge, in bars
  float remainTime = 0;
};

// Logs a ratio outside 0 to 1.
float ClampGaugeRatio(float ratio);

}  // namespace battle
