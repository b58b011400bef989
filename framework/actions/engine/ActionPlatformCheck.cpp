/*
 * Answers whether the game was built for a given platform. The platform is fixed when compiling,
 * as thisPlatform, so CheckCondition compares constants and asks nothing of the device.
 */
#include "actions/engine/ActionPlatformCheck.h"
#include "engine/reflect/Register.h"
#if defined(__APPLE__)
#include <TargetConditionals.h>
#endif

REGISTER_TYPE(Vel::ActionPlatformCheck)

namespace Vel
{

#if defined(__ANDROID__)
static constexpr PlatformType thisPlatform = PlatformType::Android;
#elif defined(__EMSCRIPTEN__)
static constexpr PlatformType thisPlatform = PlatformType::WebGL;
#elif defined(_WIN32)
static constexpr PlatformType thisPlatform = PlatformType::Windows;
#elif defined(__APPLE__) && TARGET_OS_IPHONE
// __APPLE__ is defined for iOS as well, so this test has to come before the plain one.
static constexpr PlatformType thisPlatform = PlatformType::iOS;
#elif defined(__APPLE__)
static constexpr PlatformType thisPlatform = PlatformType::Mac;
#else
// Takes in every target that no test above has matched.
static constexpr PlatformType thisPlatform = PlatformType::Linux;
#endif

std::shared_ptr<ActionPlatformCheck> ActionPlatformCheck::CreateNew(PlatformType platformToCheck)
{
    const auto step = Action::CreateNew<ActionPlatformCheck>();
    step->platformType = platformToCheck;
    return step;
}

bool ActionPlatformCheck::CheckCondition()
{
    using enum PlatformType;
    // A WebGL build counts as neither phone nor desktop, even in the browser of a phone.
    const bool isPhone = thisPlatform == Android || thisPlatform == iOS;
    switch (platformType)
    {
    case TouchScreen: return isPhone;
    case Desktop: return !isPhone && thisPlatform != WebGL;
    default: return platformType == thisPlatform;
    }
}

} // namespace Vel
