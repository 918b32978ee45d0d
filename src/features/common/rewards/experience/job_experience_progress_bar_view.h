// The job's experience bar. It runs level by level from the old figures to the new ones.

#pragma once

#include "engine/ui/image.h"
#include "features/common/rewards/experience/progress_bar.h"
#include "features/common/rewards/rules/job_experience.h"

namespace common {

class JobExperienceProgressBarView : public engine::Component {
 public:
  void Setup(const JobExperienceArgs& args);
  engine::Task<> Show();
  void Skip();  // hurries through the levels that are crossed; the last fill keeps its speed
  void Hide();
  // Shows the current job's experience without a gain, or hides the bar.
  void ShowCurrent(bool isShown);

 private:
  engine::Task<> Fill(ExperienceSegment segment);
  void ShowLevel(uint32_t level);

  engine::Ref<engine::Image> jobIcon{this, "jobIcon"};
  engine::Ref<engine::Text> levelLabel{this, "levelLabel"};
  engine::Ref<engine::Text> gainLabel{this, "gainLabel"};
  engine::Ref<engine::Text> experienceLabel{this, "experienceLabel"};  // the experience that the next level still needs
  engine::Ref<ProgressBar> experienceBar{this, "experienceBar"};

  std::vector<ExperienceSegment> segments;
  std::string toNextLevel;
  uint32_t currentLevel = 0;
  uint32_t lastFilledLevel = 0;  // the last level for which the bar moves
};

}  // namespace common
