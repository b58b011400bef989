/*
 * Describes a condition on the platform that the game was built for.
 */
#pragma once
#include "scripting/ActionCheck.h"

namespace Vel
{

enum class PlatformType
{
    // Desktop covers Windows, Mac and Linux, and TouchScreen covers iOS and Android; neither takes
    // in WebGL.
    Desktop,
    TouchScreen,
    WebGL,
    Windows,
    Mac,
    Linux,
    iOS,
    Android,
    Editor
};
ENUM_NAMES(PlatformType, Desktop, TouchScreen, WebGL, Windows, Mac, Linux, iOS, Android, Editor)

class ActionPlatformCheck : public ActionCheck
{
    REFLECT(ActionPlatformCheck, ActionCheck, platformType)
    STEP(Engine, "Check platform", "Queries either the plaform the game is running on.")

public:
    PlatformType platformType = PlatformType::Desktop;

    static std::shared_ptr<ActionPlatformCheck> CreateNew(PlatformType platformToCheck);

    bool CheckCondition() override;
};

} // namespace Vel
