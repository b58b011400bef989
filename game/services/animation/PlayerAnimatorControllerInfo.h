#pragma once

/// The global variables by which the player's animations and the scripts talk.
struct PlayerAnimatorControllerInfo
{
    static constexpr const char* StopPlayerAnimationGVarName = "Stop Blue Can idles?";
    static constexpr const char* IsBreathWasStartedGVarName = "Is Breath was started";
    static constexpr const char* IsStartBreathGVarName = "Is Start Breath";
    static constexpr const char* IsBreathBlockedGVarName = "Is Breath Blocked";
    static constexpr const char* PlayerAnimationDirectionGVarName = "Player-Animation Direction"; ///< a pop-up
    static constexpr const char* PlayerAnimationTypeGVarName = "Player-Animation Type";           ///< a pop-up
};
