/*
 * Captures the dialogs for enhancing and for learning a skill, closing one before the other opens,
 * and the view of a locked job.
 */
#include "gallery/gallery.h"

namespace {

TEST_F(Gallery, JobSkillDialogs) {
  Open("character_job");
  Press("Skill1002/button");
  Look("enhance");
  Press("closeButton");
  Press("Skill1006/button");
  Look("learn");
}

TEST_F(Gallery, JobLocked) {
  Open("character_job");
  Press("Job5/button");
  Look();
}

}  // namespace
