// The names by which code finds tracks and references of character timelines.

#pragma once

namespace figures {

inline constexpr char kTimelineVirtualCameraTrackName[] = "Virtual Camera Track";
inline constexpr char kTimelineCameraAnimationTrackName[] = "CameraAnimation";
inline constexpr char kTimelineSkillCameraAnimationTrackName[] = "Skill Camera Animation Track";
inline constexpr char kPlayAnimatorTrackName[] = "Play Animator Track";
inline constexpr char kFixedSkillCameraTrackName[] = "Fixed Skill Camera Track";

// What stages a skill cut-in; a battle mutes them where it shows none.
inline constexpr const char* kCutInTrackNames[] = {"Flash Screen Track", "Fade Background Track",
                                                   "Hide Characters Track", kFixedSkillCameraTrackName,
                                                   kTimelineVirtualCameraTrackName};

inline constexpr char kTrackBindingProviderKey[] = "IStateMachineCommandProviderSource";
inline constexpr char kCutsceneCameraKey[] = "CutsceneCamera";

}  // namespace figures
