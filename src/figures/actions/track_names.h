// The names of tracks and references in character timelines that code looks up.

#pragma once

namespace figures {

inline constexpr char kTimelineVirtualCameraTrackName[] = "Virtual Camera Track";
inline constexpr char kTimelineCameraAnimationTrackName[] = "CameraAnimation";
inline constexpr char kTimelineSkillCameraAnimationTrackName[] = "Skill Camera Animation Track";
inline constexpr char kPlayAnimatorTrackName[] = "Play Animator Track";
inline constexpr char kFixedSkillCameraTrackName[] = "Fixed Skill Camera Track";

// The tracks of a skill's cut-in, which battles mute if they show none.
inline constexpr const char* kCutInTrackNames[] = {"Flash Screen Track", "Fade Background Track",
                                                   "Hide Characters Track", kFixedSkillCameraTrackName,
                                                   kTimelineVirtualCameraTrackName};

inline constexpr char kTrackBindingProviderKey[] = "IStateMachineCommandProviderSource";
inline constexpr char kCutsceneCameraKey[] = "CutsceneCamera";

}  // namespace figures
